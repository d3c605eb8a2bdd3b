using System.Collections;

namespace Zentro;

/// <summary>A holder of texts that tells which keys it uses: as texts, other holders, or lists of them.</summary>
public interface ILocalized
{
    IEnumerable GetLocalizationKeys();
}

/// <summary>Marks a static method that lists the keys that a class uses in its code.</summary>
public sealed class LocalizationKeysProvider : StaticMethodAttribute
{
    /// <summary>The keys of all marked methods.</summary>
    public static IEnumerable<string> GetKeys() =>
        StaticMethods.With<LocalizationKeysProvider>().SelectMany(provider => Localization.CollectKeys(provider.Method.Call()));
}

/// <summary>A text as it stands, or a key into the current language.</summary>
public sealed class LocalizedText : ISerializable, ILocalized
{
    public bool localized;
    public string text = "";
    public string key = "";

    public string GetText() => localized ? key.localized() : text;

    public IEnumerable GetLocalizationKeys()
    {
        if (localized)
            yield return key;
    }

    public void Serialize(Writer writer)
    {
        writer.Write("localized", localized);
        if (localized)
            writer.Write("key", key);
        else
            writer.Write("text", text);
    }

    public void Deserialize(Reader reader)
    {
        reader.Read("localized", ref localized);
        if (localized)
            key = reader.Read<string>("key") ?? "";
        else
            text = reader.Read<string>("text") ?? "";
    }
}
