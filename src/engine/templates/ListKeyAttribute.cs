namespace Gemtide.Engine;

/// <summary>Marks the member by which a list's entries are found. The content build refuses two entries with the same value.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ListKeyAttribute : Attribute
{
    /// <summary>Whether the list must have an entry for every value of the member's enum.</summary>
    public bool IsComplete { get; init; }
}
