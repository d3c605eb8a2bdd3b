using System.Collections;
using Zentro.Terminal;

namespace Zentro;

public static class Localization
{
    /// <summary>The texts of the current language. Empty until the language has been chosen at launch.</summary>
    public static LanguageContent content { get; private set; } = new();

    public static Language defaultLanguage { get; private set; } = Language.English;

    public static Language language
    {
        get => Stored?.language ?? Language.Unknown;
        set
        {
            if (Stored is not { } settings || settings.language == value)
                return;
            settings.language = value;
            settings.SetDirty();
        }
    }

    static LocalizationSettings? Stored => GameSettings.Instance?.GetModule<LocalizationSettings>();

    public static string localized(this string key) => content[key];

    public static IEnumerator LearnLanguage(Language language)
    {
        Learn(language);
        yield break;
    }

    /// <summary>
    /// Returns all localization keys in the entry, which may be a key, an <see cref="ILocalized"/> or a collection of these, nested to any
    /// depth.
    /// </summary>
    public static IEnumerable<string> CollectKeys(object? entry) => entry switch
    {
        string key => [key],
        ILocalized holder => CollectKeys(holder.GetLocalizationKeys()),
        IEnumerable items => items.Cast<object>().SelectMany(CollectKeys),
        IEnumerator walk => CollectKeys(walk.Collect<object>().ToList()),
        _ => [],
    };

    [QuickCommand("localize", "test", "Show localization for 'test' key")]
    static string ShowLocalization(string key) => content[key];

    [OnLaunch(int.MinValue)]
    static void OnLaunch()
    {
        if (!OnceAccess.GetAccess("Localization"))
            return;
        var supported = LanguageContent.GetSupportedLanguages().ToList();
        if (supported.Count == 0)
            Log.Error($"{LanguageContent.Folder}/{LanguageContent.iniFileName} names no language; English is used");
        else if (!supported.Contains(Language.English))
            defaultLanguage = supported[0];

        var wanted = language == Language.Unknown ? (Language)Device.Language : language;
        Learn(supported.Contains(wanted) ? wanted : defaultLanguage);
    }

    static void Learn(Language wanted)
    {
        if (content.language == wanted)
            return;
        language = wanted;
        content = LanguageContent.LoadFast(wanted);
        UIRefresh.Invoke();
    }
}

public sealed class LocalizationSettings : SettingsModule
{
    public Language language = Language.Unknown;

    public override void Serialize(Writer writer) => writer.Write("language", language);

    public override void Deserialize(Reader reader) => reader.Read("language", ref language);
}
