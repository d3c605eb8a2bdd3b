/*
 * Builds the settings page from top to bottom, so the order of calls in Building is the order of
 * the rows. The title stands outside the scroll container; the other rows go into _rows. Each
 * control writes its change straight to its settings module or service through a callback, so
 * there is no separate step to save or apply.
 */
using System.Collections;
using Zentro.Advertising;
using Zentro.ComposedPages;
using Zentro.Services;
using ZMatchThree.Core;

namespace ZMatchThree;

/// <summary>The settings page of the level map and its levels. It leaves out what doesn't apply to this device or game.</summary>
public sealed class SettingsPage : Zentro.ComposedPages.Page, IUIRefresh
{
    ComposedContainer _rows = null!;

    static bool IsOnIOS => Device.Platform.Equals("iOS");

    /// <summary>
    /// Null if the integration isn't set up, so callers need the null check.
    /// </summary>
    static EngineIAPIntegration? Purchases => Integration.storage.GetItem<EngineIAPIntegration>();

    public override void Building()
    {
        AddElement<ComposedTitle>().SetTitle(Text("title"));
        _rows = AddElement<ComposedContainer>("ComposedScroll");
        _rows.layout.FlexibleHeight = 1;

        AddLanguages();
        var audio = GameSettings.Instance!.GetModule<AudioSettings>();
        AddVolume("music", audio.MusicVolume, volume => audio.MusicVolume = volume);
        AddVolume("sounds", audio.SoundVolume, volume => audio.SoundVolume = volume);
        if (Vibrator.HasVibrator())
            AddVibration(GameSettings.Instance.GetModule<VibratorSettings>());

        // Restart and close appear only while an enabled PuzzleSpace exists, that is, within a
        // level.
        if (Space.all.OfType<PuzzleSpace>().FirstOrDefault() is { enabled: true })
        {
            // Combined delegates run in order, so the page is told to close before the level
            // restarts.
            AddButton(Text("restart"), (Action)Close + PuzzleSpace.Restart);
            AddButton(Text("close"), (Action)Close + PuzzleSpace.Close, "Grey");
        }

        AddServices();
    }

    static string KeyOf(string name) => $"Pages/Settings/{name}";

    static string KeyOf(Language language) => $"Languages/{language}";

    static string Text(string name) => KeyOf(name).localized();

    /// <summary>
    /// Lists the localization keys of this page for the provider attribute. A name newly passed to
    /// Text belongs here too.
    /// </summary>
    [LocalizationKeysProvider]
    static IEnumerable GetKeys() => new object[]
    {
        KeyOf("title"),
        KeyOf("language"),
        LanguageContent.GetSupportedLanguages().Select(KeyOf),
        new[] { "music", "sounds", "vibe", "close", "restart" }.Select(KeyOf),
        new[] { "restore", "disableADs", "privacyPolicy", "support", "signOut", "saveProgress" }.Select(KeyOf),
    };

    void AddLanguages()
    {
        var languages = LanguageContent.GetSupportedLanguages().ToList();
        var selector = _rows.AddElement<ComposedValueSelector>();
        selector.SetTitle(Text("language"));
        // Shows the translated name with the language's own identifier below it in smaller type.
        selector.SetValues(languages.Select(language => $"{KeyOf(language).localized()}<br><size=60%>{language}</size>"));
        selector.SetValue(languages.IndexOf(Localization.language));
        // The index refers to the same list that filled the selector, so both must keep the same
        // order.
        selector.onSelect = index => Localization.LearnLanguage(languages[index]).Run();
    }

    void AddVolume(string name, float volume, Action<float> change)
    {
        var slider = _rows.AddElement<ComposedSlider>();
        slider.SetTitle(Text(name));
        slider.SetRange(new FloatRange(0, 1), volume);
        slider.onValueChanged = change;
    }

    void AddVibration(VibratorSettings settings)
    {
        var toggle = _rows.AddElement<ComposedToggle>();
        toggle.SetTitle(Text("vibe"));
        toggle.SetValue(settings.vibeEnabled);
        toggle.onValueChanged = settings.SetVibeEnable;
    }

    void AddServices()
    {
        if (!string.IsNullOrEmpty(PropertyStorage.Load<ProjectSettings>().supportEmail))
            AddButton(Text("support"), App.OpenHelpPopup);
        if (IsOnIOS)
            AddButton("Game Center", null);
        // Needs adverts to be enabled and the store item to exist; otherwise there is nothing to
        // buy and no button.
        if (Adverts.Settings.adsEnabled && Purchases?.GetIAP("disableads") is { } noAdverts)
            AddButton(Text("disableADs"), () => Purchases.Purchase(noAdverts));
        if (IsOnIOS)
            AddButton(Text("restore"), () => Purchases?.RestorePurchases());
        // The length pattern rules out both a null and an empty address.
        if (GameParameters.GetModule<GameParametersGeneral>()?.privacyPolicyURL is { Length: > 0 } address)
            AddButton(Text("privacyPolicy"), () => Device.OpenAddress(address));
    }

    void AddButton(string label, Action? action, string color = "Blue")
    {
        // The colour is the suffix that picks the button's variant, so a variant with that suffix
        // must exist.
        var button = _rows.AddElementWithSuffix<ComposedButton>(color);
        button.SetLabel(label);
        button.onClick = action;
    }
}
