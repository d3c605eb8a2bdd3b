namespace Gemtide.Testing;

/// <summary>Loads content that a test has written as text. It may refer to the game's own content.</summary>
public static class Written
{
    public static SceneObject Template(string xml, params (string Name, string Xml)[] others) =>
        new Library(Package.OpenChecked(Packed([("main", xml), .. others])), Resources.Library).Load<SceneObject>("main")!;

    public static byte[] Packed(params (string Name, string Xml)[] files) => Package.Write("test", [.. files.Select(file =>
    {
        var element = Element.Parse(file.Xml, file.Name);
        var kind = element.Tag switch { "object" => EntryKind.Template, "clip" => EntryKind.Clip, _ => EntryKind.Asset };
        return (kind, file.Name, element.ToBytes());
    })]);
}
