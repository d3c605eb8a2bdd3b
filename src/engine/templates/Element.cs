/*
 * Holds content files as a tree of elements whose attributes and tags remember their line for
 * error messages. Parse builds the tree from XML, and ToBytes and FromBytes turn it into bytes and
 * back. Callers look up attributes with Find, remove them with Take, replace them with Set and
 * reject unknown ones with Allow. Write and Read must handle the same values in the same order,
 * because the bytes carry no field names.
 */
using System.Xml;
using System.Xml.Linq;

namespace Gemtide.Engine;

/// <summary>A place in a content file, for error messages.</summary>
readonly record struct Place(string File, int Line)
{
    /// <param name="text">Everything in the file before the place.</param>
    public static Place After(ReadOnlySpan<char> text, string file) => new(file, text.Count('\n') + 1);

    public override string ToString() => $"{File}({Line})";
}

/// <summary>An attribute. It has its own place, because one element can combine attributes from several files.</summary>
sealed record Setting(string Name, string Value, Place Place);

/// <summary>
/// An element of a content file. The content build stores elements in binary form, so that the running game needs no XML parser.
/// </summary>
sealed class Element(string tag, Place place)
{
    public string Tag { get; set; } = tag;
    public Place Place { get; } = place;
    public List<Setting> Settings { get; } = [];
    public List<Element> Children { get; } = [];
    public string? Text { get; private set; }

    public bool IsObject => Tag == "object";

    public string? this[string name] => Find(name)?.Value;

    /// <summary>
    /// Compares names exactly, including case, and returns null if there is no such attribute.
    /// </summary>
    public Setting? Find(string name)
    {
        foreach (var setting in Settings)
            if (setting.Name == name)
                return setting;
        return null;
    }

    public Setting? Take(string name)
    {
        var setting = Find(name);
        if (setting != null)
            Settings.Remove(setting);
        return setting;
    }

    /// <summary>
    /// Replaces attributes whose names differ only in case too: setting "Width" removes "width".
    /// The new one goes to the end of the list.
    /// </summary>
    public void Set(Setting setting)
    {
        Settings.RemoveAll(old => old.Name.Equals(setting.Name, StringComparison.OrdinalIgnoreCase));
        Settings.Add(setting);
    }

    /// <summary>
    /// Throws at the first attribute whose name isn't listed exactly, and gives that attribute's
    /// own place.
    /// </summary>
    public void Allow(params string[] names)
    {
        foreach (var setting in Settings)
            if (Array.IndexOf(names, setting.Name) < 0)
                throw ContentException.Unknown($"attribute of <{Tag}> named", setting.Name, names, setting.Place);
    }

    /// <summary>
    /// Without SetLineInfo, the line numbers that From reads would be 0.
    /// </summary>
    public static Element Parse(string xml, string file) => From(XElement.Parse(xml, LoadOptions.SetLineInfo), file);

    static Element From(XElement xml, string file)
    {
        var element = new Element(xml.Name.LocalName, new Place(file, ((IXmlLineInfo)xml).LineNumber));
        foreach (var attribute in xml.Attributes())
            element.Settings.Add(
                new Setting(attribute.Name.LocalName, attribute.Value, new Place(file, ((IXmlLineInfo)attribute).LineNumber)));
        element.Children.AddRange(xml.Elements().Select(child => From(child, file)));
        // The value of an XML element joins the text of everything below it, so only an element
        // without child elements gets a text.
        if (!xml.HasElements && xml.Value.Length > 0)
            element.Text = xml.Value.Trim();
        return element;
    }

    public byte[] ToBytes()
    {
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        // The file name is written once, before the root. Read gives it to all places, so elements
        // and attributes store only their lines.
        writer.Write(Place.File);
        Write(writer);
        return stream.ToArray();
    }

    public static Element FromBytes(byte[] bytes)
    {
        var reader = new BinaryReader(new MemoryStream(bytes));
        return Read(reader, reader.ReadString());
    }

    void Write(BinaryWriter writer)
    {
        writer.Write(Tag);
        writer.Write7BitEncodedInt(Place.Line);
        // Null and empty texts look the same in the bytes, and Read turns both into null.
        writer.Write(Text ?? "");
        writer.Write7BitEncodedInt(Settings.Count);
        foreach (var setting in Settings)
        {
            writer.Write(setting.Name);
            writer.Write(setting.Value);
            writer.Write7BitEncodedInt(setting.Place.Line);
        }
        writer.Write7BitEncodedInt(Children.Count);
        foreach (var child in Children)
            child.Write(writer);
    }

    static Element Read(BinaryReader reader, string file)
    {
        var element = new Element(reader.ReadString(), new Place(file, reader.Read7BitEncodedInt()));
        element.Text = reader.ReadString() is { Length: > 0 } text ? text : null;
        // The count is read once, before the loop. Arguments are evaluated from left to right, so
        // name, value and line are read in the order in which Write stored them.
        for (var left = reader.Read7BitEncodedInt(); left > 0; left--)
            element.Settings.Add(new Setting(reader.ReadString(), reader.ReadString(), new Place(file, reader.Read7BitEncodedInt())));
        for (var left = reader.Read7BitEncodedInt(); left > 0; left--)
            element.Children.Add(Read(reader, file));
        return element;
    }
}
