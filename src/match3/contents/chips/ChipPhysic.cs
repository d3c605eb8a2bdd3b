namespace ZMatchThree.Core;

/// <summary>How the chips of a level fall: their speed, and the cell that each falls into next.</summary>
public abstract class ChipPhysic : LevelContent
{
    const float ColumnDelay = 0.02f;

    public float acceleration = 20;
    public float speedMax = 17;
    public float speedInitial = 4;
    public bool bouncing;
    public float impulsMin = 0.5f;
    public float impulsMax = 6;
    public ExplosionParameters landBouncing = new();

    int _firstColumn;

    public static bool IsAvailableForFalling(Slot? slot) => slot is not null && !slot.IsFilled();

    public override Type GetContentBaseType() => typeof(ChipPhysic);

    public abstract Slot? GetFallingSlot(Slot slot);

    public virtual void OnStartGravity()
    {
        _firstColumn = int.MaxValue;
        foreach (var slot in field.slots.all.Values)
            if (IsAvailableForFalling(slot))
                _firstColumn = Math.Min(_firstColumn, slot.coordinate.X);
    }

    /// <summary>
    /// Seconds until a column starts to fall. Each column starts a little later than the one on its left, so that a fall looks like a wave.
    /// </summary>
    public float StartDelay(int column) => column > _firstColumn ? (column - _firstColumn) * ColumnDelay : 0;

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("acceleration", acceleration);
        writer.Write("speedMax", speedMax);
        writer.Write("speedInitial", speedInitial);
        writer.Write("bouncing", bouncing);
        if (!bouncing)
            return;

        writer.Write("impulsMin", impulsMin);
        writer.Write("impulsMax", impulsMax);
        writer.Write("landBouncing", landBouncing);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("acceleration", ref acceleration);
        reader.Read("speedMax", ref speedMax);
        reader.Read("speedInitial", ref speedInitial);
        reader.Read("bouncing", ref bouncing);
        if (!bouncing)
            return;

        reader.Read("impulsMin", ref impulsMin);
        reader.Read("impulsMax", ref impulsMax);
        reader.Deserialize("landBouncing", landBouncing);
    }
}
