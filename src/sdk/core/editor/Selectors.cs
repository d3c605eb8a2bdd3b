/*
 * Describes, as attribute data, the choices that an editor can offer for a field.
 * SelectorAttribute holds the shared display options and two lists, which are empty unless a
 * subclass overrides them. TypeSelectorAttribute computes its lists through ReflectionUtility. The
 * other selectors carry settings such as paths, field names or modes, or are told apart by their
 * type alone.
 */
namespace Pelagon;

// These attributes tell an editor which values to offer for a field. The app itself doesn't read them.

[AttributeUsage(AttributeTargets.Field)]
public abstract class SelectorAttribute : Attribute
{
    public bool DisplayLabel { get; set; } = true;
    public bool AllowEmpty { get; set; }
    public bool AllowManualInput { get; set; }
    public bool AllowSearch { get; set; } = true;
    public bool SearchCaseSensitive { get; set; }
    public string EmptyLabel { get; set; } = "<Empty>";
    public string UndefinedItemsWarning { get; set; } = "No items found";

    /// <summary>The values to choose from, as the editor displays them.</summary>
    public virtual IReadOnlyList<string> Elements => [];

    /// <summary>The values to choose from, as they are written into the field.</summary>
    public virtual IReadOnlyList<string> InsertElements => Elements;
}

public sealed class TypeSelectorAttribute : SelectorAttribute
{
    /// <summary>
    /// Turns off the search that the base class turns on. A named argument AllowSearch = true is
    /// applied later and wins.
    /// </summary>
    public TypeSelectorAttribute(Type baseType) => (BaseType, AllowSearch) = (baseType, false);

    public Type BaseType { get; }
    public bool IncludeBaseType { get; set; }
    public Type? ExcludeDerivingFrom { get; set; }
    public bool ShortenTypeNames { get; set; }

    /// <summary>
    /// The list is built on the first read and then kept, so a later change to the options above
    /// has no effect on it. Named attribute arguments are applied in time, while the attribute is
    /// being created.
    /// </summary>
    public override IReadOnlyList<string> InsertElements => field ??= ReflectionUtility
        .GetInheritingTypes(BaseType, excludingDerivingFrom: ExcludeDerivingFrom?.Yield(), includeBaseType: IncludeBaseType)
        .ConvertAll(type => type.FullName!);

    /// <summary>
    /// Keeps the order of InsertElements, so positions in both lists match. With ShortenTypeNames,
    /// "Pelagon.Box`1" is shown as "Box&lt;&gt;". Types with the same name in two namespaces look
    /// alike here but still differ in InsertElements.
    /// </summary>
    public override IReadOnlyList<string> Elements =>
        ShortenTypeNames ? [.. InsertElements.Select(name => name.Split('.')[^1].Replace("`1", "<>"))] : InsertElements;
}

/// <summary>
/// The enum needs its qualified name because the parameter list lies outside the class body.
/// Without an argument the mode is Name, the enum's zero value.
/// </summary>
public sealed class SceneSelectorAttribute(SceneSelectorAttribute.SelectionMode mode = default) : SelectorAttribute
{
    public enum SelectionMode { Name, Path, Guid }

    public SelectionMode Mode => mode;
}

/// <summary>
/// This isn't a SelectorAttribute, so it has none of the shared options and declares its own
/// AttributeUsage. The default mode is Content.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SelectFromContentAttribute(string fieldName, SelectFromContentAttribute.SelectionMode mode = default) : Attribute
{
    public enum SelectionMode { Content, Index }

    public string FieldName => fieldName;
    public SelectionMode Mode => mode;
}

public class ConfigValueSelectorAttribute(string path, string fieldName) : SelectorAttribute
{
    public string Path => path;
    public string FieldName => fieldName;
}

public sealed class ConfigNestedValueSelectorAttribute(string path, string fieldName, bool onlyLeaves = false)
    : ConfigValueSelectorAttribute(path, fieldName)
{
    public bool OnlyLeaves => onlyLeaves;
}

public sealed class ConfigsMultipleValueSelectorAttribute(string[] paths, string[] fieldNames) : SelectorAttribute
{
    public string[] Paths => paths;
    public string[] FieldNames => fieldNames;
}

/// <summary>
/// Fixes the path and field name, so it takes no arguments and can be handled as a
/// ConfigValueSelectorAttribute.
/// </summary>
public sealed class AssetsResourceSelectorAttribute() : ConfigValueSelectorAttribute("CoreAssets/resources", "identifier");
public sealed class AssetsResourceVariantSelectorAttribute : SelectorAttribute;
public sealed class BannerSelectorAttribute : SelectorAttribute;
public sealed class InterstitialSelectorAttribute : SelectorAttribute;
public sealed class VideoSelectorAttribute : SelectorAttribute;
public sealed class DataContainerSelectorAttribute : SelectorAttribute;
public sealed class DataContainerUniqueDataIdentifierSelectorAttribute : SelectorAttribute;
public sealed class PropertySelectorAttribute : SelectorAttribute;
public sealed class LanguageSelectorAttribute : SelectorAttribute;
public sealed class LocaleSelectorAttribute : SelectorAttribute;
public sealed class LocalizedStringIdentifierSelectorAttribute : SelectorAttribute;
public sealed class StateSelectorAttribute : SelectorAttribute;
public sealed class SubStateSelectorAttribute : SelectorAttribute;
public sealed class CurrencySelectorAttribute : SelectorAttribute;
public sealed class StoreItemSelectorAttribute : SelectorAttribute;
