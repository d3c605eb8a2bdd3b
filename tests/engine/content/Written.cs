/*
 * Turns XML given as strings into loaded content, and supplies components for that content to
 * fill. Template packs its documents into an in-memory package with Packed, opens that as a
 * library beside the game's own, and loads the entry called main. Showcase logs its callbacks in
 * Calls, so that a test can check their order.
 */
namespace Gemtide.Engine.Tests;

/// <summary>Content written in a test, on top of the game's own.</summary>
static class Written
{
    /// <summary>
    /// Runs before the first use of this class, so the XML can name component types of the test
    /// assembly.
    /// </summary>
    static Written() => Types.Register(typeof(Written).Assembly);

    public static SceneObject Template(string xml, params (string Name, string Xml)[] others) =>
        new Library(Package.OpenChecked(Packed([("main", xml), .. others])), Resources.Library).Load<SceneObject>("main")!;

    /// <summary>
    /// The root tag picks the kind: "object" gives a Template, "clip" a Clip, and another tag an
    /// Asset.
    /// </summary>
    public static byte[] Packed(params (string Name, string Xml)[] files) => Package.Write("test", [.. files.Select(file =>
    {
        var element = Element.Parse(file.Xml, file.Name);
        var kind = element.Tag switch { "object" => EntryKind.Template, "clip" => EntryKind.Clip, _ => EntryKind.Asset };
        return (kind, file.Name, element.ToBytes());
    })]);
}

sealed class Showcase : Component
{
    public readonly List<string> Calls = [];
    public Showcase? Other;
    public SceneObject? Template;
    public List<Row> Rows = [];
    public Dictionary<string, Label> Labels = [];
    public ShowcaseSettings? Settings;
    public int[] Numbers = [];
    public Curve? Curve;
    public float Level;
    public int RunTime;
    Label? _label = null;

    public Label? Label => _label;
    public Signal<int> Counted { get; } = new();

    protected override void OnCreated() => Calls.Add($"created below {Transform.Parent?.Name}");

    /// <summary>
    /// Counts the notifications instead of logging them, which keeps Calls free of them.
    /// </summary>
    protected override void OnFieldsChanged() => RunTime++;

    void Note(string text) => Calls.Add(text);

    void Count(int number) => Calls.Add($"{number}");

    public class Row
    {
        public int Amount = 7;
    }

    public sealed class ChestRow : Row
    {
        public Transform? Chest;
    }
}

sealed class ShowcaseSettings : DataAsset
{
    public Sprite? Icon;
    public Showcase? Template;
}
