/*
 * Declares marks that carry display and checking options as plain data, plus a component and a
 * record of an imported spreadsheet. FieldMarkAttribute limits its subclasses to fields, since
 * AttributeUsage is inherited. The path attributes form a chain in which a subclass constructor
 * can replace a default of its base. Named arguments are applied after the constructors, so a use
 * of an attribute can still override those defaults.
 */
namespace Pelagon;

// These attributes tell an editor how to display and check a field. The app itself doesn't read them.

[AttributeUsage(AttributeTargets.Field)]
public abstract class FieldMarkAttribute : Attribute;

public sealed class DisableEditAttribute : FieldMarkAttribute;
public sealed class DisplayAsLabelAttribute : FieldMarkAttribute;
public sealed class DateTimeFormatAttribute : FieldMarkAttribute;
public sealed class TimeSpanFormatAttribute : FieldMarkAttribute;
public sealed class DontSerializeToConfigAttribute : FieldMarkAttribute;

[AttributeUsage(AttributeTargets.Method)]
public sealed class EventMethodAttribute : Attribute;

public sealed class EventParameterComponent : Component;

public class AssetPathAttribute : FieldMarkAttribute
{
    public Type ObjectType { get; set; } = typeof(EngineObject);
    public bool ConsumeDragAndDropEvent { get; set; } = true;
    public bool IncludeExtension { get; set; } = true;
    public string[] StripFromPath { get; set; } = [];
    public string[] SearchedDirectories { get; set; } = [];
    public bool AllowEmpty { get; set; }
    public bool AllowSearch { get; set; } = true;
}

public sealed class DirectoryPathAttribute : AssetPathAttribute;
public sealed class StreamingAssetsPathAttribute : AssetPathAttribute;

public class ResourceObjectPathAttribute : AssetPathAttribute
{
    public ResourceObjectPathAttribute() => IncludeExtension = false;
}

public sealed class PrefabPathAttribute : ResourceObjectPathAttribute
{
    /// <summary>
    /// The base constructor has already turned IncludeExtension off, so a prefab path combines both
    /// settings.
    /// </summary>
    public PrefabPathAttribute() => ObjectType = typeof(SceneObject);
}

public sealed class ColoredHeaderAttribute(string label) : FieldMarkAttribute
{
    public string Label => label;
    public Color Color { get; private set; } = Color.White;

    /// <summary>
    /// An attribute argument can't be of type Color, so the colour is given as a string. The
    /// leading # is optional: "FF8800" and "#FF8800" both reach Color.Parse as "#FF8800".
    /// </summary>
    public string HexColor
    {
        get => Color.ToString();
        set => Color = Color.Parse($"#{value.TrimStart('#')}");
    }
}

public sealed class HighlightIfNullOrEmptyAttribute : FieldMarkAttribute
{
    public bool HighlightIfCorrect { get; set; }
}

public sealed class ListDrawerConfigurationAttribute : FieldMarkAttribute
{
    public enum ListButtons { Swap, Remove, Both, None }

    public bool IncludeElementsCount { get; set; } = true;
    public bool IncludeSearchBar { get; set; } = true;
    public int ItemsPerPage { get; set; } = 5;
    public bool DrawAddButton { get; set; } = true;
    public ListButtons FunctionalButtons { get; set; } = ListButtons.Both;
    public bool EnableFoldout { get; set; } = true;
    public Type? ModificationHandlerType { get; set; }
}

/// <summary>The spreadsheet that a configuration node was imported from.</summary>
public sealed class GoogleSheetsCache
{
    public string url = "";
    public List<string> sheetsNames = [];
    public List<string> sheetsGuids = [];
    public string preferredSheet = "";

    /// <summary>
    /// Names and GUIDs are matched by position, so both lists must keep the same order. If
    /// preferredSheet is the second name, the second GUID is returned; an unlisted name has index
    /// -1, which gives an empty string.
    /// </summary>
    public string PreferredSheetGuid => sheetsGuids.ElementAtOrDefault(sheetsNames.IndexOf(preferredSheet)) ?? "";
}
