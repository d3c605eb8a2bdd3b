using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Gemtide.Pack;

/// <summary>One entry of a JSON file, with the entries inside it.</summary>
/// <param name="Name">The entry's key. In a list, its index.</param>
/// <param name="Text">The value as text; empty for an object or a list.</param>
sealed record JsonPart(string Name, JsonTokenType Kind, string Text, int Start)
{
    public Dictionary<string, JsonPart> Parts { get; } = [];
}

/// <summary>A JSON file that can tell the line of each entry.</summary>
sealed partial class JsonFile
{
    static readonly JsonReaderOptions Syntax = new() { CommentHandling = JsonCommentHandling.Skip };

    readonly string _path;
    readonly byte[] _text;

    public JsonFile(string path)
    {
        (_path, _text) = (path, Encoding.UTF8.GetBytes(Packer.ReadText(path)));
        var reader = new Utf8JsonReader(_text, Syntax);
        try
        {
            reader.Read();
            Root = Read(ref reader, "", 0);
            reader.Read();
        }
        catch (JsonException fault)
        {
            throw new ContentException(fault.Message.Split(" LineNumber: ")[0], new Place(path, (int)(fault.LineNumber ?? 0) + 1));
        }
    }

    public JsonPart Root { get; }

    /// <summary>The file's text without its comments, because the game's SDK (src/sdk) can't read comments.</summary>
    public byte[] WithoutComments() => JsonSerializer.SerializeToUtf8Bytes(
        JsonDocument.Parse(_text, new JsonDocumentOptions { CommentHandling = Syntax.CommentHandling }));

    public Place PlaceOf(JsonPart part) => new(_path, _text.AsSpan(0, part.Start).Count((byte)'\n') + 1);

    /// <summary>
    /// The entry at a path like <c>stages[2].prices['a.b']</c>. If a step of the path doesn't exist, this is the last entry that does.
    /// </summary>
    public JsonPart Find(string path)
    {
        var part = Root;
        foreach (var name in Step().EnumerateMatches(path))
        {
            if (!part.Parts.TryGetValue(path.Substring(name.Index, name.Length), out var inner))
                break;
            part = inner;
        }
        return part;
    }

    [GeneratedRegex(@"(?<=\[')[^']+|[^.\[\]']+")]
    private static partial Regex Step();

    JsonPart Read(ref Utf8JsonReader reader, string key, int start)
    {
        var part = new JsonPart(key, reader.TokenType, TextOf(reader), start);
        if (part.Kind is not (JsonTokenType.StartObject or JsonTokenType.StartArray))
            return part;
        while (reader.Read() && reader.TokenType is not (JsonTokenType.EndObject or JsonTokenType.EndArray))
        {
            var (name, at) = (part.Parts.Count.ToString(), (int)reader.TokenStartIndex);
            if (reader.TokenType == JsonTokenType.PropertyName)
            {
                name = reader.GetString()!;
                reader.Read();
            }
            var value = Read(ref reader, name, at);
            if (!part.Parts.TryAdd(name, value))
                throw new ContentException($"\"{name}\" stands here twice", PlaceOf(value));
        }
        return part;
    }

    static string TextOf(in Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString()!,
        JsonTokenType.Number or JsonTokenType.True or JsonTokenType.False => Encoding.UTF8.GetString(reader.ValueSpan),
        _ => "",
    };
}
