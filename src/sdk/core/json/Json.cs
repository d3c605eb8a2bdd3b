using System.Text;

namespace Pelagon;

/// <summary>
/// Reads and writes the SDK's JSON. The reader accepts missing commas and string values without quotes. Objects are read and written by
/// their fields, not their properties, and the fields' names are case-sensitive.
/// </summary>
public static class Json
{
    public static string SerializeToString(object? value, bool prettyPrint = false) =>
        Formatted(new JsonSerializer().Serialize(value), prettyPrint);

    public static PropertyTree SerializeToPropertyTree(object? value) => GetPropertyTreeFromJson(SerializeToString(value));

    /// <exception cref="InvalidJsonFormatException" />
    public static T? DeserializeFromString<T>(string? text, StringNullTreatment stringNullTreatment = default) =>
        DeserializeFromString(typeof(T), text, stringNullTreatment) is T value ? value : default;

    /// <exception cref="InvalidJsonFormatException" />
    public static object? DeserializeFromString(Type type, string? text, StringNullTreatment stringNullTreatment = default) =>
        new JsonDeserializer(stringNullTreatment).DeserializeFromPropertyTree(type, GetPropertyTreeFromJson(text));

    public static T? DeserializeFromPropertyTree<T>(PropertyTree tree) =>
        DeserializeFromPropertyTree(typeof(T), tree) is T value ? value : default;

    public static object? DeserializeFromPropertyTree(Type type, PropertyTree tree) =>
        new JsonDeserializer().DeserializeFromPropertyTree(type, tree);

    /// <summary>Returns an empty tree for an empty text.</summary>
    /// <exception cref="InvalidJsonFormatException" />
    public static PropertyTree GetPropertyTreeFromJson(string? text) => JsonParser.ParseJsonToPropertyTree(text);

    public static string GetJsonFromPropertyTree(PropertyTree tree, bool prettyPrint = false) => SerializeToString(tree, prettyPrint);

    // Older names of the methods above, from when a tree was called a container.
    public static PropertyTree SerializeToContainer(object? value) => SerializeToPropertyTree(value);
    public static T? DeserializeFromContainer<T>(PropertyTree container) => DeserializeFromPropertyTree<T>(container);
    public static PropertyTree GetContainerFromJson(string? text) => GetPropertyTreeFromJson(text);
    public static string GetJsonFromContainer(PropertyTree container) => GetJsonFromPropertyTree(container);

    public static string Enquote(string? text) => $"\"{text}\"";

    public static string Escape(string? text)
    {
        var escaped = new StringBuilder();
        foreach (var sign in text ?? "")
        {
            if (JsonParser.EscapedSigns.IndexOf(sign) is >= 0 and var known && sign != '/')
                escaped.Append('\\').Append(JsonParser.EscapeLetters[known]);
            else if (IsInvisible(sign))
                escaped.Append($"\\u{(int)sign:x4}");
            else
                escaped.Append(sign);
        }
        return escaped.ToString();
    }

    static bool IsInvisible(int code) => code is < 0x20 or (>= 0x7F and <= 0x9F) or 0xAD or (>= 0x600 and <= 0x604) or 0x70F
        or 0x17B4 or 0x17B5 or (>= 0x200C and <= 0x200F) or (>= 0x2028 and <= 0x202F) or (>= 0x2060 and <= 0x206F) or 0xFEFF or >= 0xFFF0;

    static string Formatted(string json, bool prettyPrint) => prettyPrint ? JsonUtility.PrettyPrintJson(json) : json;
}
