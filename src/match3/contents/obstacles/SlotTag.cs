/*
 * Gives cells text tags and lets content classes declare their editor colours. A level stores the
 * tags as one string in a TagsVariable, SetupVariable splits it into the array, and HasTag
 * searches that array. SlotTagAttribute works apart from this: it keeps two console colours and
 * converts them to Color on request.
 */
namespace ZMatchThree.Core;

/// <summary>Marks a cell with words, so that a level script can find it.</summary>
[SlotTag(ConsoleColor.Yellow, ConsoleColor.DarkRed)]
public sealed class SlotTag : SlotModifier
{
    static readonly char[] tagSeparators = [';', ','];

    public string[]? tags;

    /// <summary>
    /// The match is exact and case-sensitive. Before a TagsVariable has been set up, tags is null
    /// and the answer is false.
    /// </summary>
    public bool HasTag(string tag) => tags?.Contains(tag) == true;

    public override IEnumerable<Type> GetVariblesTypes() => base.GetVariblesTypes().Append(typeof(TagsVariable));

    public override void SetupVariable(ContentInfoVariable variable)
    {
        base.SetupVariable(variable);
        // Spaces around a tag are dropped, but empty entries stay: "ice; top,,left" gives "ice",
        // "top", an empty tag and "left".
        if (variable is TagsVariable given)
            tags = given.tags.Split(tagSeparators, StringSplitOptions.TrimEntries);
    }
}

public sealed class TagsVariable : ContentInfoVariable
{
    public string tags = "";

    public override void Serialize(Writer writer) => writer.Write("tags", tags);

    public override void Deserialize(Reader reader) => tags = reader.Read<string>("tags") ?? "";
}

/// <summary>The colours in which a level editor marks the cells that hold a content of the class with this attribute.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SlotTagAttribute(ConsoleColor color, ConsoleColor background, int priority = 0) : Attribute
{
    public readonly int priority = priority;

    public Color GetSymbolColor() => ToColor(color);

    public Color GetBackgroundColor() => ToColor(background);

    /// <summary>
    /// Attribute arguments must be compile-time constants, so classes pass ConsoleColor values,
    /// which are converted here. DarkYellow is half of Yellow: 235 / 255 / 2 is about 0.46.
    /// </summary>
    static Color ToColor(ConsoleColor color) => color switch
    {
        ConsoleColor.Black => new(0, 0, 0),
        ConsoleColor.DarkBlue => new(0, 0, 0.5f),
        ConsoleColor.DarkGreen => new(0, 0.5f, 0),
        ConsoleColor.DarkCyan => new(0, 0.5f, 0.5f),
        ConsoleColor.DarkRed => new(0.5f, 0, 0),
        ConsoleColor.DarkMagenta => new(0.5f, 0, 0.5f),
        ConsoleColor.DarkYellow => new(0.5f, 0.46f, 0.008f),
        ConsoleColor.Gray => new(0.5f, 0.5f, 0.5f),
        ConsoleColor.DarkGray => new(0.25f, 0.25f, 0.25f),
        ConsoleColor.Blue => new(0, 0, 1),
        ConsoleColor.Green => new(0, 1, 0),
        ConsoleColor.Cyan => new(0, 1, 1),
        ConsoleColor.Red => new(1, 0, 0),
        ConsoleColor.Magenta => new(1, 0, 1),
        ConsoleColor.Yellow => new(1, 235 / 255f, 4 / 255f),
        ConsoleColor.White => new(1, 1, 1),
        _ => default,
    };
}
