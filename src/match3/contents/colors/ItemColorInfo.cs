/*
 * Describes a content's colour as a type plus, for one definite colour, a number. Equality and
 * matching are separate questions: equality asks whether two values are the same, matching whether
 * they can go together in a match. The number has a meaning only while the type is Known, and
 * equality, hashing and saving keep to that rule. ColoredVariable carries such a value in the
 * level data.
 */
using Vexo.Play;

namespace ZMatchThree.Core;

public enum ItemColor
{
    None = -1,
    KnownRandom = 0,
    Known = 1,
    Universal = 2,
}

public interface IColored
{
    ItemColorInfo colorInfo { get; set; }
}

/// <summary>
/// The colour of a content. Beware: <c>default</c> isn't <see cref="None"/> but <see cref="Unknown"/>, a colour that is still to be chosen.
/// </summary>
[SerializeShort]
public struct ItemColorInfo : ISerializable, IEquatable<ItemColorInfo>
{
    public static readonly ItemColorInfo Unknown = new() { type = ItemColor.KnownRandom };
    public static readonly ItemColorInfo None = new() { type = ItemColor.None };
    public static readonly ItemColorInfo Universal = new() { type = ItemColor.Universal };
    public static readonly int[] IDs = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];

    public ItemColor type;
    public int ID;

    public static ItemColorInfo ByID(int colorID) => new() { type = ItemColor.Known, ID = colorID };

    public static bool operator ==(ItemColorInfo a, ItemColorInfo b) => a.Equals(b);

    public static bool operator !=(ItemColorInfo a, ItemColorInfo b) => !a.Equals(b);

    /// <summary>
    /// Also true for a colour that is still to be chosen; None and Universal give false.
    /// </summary>
    public readonly bool IsKnown() => type is ItemColor.KnownRandom or ItemColor.Known;

    public readonly bool IsMatchableColor() => type is ItemColor.Known or ItemColor.Universal;

    public readonly bool IsMatchWith(int colorID) => IsMatchWith(ByID(colorID));

    /// <summary>
    /// Universal matches any Known colour and itself, while Unknown and None match nothing, not
    /// even themselves. So ByID(3) matches ByID(3) and Universal, but not ByID(4).
    /// </summary>
    public readonly bool IsMatchWith(ItemColorInfo other) =>
        IsMatchableColor() && other.IsMatchableColor()
        && (type == ItemColor.Universal || other.type == ItemColor.Universal || ID == other.ID);

    public readonly bool Equals(ItemColorInfo other) => type == other.type && (type != ItemColor.Known || ID == other.ID);

    public override readonly bool Equals(object? obj) => obj is ItemColorInfo other && Equals(other);

    /// <summary>
    /// Has to ignore the ID wherever Equals does, or equal values could get different hashes.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(type, type == ItemColor.Known ? ID : 0);

    /// <summary>
    /// The symbol is shifted by one: ID 0 prints the SymbolsType whose value is 1.
    /// </summary>
    public override readonly string ToString() => type == ItemColor.Known ? $"{type}_{(SymbolsType)(ID + 1)}" : type.ToString();

    public readonly void Serialize(Writer writer)
    {
        writer.Write("t", (int)type);
        if (type == ItemColor.Known)
            writer.Write("ID", ID);
    }

    public void Deserialize(Reader reader)
    {
        // The type comes first because it decides whether an ID was saved.
        type = (ItemColor)reader.Read<int>("t");
        if (type == ItemColor.Known)
            reader.Read("ID", ref ID);
    }
}

public sealed class ColoredVariable : ContentInfoVariable
{
    public ItemColorInfo info = ItemColorInfo.Unknown;

    public override void Serialize(Writer writer) => writer.Write("info", info);

    public override void Deserialize(Reader reader) => info = reader.Read<ItemColorInfo>("info");
}
