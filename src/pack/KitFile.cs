using System.Globalization;
using System.Text;
using Zentro;

namespace Gemtide.Pack;

/// <summary>
/// A file of content/data. The kit's parser drops what it doesn't understand, mostly without a message. To find such mistakes, every object
/// is read and written again here, and the result is compared with the file.
/// </summary>
sealed class KitFile(string path, string name, string text) : ZDebug.ILogger
{
    const string TypeKey = "type";

    static readonly string[] EncryptedCatalogues = ["Data/Store.zs", "Data/Offers.zs", "Data/Pages.zs", "Data/Integrations.zs"];

    readonly string _text = text;
    readonly List<Problem> _problems = [];
    Reader.Entry _root = new();

    // How far the checks have come in the text. The line of a mistake is found from this, because the parser keeps no positions.
    int _at;

    public string Name => name;
    public string Text => _text;

    /// <summary>All entries of the file, at any depth.</summary>
    public IEnumerable<Reader.Entry> Entries => Below(_root).Prepend(_root);

    Place Here => Place.After(_text.AsSpan(0, Math.Min(_at, _text.Length)), path);

    bool IsKitText => name.EndsWith(".zs") && name != $"{LanguageContent.Folder}/{LanguageContent.iniFileName}";

    public byte[] ShippedBytes() => !IsKitText ? File.ReadAllBytes(path)
        : Encoding.UTF8.GetBytes(_text != "" && FindKey() is { } key ? _text.Encrypt(key) : _text);

    /// <summary>
    /// Reads the text and reports mistakes in its syntax. The other checks need the result, so they run only if no file has such a mistake.
    /// </summary>
    public IEnumerable<Problem> Parse()
    {
        if (IsKitText && CheckSyntax())
            _root = Reader.Parse(_text);
        return _problems;
    }

    public IEnumerable<Problem> CheckObjects()
    {
        ZDebug.Log.AddLogger(this);
        _at = 0;
        CheckObjects(_root);
        ZDebug.Log.RemoveLogger(this);
        return _problems;
    }

    public Place PlaceOf(string key, string? value) => PlaceOf(Entries.FirstOrDefault(entry => entry.key == key && entry.value == value));

    /// <param name="sought">One of <see cref="Entries"/>, or null for the first line.</param>
    public Place PlaceOf(Reader.Entry? sought)
    {
        _at = 0;
        if (sought == null)
            return Here;
        foreach (var entry in Entries)
        {
            Advance(entry);
            if (entry == sought)
                break;
        }
        return Here;
    }

    void ZDebug.ILogger.OnLogMessage(ZDebug.IMessage message)
    {
        if (message is not ZDebug.PlainMessage)
            Report(message.head);
    }

    /// <summary>
    /// The key to encrypt the file with, or null if it is shipped as plain text. The entry "type" in a file of stored settings names a
    /// class, which decides whether the file is encrypted.
    /// </summary>
    CryptKey? FindKey()
    {
        if (EncryptedCatalogues.Contains(name))
            return CryptKey.Get(KeyTexts.Catalogues);
        var type = SerializablePacker.FindType(new Reader(_text).Read<string>(TypeKey) ?? "");
        return type?.IsAssignableTo(typeof(IPropertyStorage)) == true
            ? PropertyStorage.KeyOf((IPropertyStorage)Activator.CreateInstance(type)!)
            : null;
    }

    static IEnumerable<Reader.Entry> Below(Reader.Entry entry) => entry.childs.SelectMany(child => Below(child).Prepend(child));

