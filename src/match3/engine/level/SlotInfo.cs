/*
 * Describes a cell's starting contents as a list of ContentInfo records, sorted by layer. The
 * order comes from ContentBaseTypes, which is built once by reflection over the types marked with
 * BaseContentOrderAttribute. Additions, including those made while reading a file, pass through
 * AddContent(ContentInfo), which keeps the list sorted and replaces unique contents. The "current"
 * content is the first record, and the colour methods work on that one alone.
 */
using System.Reflection;

namespace ZMatchThree.Core;

/// <summary>One cell in a level file, with the contents that it has at the start.</summary>
[SerializeShort]
public sealed class SlotInfo : ISerializable
{
    public int2 coordinate;

    readonly List<ContentInfo> content = [];

    /// <summary>The base classes of the cell contents, such as Chip and Block, the topmost layer first.</summary>
    public static IReadOnlyList<Type> ContentBaseTypes { get; } =
    [
        .. Types.All
            .Where(type => type.IsDefined(typeof(BaseContentOrderAttribute), inherit: false))
            .OrderBy(type => type.GetCustomAttribute<BaseContentOrderAttribute>()!.order),
    ];

    public SlotInfo() { }

    public SlotInfo(int2 coordinate) => this.coordinate = coordinate;

    /// <summary>The cell's contents, the topmost layer first.</summary>
    public IEnumerable<ContentInfo> Content() => content;

    /// <summary>
    /// A null content gives a record without a Reference, which the other overload ignores.
    /// </summary>
    public void AddContent(SlotContent? slotContent) => AddContent(new ContentInfo(slotContent));

    public void AddContent(ContentInfo info)
    {
        if (info.Reference is not SlotContent prototype || content.Contains(info))
            return;

        // A unique content replaces the records of its own base type; other layers stay.
        if (prototype.IsUniqueContent())
            content.RemoveAll(other => other.BaseType == info.BaseType);
        // Inserts after the last record of the same or a higher layer. With layers 0 and 2
        // present, a record of layer 1 finds index 0 and goes to index 1. If nothing matches, -1 +
        // 1 puts it at the top.
        content.Insert(content.FindLastIndex(other => LayerOf(other) <= LayerOf(info)) + 1, info);
    }

    /// <summary>
    /// Counts the base types that precede this one. A type missing from the list gets the full
    /// count, and so lands below the known layers.
    /// </summary>
    static int LayerOf(ContentInfo info) => ContentBaseTypes.TakeWhile(family => family != info.BaseType).Count();

    public void RemoveContent(ContentInfo info) => content.Remove(info);

    public void RemoveContent(Predicate<ContentInfo> filter) => content.RemoveAll(filter);

    public ContentInfo? GetContent(SlotContent slotContent) =>
        content.Find(info => info.BaseType == slotContent.GetContentBaseType() && info.ID == slotContent.ID);

    public ContentInfo? GetContent(Predicate<ContentInfo> filter) => content.Find(filter);

    public ContentInfo? GetContent<SC>() where SC : SlotContent => content.Find(info => info.Reference is SC);

    public bool HasContent() => content.Count > 0;

    public bool HasContent(SlotContent slotContent) => content.Exists(info => info.ID == slotContent.ID);

    public bool HasBaseContent(Type type) => content.Exists(info => info.BaseType == type);

    public bool HasBaseContent(SlotContent slotContent) => HasBaseContent(slotContent.GetContentBaseType());

    /// <summary>
    /// Compares base types exactly, so SC must be the type that GetContentBaseType returns.
    /// GetContent&lt;SC&gt;() tests the prototype's class instead, and also accepts derived
    /// classes.
    /// </summary>
    public bool HasBaseContent<SC>() where SC : SlotContent => HasBaseContent(typeof(SC));

    public ContentInfo? GetCurrentContent() => content.FirstOrDefault();

    public ItemColorInfo GetCurrentColor() =>
        GetCurrentContent() is { Reference: IColored } top && top.GetVariable<ColoredVariable>() is { } color
            ? color.info
            : ItemColorInfo.None;

    /// <summary>
    /// Does nothing if the cell is empty or its top content has no ColoredVariable.
    /// </summary>
    public void SetCurrentColor(ItemColorInfo colorInfo) => GetCurrentContent()?.GetVariable<ColoredVariable>()?.info = colorInfo;

    public void SetCurrentColorID(int colorID) => SetCurrentColor(ItemColorInfo.ByID(colorID));

    public void Serialize(Writer writer)
    {
        writer.Write("coordinate", coordinate);
        writer.Write("content", content);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("coordinate", ref coordinate);
        content.Clear();
        // Adding the records one by one restores the layer order, whatever order the file has.
        foreach (var info in reader.ReadCollection<ContentInfo>("content").NotNull())
            AddContent(info);
    }
}
