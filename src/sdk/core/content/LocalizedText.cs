/*
 * Holds a text and its parameters, each either a translation key or plain text, and caches the
 * finished string. The Set methods edit an entry and then call MarkDirty, which clears the cache,
 * raises BecameDirty and recomputes unless batch editing is locked. UpdateValue combines the
 * entry, the translated parameters and Core.Localization, stores the result and raises
 * ValueUpdated. Code that edits the public entries directly must call MarkDirty itself, or Value
 * keeps returning the cached string.
 */
namespace Pelagon.Localization;

/// <summary>Either the key of a translated text, or a text that is used as it is.</summary>
public sealed class LocalizedEntry
{
    public bool isValueLocalizedStringKey;
    public string localizedStringKey = "";
    public string rawString = "";

    public bool isLocaleKey { get => isValueLocalizedStringKey; set => isValueLocalizedStringKey = value; }
    public string localeKey { get => localizedStringKey; set => localizedStringKey = value; }
    public string Value => isValueLocalizedStringKey ? localizedStringKey : rawString;

    /// <summary>
    /// Without a localization service a key falls back to Value, the bare key; plain text isn't
    /// sent to the service.
    /// </summary>
    public string GetTranslatedString() =>
        isValueLocalizedStringKey && Core.Localization is { } service ? service.TryGetString(localizedStringKey) : Value;

    /// <summary>
    /// Only the flag and the key change, so rawString keeps its text. Null is stored as an empty
    /// string after a warning.
    /// </summary>
    internal void SetKey(string? key) => (isValueLocalizedStringKey, localizedStringKey) = (true, key ?? Nothing("key"));

    internal void SetText(string? text) => (isValueLocalizedStringKey, rawString) = (false, text ?? Nothing("text"));

    static string Nothing(string role)
    {
        Log.Warning($"Setting null reference as a {role}. Make sure this was intended!");
        return "";
    }
}

/// <summary>
/// A text with parameters. Both can be translated. Without a localization service, the value is the bare key or text, and the parameters
/// aren't filled in.
/// </summary>
public class LocalizedText
{
    public LocalizedEntry localizedEntry = new();
    public List<LocalizedEntry> localizedTextParams = [];
    string? _value;

    public event Action? BecameDirty;
    public event Action? ValueUpdated;

    /// <summary>While this semaphore is locked, a change doesn't recompute the value. The next read of Value does.</summary>
    public Semaphore BatchEditingSemaphore { get; } = new();

    public string Value => _value ?? UpdateValue();
    public string[] Parameters => [.. localizedTextParams.Select(parameter => parameter.GetTranslatedString())];

    public void SetLocalizedStringKey(string? key) => Change(() => localizedEntry.SetKey(key));

    public void SetRawString(string? text) => Change(() => localizedEntry.SetText(text));

    public void SetLocalizedStringParameter(int index, string? key) => Change(() => Parameter(index).SetKey(key));

    public void SetRawStringParameter(int index, string? text) => Change(() => Parameter(index).SetText(text));

    // Older names of SetLocalizedStringKey and SetLocalizedStringParameter.
    public void SetLocaleKey(string? key) => SetLocalizedStringKey(key);
    public void SetLocaleKeyParameter(int index, string? key) => SetLocalizedStringParameter(index, key);

    public void MarkDirty()
    {
        // The cache is cleared before BecameDirty is raised, so a handler that reads Value gets
        // the new text.
        _value = null;
        BecameDirty?.Invoke();
        if (BatchEditingSemaphore.IsUnlocked)
            UpdateValue();
    }

    public override string ToString() => Value;

    void Change(Action change)
    {
        change();
        MarkDirty();
    }

    LocalizedEntry Parameter(int index)
    {
        // Fills gaps with blank entries: index 2 on an empty list adds three, and the first two
        // yield empty strings until they are set. A negative index skips the loop and throws at
        // the indexer.
        while (localizedTextParams.Count <= index)
            localizedTextParams.Add(new LocalizedEntry());
        return localizedTextParams[index];
    }

    string UpdateValue()
    {
        var text = localizedEntry.Value;
        // With a service, the raw text "Hi {0}" and the parameter "Bo" give "Hi Bo". With no
        // parameters string.Format is skipped, so braces in a raw text stay as they are.
        var value = _value = (Core.Localization, localizedEntry.isValueLocalizedStringKey, Parameters) switch
        {
            (null, _, _) or (_, false, []) => text,
            (_, false, var parameters) => string.Format(text, parameters),
            ({ } service, true, []) => service.GetString(text),
            ({ } service, true, var parameters) => service.GetStringFormat(text, parameters),
        };
        ValueUpdated?.Invoke();
        // A ValueUpdated handler may clear or replace _value, so the local copy is returned.
        return value;
    }
}

public sealed class LabelText : LocalizedText;

public sealed class LabelContent
{
    public LabelText labelText = new();
    public List<LabelText> labelTextParams = [];
}

public sealed class MessageDialogContent
{
    public LocalizedText titleContent = new();
    public LocalizedText textContent = new();
    public LocalizedText[] buttonsContent = [];
    public int buttonToPressWhenHiding;

    // These fields are for older content, whose texts aren't translated.
    public string title = "";
    public string[] titleParams = [];
    public string text = "";
    public string[] textParams = [];
    public string[] buttons = [];
    public string[] buttonParams = [];
}
