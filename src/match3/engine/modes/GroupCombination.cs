namespace ZMatchThree.Core;

/// <summary>Says which bomb a chain or a group of chips leaves if it has enough cells and the right shape.</summary>
public abstract class GroupCombination : ISerializable
{
    public string? bomb;
    public int count = 4;

    public bool IsSuitable(IReadOnlyCollection<Slot> cells) =>
        cells.Count >= Math.Max(count, 1) && HasShape(new area([.. cells.Select(cell => cell.coordinate)]).size);

    public virtual void Serialize(Writer writer)
    {
        writer.Write("bomb", bomb);
        writer.Write("count", count);
    }

    public virtual void Deserialize(Reader reader)
    {
        reader.Read("bomb", ref bomb);
        reader.Read("count", ref count);
    }

    /// <summary>
    /// Whether the shape is at least <paramref name="vertical"/> high and <paramref name="horizontal"/> wide. If these limits differ, it
    /// must also be longer in the direction with the larger limit; a square counts as higher than wide.
    /// </summary>
    protected static bool Spans(int2 extent, int vertical, int horizontal) =>
        extent.Y >= vertical && extent.X >= horizontal && (vertical == horizontal || vertical > horizontal == extent.Y >= extent.X);

    protected abstract bool HasShape(int2 size);
}
