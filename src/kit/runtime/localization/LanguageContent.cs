using System.Collections;

namespace Zentro;

/// <summary>The texts of one language, by key. For a missing key, the text is the key itself.</summary>
public sealed class LanguageContent : ISerializable, IEnumerable<KeyValuePair<string, string>>
{
    public const string Folder = "Languages";
    public const string iniFileName = "list.zs";

    readonly Dictionary<string, string> content = [];

    public Language language { get; private init; } = Language.Unknown;

    public string this[string key]
    {
        get => content.GetValueOrDefault(key, key);
        set => content[key] = value;
    }

    /// <summary>Loads the texts of a language. If it has no file, there are no texts.</summary>
    public static LanguageContent LoadFast(Language language)
    {
        var raw = TextData.LoadText(Path.Combine(Folder, $"{language}.zs"));
        var loaded = new LanguageContent { language = raw.IsNullOrEmpty() ? Language.Unknown : language };
        Serializator.FromTextData(loaded, raw);
        return loaded;
    }

    public static IEnumerable<Language> GetSupportedLanguages() =>
        (TextData.LoadText(Path.Combine(Folder, iniFileName)) ?? "")
        .Split(',', StringSplitOptions.TrimEntries)
        .Where(name => Enum.IsDefined(typeof(Language), name))
        .Select(Enum.Parse<Language>)
        .Where(language => language != Language.Unknown);

    public static LanguageContent Create(IEnumerable<KeyValuePair<string, string>> map)
    {
        var created = new LanguageContent();
        created.content.AddPairs(map);
        return created;
    }

    public static LanguageContent CreateEmpty(IEnumerable<string> keys) => Create(keys.ToDictionaryValue(key => key));

    public bool HasKey(string key) => content.ContainsKey(key);

    public void Serialize(Writer writer) => writer.Write("content", content);

    public void Deserialize(Reader reader) => content.Reuse(reader.ReadDictionary<string>("content")
        .Where(pair => pair.Key != "")
        .Select(pair => KeyValuePair.Create(pair.Key, pair.Value ?? "")));

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => content.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
