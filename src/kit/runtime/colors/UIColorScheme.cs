/*
 * Keeps UI colours by key and paints objects with them. A ColorSchemeRepaintTag looks up its key
 * in a scheme and gives the colour to a RepaintColor, both when it is enabled, if global, and when
 * Repaint is called on an object above it. Changing the current scheme repaints nothing by itself,
 * so call Repaint afterwards.
 */
namespace Zentro;

public sealed class UIColorScheme : ISerializable, ISerializableID
{
    public static readonly Storage<UIColorScheme> storage = new("UIColor", TextCatalog.StreamingAssets, false);
    public static UIColorScheme current = new();

    readonly Dictionary<string, Color> colors = [];

    public string ID { get; set; } = "";

    public static UIColorScheme ByIDOrCurrent(string? id) =>
        (string.IsNullOrEmpty(id) ? null : storage.GetItemByID<UIColorScheme>(id)) ?? current;

    public bool GetColor(string key, out Color color) => colors.TryGetValue(key, out color);

    /// <summary>
    /// An unknown key gives white here, while the other overload reports it by returning false.
    /// </summary>
    public Color GetColor(string key) => colors.GetValueOrDefault(key, Color.White);

    public void SetColor(string key, Color color) => colors[key] = color;

    /// <summary>
    /// Merges: keys that both schemes have are overwritten, and the rest of this scheme stays.
    /// </summary>
    public void Apply(UIColorScheme scheme)
    {
        foreach (var (key, color) in scheme.colors)
            colors[key] = color;
    }

    public void Serialize(Writer writer)
    {
        writer.Write("ID", ID);
        writer.Write("colors", colors.Where(entry => entry.Key.Length > 0).ToDictionary());
    }

    public void Deserialize(Reader reader)
    {
        ID = reader.Read<string>("ID") ?? "";
        colors.Clear();
        foreach (var (key, color) in reader.ReadDictionary<Color>("colors"))
            colors[key ?? ""] = color;
    }
}

/// <summary>
/// Paints its object in the colour that a scheme has for <c>colorTag</c>: the current scheme if <c>global</c> is true, otherwise the scheme
/// that is passed to <c>Repaint</c>.
/// </summary>
public class ColorSchemeRepaintTag : Behaviour
{
    public string colorTag = "";
    public bool global = true;

    RepaintColor? repaintColor;

    public virtual void Refresh()
    {
        if (global)
            Refresh(UIColorScheme.current);
    }

    public void Refresh(UIColorScheme scheme)
    {
        // A key the scheme lacks leaves the object's colour alone. This comes before the painter
        // lookup, so such a tag isn't killed for lacking a painter.
        if (!scheme.GetColor(colorTag, out var color))
            return;

        if (Cached(ref repaintColor) is { } painter)
            painter.SetColor(color);
        else
            Kill();
    }

    protected override void OnEnabled() => Refresh();
}

public static class UIColorSchemeExtensions
{
    public static void Repaint(this SceneObject target, UIColorScheme scheme)
    {
        foreach (var tag in target.GetAllInChildren<ColorSchemeRepaintTag>())
        {
            // Global tags ignore the given scheme and use the virtual Refresh, so overrides take
            // part.
            if (tag.global)
                tag.Refresh();
            else
                tag.Refresh(scheme);
        }
    }

    public static string ColorizeUI(this string text, string uiColor) =>
        UIColorScheme.current.GetColor(uiColor, out var color) ? text.Colorize(color) : text;
}
