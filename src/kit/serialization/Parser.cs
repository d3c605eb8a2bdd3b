using System.Runtime.InteropServices;
using System.Text;
using System.Text.RegularExpressions;

namespace Zentro;

/// <summary>Parses a text that <see cref="Writer"/> has written. If the text ends too early, unfinished entries are left out.</summary>
sealed partial class Parser(string text)
{
    const int RecentTexts = 256;

    // The objects whose end hasn't been reached yet. They aren't parsed by recursion, because deeply nested ones could exhaust the thread's
    // stack.
    readonly Stack<(Reader.Entry Entry, int FirstChild)> open = new();

    // The children that have been parsed so far, for all open objects. Those of the outermost object come first.
    readonly List<Reader.Entry> _finished = [];

    // Strings that were created recently, to be used again for equal texts. Keys, class names and small numbers occur very often.
    readonly string?[] _recent = new string?[RecentTexts];

    int at;

    public Reader.Entry Parse()
    {
        var root = new Reader.Entry();
        at = text.IndexOf('{') + 1;
        if (at == 0)
            return root;

        open.Push((root, 0));
        while (open.Count > 0 && at < text.Length)
        {
            var sign = text[at];
            if (sign == '{')
                Open(new Reader.Entry());
            else if (sign == '}')
                Close();
            else if (sign == ',' || char.IsWhiteSpace(sign))
                at++;
            else
                ReadEntry();
        }

        while (open.Count > 1)
            CollectionsMarshal.SetCount(_finished, open.Pop().FirstChild);
        if (open.Count == 1)
            root.SetChilds(CollectionsMarshal.AsSpan(_finished));
        return root;
    }

    void Open(Reader.Entry entry)
    {
        at++;
        open.Push((entry, _finished.Count));
    }

    void Close()
    {
        at++;
        var (entry, firstChild) = open.Pop();
        entry.SetChilds(CollectionsMarshal.AsSpan(_finished)[firstChild..]);
        CollectionsMarshal.SetCount(_finished, firstChild);
        if (entry.key != null)
        {
            // Skips the character after the object's closing brace, unless that character closes the outer object.
            if (at == text.Length)
                return;
            if (text[at] != '}')
                at++;
        }
        _finished.Add(entry);
    }

    void ReadEntry()
    {
        var first = Scan(stopAtColon: true);
        if (at == text.Length)
            return;
        if (text[at] != ':')
        {
            _finished.Add(new Reader.Entry(null, Value(first)));
            return;
        }

        at++;
        var key = Key(first);
        var escaped = SkipToValue();
        if (at < text.Length && text[at] == '{')
        {
            Open(new Reader.Entry(key, Value(escaped)));
            return;
        }

        var value = Scan(stopAtColon: false);
        if (at < text.Length)
            _finished.Add(new Reader.Entry(key, Value(escaped == null ? value : string.Concat(escaped, value))));
    }

    /// <summary>Skips the white space before a value. Escaped characters there belong to the value, so they are returned.</summary>
    string? SkipToValue()
    {
        StringBuilder? escaped = null;
        for (; at < text.Length; at++)
        {
            if (text[at] == '\\' && at + 1 < text.Length)
                (escaped ??= new()).Append(text[++at]);
            else if (!char.IsWhiteSpace(text[at]))
                break;
        }
        return escaped?.ToString();
    }

    /// <summary>Returns the text up to the next delimiter outside quotes, without the backslashes of escaped characters.</summary>
    ReadOnlySpan<char> Scan(bool stopAtColon)
    {
        var rest = text.AsSpan(at);
        var quoted = false;
        var escapes = false;
        var length = 0;
        for (; length < rest.Length; length++)
        {
            var sign = rest[length];
            if (sign == '"')
            {
                quoted = !quoted;
            }
            else if (sign == '\\')
            {
                escapes = true;
                length++;
            }
            else if (!quoted && (sign is ',' or '}' || sign == ':' && stopAtColon))
            {
                at += length;
                return escapes ? Unescape(rest[..length]) : rest[..length];
            }
        }
        at = text.Length;
        return default;
    }

    static ReadOnlySpan<char> Unescape(ReadOnlySpan<char> raw)
    {
        var plain = new char[raw.Length];
        var length = 0;
        for (var i = 0; i < raw.Length; i++)
            plain[length++] = raw[i] == '\\' ? raw[++i] : raw[i];
        return plain.AsSpan(0, length);
    }

    string Key(ReadOnlySpan<char> raw)
    {
        if (raw is not ['"', .. var inner, _])
            return Shared(raw);
        return inner.Contains('\\') ? LoneBackslash().Replace(inner.ToString(), "$1") : Shared(inner);
    }

    string Value(ReadOnlySpan<char> raw)
    {
        raw = raw.Trim();
        return Shared(raw is ['"', .. var inner, '"'] ? inner : raw);
    }

    string Shared(ReadOnlySpan<char> signs)
    {
        if (signs.IsEmpty)
            return "";
        var hash = ((signs.Length * 31 + signs[0]) * 31 + signs[signs.Length / 2]) * 31 + signs[^1];
        ref var known = ref _recent[hash & (RecentTexts - 1)];
        if (known == null || !signs.SequenceEqual(known))
            known = signs.ToString();
        return known;
    }

    [GeneratedRegex(@"\\([^\\])")]
    private static partial Regex LoneBackslash();
}
