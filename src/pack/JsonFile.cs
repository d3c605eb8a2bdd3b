using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Gemtide.Pack;

/// <summary>One entry of a JSON file.</summary>
/// <param name="Name">In a list, its number.</param>
/// <param name="Text">Of a text or a plain value.</param>
sealed record JsonPart(string Name, JsonTokenType Kind, string Text, int Start)
{
    public Dictionary<string, JsonPart> Parts { get; } = [];
}

/// <summary>A JSON file that knows the line of each of its entries.</summary>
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

    /// <summary>The SDK's reader takes none.</summary>
    public byte[] WithoutComments() => JsonSerializer.SerializeToUtf8Bytes(
        JsonDocument.Parse(_text, new JsonDocumentOptions { CommentHandling = Syntax.CommentHandling }));

    public Place PlaceOf(JsonPart part) => new(_path, _text.AsSpan(0, part.Start).Count((byte)'\n') + 1);

    /// <summary>What a path like <c>stages[2].prices['a.b']</c> leads to, or as far as it leads.</summary>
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
