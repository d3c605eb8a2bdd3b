/*
 * Lets a tester show cross-promotion ads, put the Icons and Square templates on the screen, and
 * ask whether ads are available. FillContent keeps the factory and adds the buttons; the handlers
 * that need the service fetch it at each click and cope with its absence. Both ways to show an ad
 * end in ShowAndReport, which listens to the ad's events and remembers a banner for HideBanner.
 * LogInfo writes those events to the panel as well as to the log.
 */
using Pelagon.CrossPromo;
using Pelagon.TesterGUI;

namespace Pelagon.Advertisements.CrossPromoProvider;

public sealed class CrossPromoTesterGUIFoldout : ITesterGUIFoldout
{
    const string Tag = "[CrossPromoTesterGUI]";
    const int AboveOverlay = 2150;

    static readonly AdUnit[] Units = [AdUnit.Rewarded, AdUnit.Interstitial, AdUnit.Banner, AdUnit.MoreGames];

    // Templates that an app can use on its own screens. Y is where this panel shows them, relative to the middle of the screen.
    static readonly (string Template, float Y)[] Parts = [("Icons", -280), ("Square", -660)];

    IElementFactory _factory = null!;
    Banner? _banner;

    public string Name => "Cross-Promotion";

    static CrossPromoService? Service => Core.GetService<CrossPromoService>();

    public void FillContent(IElementFactory factory)
    {
        _factory = factory;
        factory.AddLabel("Show ads");
        foreach (var unit in Units)
        {
            factory.AddButton($"Show {unit}", () => Show(unit));
            // The banner also gets a button that requests it by type instead of by unit, and one
            // that hides it.
            if (unit != AdUnit.Banner)
                continue;
            factory.AddButton("Show Banner", ShowBanner);
            factory.AddButton("HideBanner", HideBanner);
        }
        foreach (var (template, y) in Parts)
            factory.AddButton($"Show or hide {template}", () => Toggle(template, y));
        factory.AddLabel("Check availability");
        foreach (var unit in Units)
            factory.AddButton($"Is Available {unit}", () => CheckAvailability(unit));
    }

    /// <summary>
    /// Without the service the answer is null, which prints as nothing after the question mark.
    /// </summary>
    static void CheckAvailability(AdUnit unit) => EngineLog.Info($"[CrossPromo] {unit} available? {Service?.IsAdAvailable(unit)}");

    void Show(AdUnit unit)
    {
        if (Service?.GetAd(unit) is { } ad)
            ShowAndReport(ad, unit);
        else
            EngineLog.Info("no ad");
    }

    void Toggle(string template, float y)
    {
        // Looks for the shown object in the scene, because the object stays there when a restart of the SDK creates this panel anew.
        var name = $"shown {template}";
        // A second click finds the object by its name, for example "shown Icons", and removes it
        // instead of adding another.
        if (Array.Find(Scene.Roots, root => root.Name == name) is { } shown)
        {
            shown.Destroy();
            return;
        }
        var canvas = new SceneObject(name).Add<Canvas>();
        (canvas.SortingLayer, canvas.Order) = (SortingLayer.Tutorial, AboveOverlay);
        var part = Resources.Load<SceneObject>($"sdk/adverts/{template}")!.Instantiate(canvas.Transform);
        part.Rect.AnchoredPosition = new(0, y);
    }

    void ShowBanner()
    {
        if (Service?.GetAd<Banner>() is { } banner)
            ShowAndReport(banner, AdUnit.Banner);
        else
            LogInfo("No banner");
    }

    void ShowAndReport(IAd ad, AdUnit unit)
    {
        // An ad of another kind leaves the remembered banner in place, so the banner can still be
        // hidden after an interstitial was shown.
        _banner = ad as Banner ?? _banner;
        // Subscribes before Show, so that an event raised during that call is reported too.
        ad.Shown += () => LogInfo($"{Tag} {unit} Shown");
        ad.ShowFailed += () => LogInfo($"{Tag} {unit} ShowFailed");
        ad.Hidden += () => LogInfo($"{Tag} {unit} Hidden");
        ad.Clicked += () => LogInfo($"{Tag} {unit} Clicked");
        ad.Show();
    }

    void HideBanner()
    {
        if (_banner is null)
            EngineLog.Info("No Banner");
        _banner?.Hide();
    }

    void LogInfo(string line)
    {
        _factory.AddLabel(line);
        Log.Info(line);
    }
}
