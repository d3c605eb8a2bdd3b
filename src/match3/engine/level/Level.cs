/*
 * Holds the stored form of a board and converts it to and from level data. Cells and contents are
 * kept as descriptions, and the layers refer to the cells by coordinate. Reading therefore has two
 * steps: the collections are loaded, then each layer is initialized against the finished cell
 * list.
 */
namespace ZMatchThree.Core;

/// <summary>The layout of one board, as it is stored: its size, its cells and their first contents.</summary>
public sealed class Level : ISerializable
{
    public const int minSize = 1;
    public const int defaultSize = 6;
    public const int maxSize = 12;

    public int2 size = new(defaultSize, defaultSize);
    public string gamePlay = "";
    public string physic = "";
    public long randomSeed;
    public List<SlotLayerBase> layers = [];
    public List<SlotInfo> slots = [];
    public List<ContentInfo> extensions = [];

    /// <summary>
    /// A new size leaves the cell list alone. Cells that fall outside stay in memory and are left
    /// out only when the level is written.
    /// </summary>
    public int width
    {
        get => size.X;
        set => size = new int2(value, height);
    }

    public int height
    {
        get => size.Y;
        set => size = new int2(width, value);
    }

    public area Area => new(int2.zero, size);

    public void Serialize(Writer writer)
    {
        writer.Write("size", size);
        writer.Write("gamePlay", gamePlay);
        writer.Write("physic", physic);
        writer.Write("seed", randomSeed);
        writer.Write("layers", layers);
        // If several cells share a coordinate, the first one in the list is written.
        var inside = slots.Where(slot => Area.Contains(slot.coordinate));
        writer.Write("slots", Enumerable.DistinctBy(inside, slot => slot.coordinate).ToList());
        writer.Write("extensions", extensions);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("size", ref size);
        gamePlay = reader.Read<string>("gamePlay") ?? gamePlay;
        physic = reader.Read<string>("physic") ?? physic;
        reader.Read("seed", ref randomSeed);
        slots = [.. reader.ReadCollection<SlotInfo>("slots").NotNull()];
        extensions = [.. reader.ReadCollection<ContentInfo>("extensions").NotNull()];
        layers = [.. reader.ReadCollection<SlotLayerBase>("layers").NotNull()];
        // SlotLayer looks up its cells in this level's slots, so they must be read before this
        // loop.
        foreach (var layer in layers)
            layer.Initialize(this);
    }
}
