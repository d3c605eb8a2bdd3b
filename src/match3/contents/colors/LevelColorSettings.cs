/*
 * Translates the colour numbers used in a level into indexes of the palette. Initialize has to run
 * first: it fills the dictionary through Map, and Convert and GetRandomColorID only read it. The
 * subclasses differ in which palette numbers they offer to Map and in what order.
 */
using Zentro.Utilities;

namespace ZMatchThree.Core;

/// <summary>How many colours a level uses, and which colour of the palette each colour number of the level stands for.</summary>
public abstract class LevelColorSettings : ISerializable
{
    public readonly Dictionary<int, int> dictionary = [];
    public ItemColorPalette? colorPalette;

    public abstract int Count { get; }

    /// <summary>
    /// Without a palette this is 0, so Map leaves the dictionary empty.
    /// </summary>
    protected int Available => Math.Min(colorPalette?.colors.Count ?? 0, ItemColorInfo.IDs.Length);

    public abstract void Initialize();

    public int Convert(int colorID) => dictionary.GetValueOrDefault(colorID, -1);

    /// <summary>
    /// Draws from the dictionary's values, so the result is already a palette number and must not
    /// go through Convert again.
    /// </summary>
    public int GetRandomColorID(ZRandom? random = null) => dictionary.Values.Take(Count).GetRandom(random);

    public virtual void Serialize(Writer writer)
    {
        if (colorPalette is not null)
            writer.Write("palette", colorPalette.ID);
    }

    public virtual void Deserialize(Reader reader)
    {
        if (reader.Read<string>("palette") is { Length: > 0 } palette)
            colorPalette = LevelContent.GetItem<ItemColorPalette>(palette);
    }

    protected void Map(IEnumerable<int> paletteIDs)
    {
        // Clearing first restarts the keys at 0, because the next key is the current size. Palette
        // numbers 5, 2, 7 become 0→5, 1→2, 2→7.
        dictionary.Clear();
        foreach (var id in paletteIDs.Take(Math.Min(Count, Available)))
            dictionary.Add(dictionary.Count, id);
    }
}

public class FixedSizeColorSettings : LevelColorSettings
{
    public int count = 4;

    public override int Count => count;

    public override void Initialize()
    {
        // Lowers the count to what the palette can supply: 4 wanted with 3 colours gives 3.
        count = Math.Min(count, Available);
        Map(Candidates());
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("count", count);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Read("count", ref count);
    }

    protected virtual IEnumerable<int> Candidates() => ItemColorInfo.IDs;
}

public sealed class RandomColorSettings : FixedSizeColorSettings, IDefault
{
    public bool isDefault { get; set; } = true;

    /// <summary>
    /// Cuts the list before shuffling, so that no number beyond the palette can be drawn. With 6
    /// colours, 0 to 5 are shuffled and Map keeps the first count of them.
    /// </summary>
    protected override IEnumerable<int> Candidates() => ItemColorInfo.IDs.Take(Available).Shuffle(ZRandom.main.NewRandom());
}

public sealed class PresetColorSettings : LevelColorSettings
{
    public List<int> colorIDs = [0, 1, 2, 3];

    public override int Count => colorIDs.Count;

    public override void Initialize() => Map(colorIDs);

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("IDs", colorIDs);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        colorIDs = [.. reader.ReadCollection<int>("IDs")];
    }
}
