namespace Gemtide.Engine;

/// <summary>By this member an entry is found in its list, so the content build allows no two with the same value.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ListKeyAttribute : Attribute
{
    /// <summary>Every value of the enumeration needs its entry.</summary>
    public bool IsComplete { get; init; }
}
