using System.Globalization;
using System.Text;

namespace Pelagon;

public sealed class InvalidJsonFormatException(string message, Exception? innerException = null) : Exception(message, innerException);

/// <summary>
/// Converts JSON text to a tree. Accepts some mistakes, such as missing commas and string values without quotes. Other mistakes throw an
/// <see cref="InvalidJsonFormatException"/>.
/// </summary>
sealed class JsonParser(string text)
{
    public const int MaxDepth = 128;
    public const string EscapeLetters = "\"\\/bfnrt";
    public const string EscapedSigns = "\"\\/\b\f\n\r\t";

    int _at;

    char Current => _at < text.Length ? text[_at] : throw Error("The text ends before its root is closed.");

    public static PropertyTree ParseJsonToPropertyTree(string? text)
    {
        if (string.IsNullOrWhiteSpace(text))
            return new PropertyTree();
        var parser = new JsonParser(text);
        return parser.Peek() is '{' or '[' ? parser.ReadTree(depth: 1) : throw parser.Unexpected();
    }

    PropertyTree ReadTree(int depth)
    {
        if (depth > MaxDepth)
            throw Error($"The text is nested deeper than {MaxDepth} levels.");
        var tree = new PropertyTree { HasSequentialLayout = text[_at++] == '[' };
        for (var index = 0; Peek() is not ('}' or ']');)
        {
            if (Current == ',')
                _at++;
            else
                ReadMember(tree, tree.HasSequentialLayout ? $"{index++}" : ReadKey(), depth);
        }
        _at++;
        return tree;
    }

    string ReadKey()
    {
        var key = Current == '"' ? ReadQuoted() : throw Unexpected();
        if (Peek() != ':')
            throw Error($"Read a '{Current}' character, but a ':' must follow the key.");
        _at++;
        return key;
    }

    void ReadMember(PropertyTree tree, string key, int depth)
    {
        if (tree.HasOwnKey(key))
            throw Error($"The key '{key}' is there twice.");
        if (Peek() is '{' or '[')
            tree.AddPropertyTree(key, ReadTree(depth + 1));
        else
            tree.AddProperty(key, Current == '"' ? new JsonProperty(ReadQuoted()) : ReadBare());
    }

    JsonProperty ReadBare()
    {
        var start = _at;
        for (; Current is not (',' or '}' or ']') && !char.IsWhiteSpace(Current); _at++)
        {
            if (Current == '"')
                throw Error("Read a '\"' character, but currently parsing unenquoted value, this is not allowed!");
            if (Current is ':' or '{' or '[')
                throw Unexpected();
        }
        var word = _at > start ? text[start.._at] : throw Unexpected();
        var kind = word switch
        {
            "true" or "false" => JsonObjectType.Boolean,
            JsonProperty.NullText => JsonObjectType.Null,
            _ => JsonUtility.IsValidJsonNumber(word) ? JsonObjectType.Number : JsonObjectType.String,
        };
        if (kind == JsonObjectType.String)
            Log.ErrorFormat("The value {0} is not a proper unescaped value in JSON. This will throw exceptions in future updates", word);
        return new JsonProperty(word, kind);
    }

    string ReadQuoted()
    {
        var value = new StringBuilder();
        for (_at++; Current != '"'; _at++)
            value.Append(Current == '\\' ? ReadEscape() : Current);
        _at++;
        return value.ToString();
    }

    char ReadEscape()
    {
        _at++;
        if (EscapeLetters.IndexOf(Current) is >= 0 and var known)
            return EscapedSigns[known];
        if (Current != 'u')
            throw new InvalidJsonFormatException($"The incoming character '{Current}' ({(int)Current}) is not a valid escaped character!");
        var digits = text.Substring(_at + 1, Math.Min(4, text.Length - _at - 1));
        if (digits.Length < 4 || !digits.All(char.IsAsciiHexDigit))
            throw new InvalidJsonFormatException($"The incoming unicode sequence '0x{digits}' can not be parsed to an integer!");
        _at += 4;
        return (char)int.Parse(digits, NumberStyles.AllowHexSpecifier);
    }

    char Peek()
    {
        while (char.IsWhiteSpace(Current))
            _at++;
        return Current;
    }

    InvalidJsonFormatException Unexpected() => Error(Current == ':'
        ? "Read a ':' character, but there is no key before it."
        : $"Read a '{Current}' character, but because currently not parsing neither key, nor value, this is not allowed.");

    InvalidJsonFormatException Error(string reason)
    {
        var from = Math.Max(_at - 10, 0);
        return new InvalidJsonFormatException($"JSON error at '{_at}' '{text.AsSpan(from, Math.Min(30, text.Length - from))}': {reason}");
    }
}
