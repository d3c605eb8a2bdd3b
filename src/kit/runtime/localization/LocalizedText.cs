using System.Collections;

namespace Zentro;

/// <summary>
/// An object that uses localized texts. The keys that it returns may be strings, other <see cref="ILocalized"/> objects, or collections of
/// these.
/// </summary>
public interface ILocalized
{
    IEnumerable GetLocalizationKeys();
}

/// <summary>Marks a static method that returns the localization keys which a class uses in its code.</summary>
public sealed class LocalizationKeysProvider : StaticMethodAttribute
{
    public static IEnumerable<string> GetKeys() =>
        StaticMethods.With<LocalizationKeysProvider>().SelectMany(provider => Localization.CollectKeys(provider.Method.Call()));
}

/// <summary>Either a fixed text, or a key whose text is taken from the current language.</summary>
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
