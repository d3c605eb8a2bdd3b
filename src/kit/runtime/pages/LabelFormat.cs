using System.Collections;
using System.Text.RegularExpressions;

namespace Zentro;

/// <summary>Fills its object's label with a text that the subclass supplies.</summary>
public abstract class LabelTextProviderBehaviour : Behaviour, IUIRefresh
{
    Label? label;
    bool isDirty;

    public override bool visible => Object.ActiveInHierarchy;

    public abstract string GetText();

    public void SetText(string text)
    {
        Cached(ref label)?.Text = text;
        isDirty = false;
    }

    public void SetDirty() => isDirty = true;

    public virtual void Refresh() => SetText(GetText());

    protected override void OnEnabled() => Refresh();

    protected override void OnUpdate()
    {
        if (isDirty)
            Refresh();
    }
}

/// <summary>
/// Shows a text on a label, and replaces the words in braces. The value of {word} is set in code, and that of {@word} comes from
/// <see cref="ReferenceValues"/>.
/// </summary>
public sealed partial class LabelFormat : LabelTextProviderBehaviour, ILocalized
{
    public bool localized;
    public string format = "";
    public string localizationKey = "";

    readonly Dictionary<string, string?> dictionary = [];

    public string Format => localized ? localizationKey.localized() : format;

    [GeneratedRegex(@"\{(?<word>[\@A-Za-z0-9_]+)\}")]
    private static partial Regex WordFormat();

    public string? this[string word]
    {
        get => dictionary.GetValueOrDefault(word);
        set
        {
            dictionary[word] = value;
            SetDirty();
        }
    }

    public override void Initialize() => InitializeWords();

    public void InitializeWords()
    {
        foreach (var word in WordFormat().Matches(Format).Select(match => match.Groups["word"].Value))
            dictionary.TryAdd(word, word);
    }

    public override string GetText()
    {
        var text = Format;
        foreach (var (word, value) in dictionary)
            text = text.Replace($"{{{word}}}", word.StartsWith('@') ? TextOf(ReferenceValues.Get(word[1..])) : value);
        return text;
    }

    public IEnumerable GetLocalizationKeys() => localized ? new[] { localizationKey } : [];

    static string TextOf(object? value) => value is int number ? $"{number:N0}" : $"{value}";

    protected override void OnEnabled()
    {
        InitializeWords();
        base.OnEnabled();
    }
}
