namespace ZMatchThree.Core;

/// <summary>Flags for some of a level's cells. They are stored as two lists: the cells, and the flags of each.</summary>
public abstract class SlotTableVariable<T>(string name) : ContentInfoVariable, IFieldSensitiveVariable where T : struct, Enum
{
    protected readonly Dictionary<int2, T> table = [];

    public void MoveSlot(int2 from, int2 to)
    {
        if (table.Remove(from, out var value))
            table[to] = value;
    }

    public void RemoveSlot(int2 from) => table.Remove(from);

    public override void Serialize(Writer writer)
    {
        writer.Write($"{name}Keys", table.Keys.ToArray());
        writer.Write($"{name}Values", table.Values.Select(value => Convert.ToInt32(value)).ToArray());
    }

    public override void Deserialize(Reader reader)
    {
        table.Clear();
        foreach (var (cell, value) in reader.ReadCollection<int2>($"{name}Keys").Zip(reader.ReadCollection<int>($"{name}Values")))
            table[cell] = (T)Enum.ToObject(typeof(T), value);
    }
}