    bool CheckSyntax()
    {
        var depth = 0;
        var last = '\0';
        for (_at = 0; _at < _text.Length && _problems.Count == 0; _at++)
        {
            var sign = _text[_at];
            if (char.IsWhiteSpace(sign))
                continue;
            if (depth == 0 && (last != '\0' || sign != '{'))
                Report("a file is one object in braces, with nothing before or after it");
            else if (sign is not ('"' or '{' or '}' or ':' or ','))
                Report($"{sign} stands outside quotes; lists are in braces, and every value is quoted: \"1\" for true");
            else if (sign == ':' && last == '"' && _text[_at - 1] != '"')
                Report("a space before the colon would become part of the key");
            else if (sign is '"' or '{' && last is '"' or '}')
                Report("a comma or a quote is missing");
            else if (sign == '"')
                SkipQuoted();
            depth += sign == '{' ? 1 : sign == '}' ? -1 : 0;
            last = sign;
        }
        if (_problems.Count == 0 && (depth > 0 || last == '\0'))
            Report("the file ends before its object is closed");
        return _problems.Count == 0;
    }

    void SkipQuoted()
    {
        for (_at++; _at < _text.Length && _text[_at] != '"'; _at++)
            if (_text[_at] == '\\')
                _at++;
    }

    void CheckObjects(Reader.Entry entry)
    {
        var reader = new Reader(entry);
        if (reader.FindEntry(TypeKey) is not { } type)
        {
            Advance(entry);
            if (entry.key == null && entry.childs.Find(child => entry != _root || child.key is not ("items" or "content")) is { } stray)
            {
                _problems.Add(new Problem(PlaceOf(stray),
                    $"nothing reads \"{stray.key}\" here: a record needs its \"type\", and a file of records only their list \"items\""));
                return;
            }
            entry.childs.ForEach(CheckObjects);
            return;
        }

        var known = _problems.Count;
        var start = _at;
        Advance(type);
        if (reader.ReadSerializable() is not { } read)
            return;

        var logged = _problems.Count - known;
        _at = start;
        Compare(entry, Reader.Parse(read.ToRaw()));

        // The comparison reports exact lines. If it has found mistakes, the kit's own messages about this object are dropped.
        if (_problems.Count > known + logged)
            _problems.RemoveRange(known, logged);
    }

    void Compare(Reader.Entry written, Reader.Entry kept)
    {
        var keptReader = new Reader(kept);
        foreach (var (index, child) in written.childs.Index())
        {
            Advance(child);
            var twin = child.key.IsNullOrEmpty() ? kept.childs.ElementAtOrDefault(index) : keptReader.FindEntry(child.key);
            if (new Reader(child).FindEntry(TypeKey) is { } type && SerializablePacker.FindType(type.value ?? "") == null)
            {
                Advance(type);
                Report($"no class that can be stored is called \"{type.value}\"");
                return;
            }
            if (twin == null && child.HasChilds && child.key.IsNullOrEmpty())
                Report("nothing reads this record: its \"type\" or its \"ID\" is missing, or doesn't belong here");
            else if (twin == null && (child.HasChilds || !child.value.IsNullOrEmpty()))
                Report($"nothing reads \"{child.key ?? child.value}\" here; there are: {kept.childs.Select(x => x.key).Join(", ")}");
            else if (twin != null && child.HasChilds)
                Compare(child, twin);
            else if (twin != null && !Means(child, twin.value))
                Report($"\"{child.key}\":\"{child.value}\" is read as \"{twin.value}\"");
        }
    }

    // Whether the written value means the same as the value that was read. An empty value stands for the default, a class may be named
    // without its namespace, and a number can be written in several ways.
    static bool Means(Reader.Entry written, string? kept) =>
        written.value.IsNullOrEmpty() || written.value == kept ||
        (written.key == TypeKey ? SerializablePacker.FindType(written.value) != null : Numbers(written.value) == Numbers(kept ?? ""));

    static string Numbers(string value) => value.Trim('(', ')').Split(value.StartsWith('(') ? ['x', ';', ','] : ['x'])
        .Select(part => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? $"{number:G7}" : part)
        .Join(" ");

    void Advance(Reader.Entry entry)
    {
        var sought = entry.key != null ? $"\"{entry.key}\":" : entry.value != null ? $"\"{entry.value}\"" : "{";
        if (_text.IndexOf(sought, _at, StringComparison.Ordinal) is >= 0 and var found)
            _at = found + 1;
    }

    void Report(string message) => _problems.Add(new Problem(Here, message));
}
