using Pelagon.Utility;

namespace Pelagon.TesterGUI;

/// <summary>
/// A section of the console's settings, with a list of options and a switch for the whole section. The selected options are stored, but the
/// switch is off whenever the section is created.
/// </summary>
abstract class FilterSubFoldout
{
    readonly List<Toggle> _createdToggles = [];

    /// <param name="name">The section's title. It is also part of the keys under which the options are stored.</param>
    protected FilterSubFoldout(IElementFactory factory, string name, IEnumerable<string> options)
    {
        Content = factory.AddSubFoldout(name);
        EnableToggle = Content.Add(factory.GetToggle("Enabled", _ => RaiseChanged(), defaultValue: false));
        Content.Add(factory.GetLabel("Filters:"));
        foreach (var option in options)
            _createdToggles.Add(Add(factory.GetToggle(option, option + name, _ => RaiseChanged(), defaultValue: true)));
    }

    public event Action? OnChanged;

    /// <summary>The selected filter texts; none while the section is switched off.</summary>
    public List<string> CurrentFilter => EnableToggle.IsOn ? [.. Chosen.Distinct()] : [];

    protected Foldout Content { get; }
    protected Toggle EnableToggle { get; }
    protected IReadOnlyList<Toggle> Options => _createdToggles;
    protected virtual IEnumerable<string> Chosen => _createdToggles.Where(option => option.IsOn).Select(option => option.Name);

    protected void RaiseChanged() => OnChanged?.Invoke();

    /// <summary>Adds a control that is disabled while the section is switched off.</summary>
    protected T Add<T>(T control) where T : Control => Content.Add(control).EnabledWhile(() => EnableToggle.IsOn);
}

/// <summary>Selects the texts by which the console filters its lines: some of the preset texts, and one that the tester enters.</summary>
sealed class StringFilter : FilterSubFoldout
{
    readonly Toggle _useCustom;
    readonly TextField _custom;

    public StringFilter(IElementFactory factory, ConsoleConfiguration settings, string label)
        : base(factory, "Preconfigured Filters", settings.predefinedFilters.Where(option => !string.IsNullOrEmpty(option)))
    {
        Content.Name = Content.Text = label;
        var stored = new StringParam("Custom Filter");
        _useCustom = Add(factory.GetToggle("Use Custom Filter", _ => RaiseChanged(), defaultValue: false));
        _custom = Add(factory.GetTextField("Custom:", stored.Value));
        _custom.Changed.Add(text =>
        {
            _useCustom.SetSilently((stored.Value = text) != "");
            RaiseChanged();
        });
    }

    protected override IEnumerable<string> Chosen => _useCustom.IsOn && _custom.Text != "" ? [.. base.Chosen, _custom.Text] : base.Chosen;
}

sealed class CustomStringSubFilter(IElementFactory factory) : FilterSubFoldout(factory, "Custom", []);

/// <summary>Selects which of the configured colours the console uses.</summary>
sealed class ColorSubFilter : FilterSubFoldout
{
    public ColorSubFilter(IElementFactory factory, ConsoleConfiguration settings)
        : base(factory, "Custom colors", settings.colorFilters.Select(filter => filter.filterString))
    {
        foreach (var (toggle, filter) in Options.Zip(settings.colorFilters))
        {
            filter.enabled = toggle.IsOn;
            toggle.Changed.Add(isOn => filter.enabled = isOn);
            var swatch = new SceneObject("swatch", toggle.Transform);
            swatch.Rect.Size = new Vector2(12, 56);
            swatch.SetBackgroundColor(filter.color);
            swatch.Transform.MoveToBack();
        }
        if (Options.Count > 0)
            return;
        EnableToggle.Object.SetActive(false);
        Content.Add(factory.GetLabel("No color filtering presets found."));
        Content.Add(factory.GetLabel("Please add color filters in config node"));
    }
}
