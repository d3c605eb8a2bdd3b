/*
 * Selects cells of a level, either all within its area or an explicit set. SlotLayer is stored as
 * coordinates but answers queries from the SlotInfo objects found for them, so after Deserialize
 * it needs Initialize with a level whose cells are loaded. AllSlotsLayer keeps no cells and
 * computes its answer from the level's current size.
 */
namespace ZMatchThree.Core;

/// <summary>A named group of a level's cells.</summary>
public abstract class SlotLayerBase : ISerializable
{
    public string? ID;
    public bool isDefault;

    public virtual void Initialize(Level level) { }

    public abstract bool Contains(Level level, SlotInfo slotInfo);

    public abstract bool Contains(Level level, int2 coordinate);

    public IEnumerable<SlotInfo> GetSlots(Level level) => level.slots.Where(slot => Contains(level, slot));

    public virtual void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        if (isDefault)
            writer.Write("default", true);
    }

    public virtual void Deserialize(Reader reader)
    {
        reader.Read("ID", ref ID);
        reader.Read("default", ref isDefault);
    }
}

public sealed class AllSlotsLayer : SlotLayerBase
{
    public override bool Contains(Level level, SlotInfo slotInfo) => Contains(level, slotInfo.coordinate);

    public override bool Contains(Level level, int2 coordinate) => level.Area.Contains(coordinate);
}

public sealed class SlotLayer : SlotLayerBase
{
    SlotInfo[] slots = [];
    int2[] coordinates = [];

    /// <summary>
    /// Stored coordinates that have no cell in the level are dropped here, and a later Serialize no
    /// longer writes them.
    /// </summary>
    public override void Initialize(Level level) => SetSelection(level.slots.Where(slot => coordinates.Contains(slot.coordinate)));

    public void SetSelection(IEnumerable<SlotInfo> records)
    {
        // The records may be the lazy query from Initialize, which reads the coordinates field. It
        // must be run to its end before the next line replaces that field.
        slots = [.. records];
        coordinates = [.. slots.Select(slot => slot.coordinate)];
    }

    /// <summary>
    /// Compares object identity, so another SlotInfo with the same coordinate isn't contained; the
    /// overload below compares coordinates.
    /// </summary>
    public override bool Contains(Level level, SlotInfo slotInfo) => slots.Contains(slotInfo);

    public override bool Contains(Level level, int2 coordinate) => slots.Any(slot => slot.coordinate == coordinate);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("coordinates", coordinates);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        coordinates = [.. reader.ReadCollection<int2>("coordinates")];
    }
}
