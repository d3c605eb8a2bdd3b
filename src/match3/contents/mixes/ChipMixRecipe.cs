/*
 * Maps an unordered pair of chip IDs to the ID of a mix. Equality and the hash code look only at
 * the pair.
 */
namespace ZMatchThree.Core;

/// <summary>Says which mix two chips make when they are swapped. The order of the two doesn't matter.</summary>
[SerializeShort]
public sealed class ChipMixRecipe : ISerializable
{
    public string? firstChip;
    public string? secondChip;
    public string? mix;

    public Pair<string?> pair => new(firstChip, secondChip);

    public bool Equals(string? a, string? b) => (firstChip == a && secondChip == b) || (firstChip == b && secondChip == a);

    /// <summary>
    /// The mix isn't compared, so two recipes for the same pair are equal even if they lead to
    /// different mixes.
    /// </summary>
    public override bool Equals(object? obj) => obj is ChipMixRecipe other && Equals(other.firstChip, other.secondChip);

    /// <summary>
    /// Equal recipes need equal hash codes, so the hash of Pair must not depend on the order of the
    /// two IDs.
    /// </summary>
    public override int GetHashCode() => pair.GetHashCode();

    public void Serialize(Writer writer)
    {
        writer.Write("first", firstChip);
        writer.Write("second", secondChip);
        writer.Write("mix", mix);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("first", ref firstChip);
        reader.Read("second", ref secondChip);
        reader.Read("mix", ref mix);
    }
}
