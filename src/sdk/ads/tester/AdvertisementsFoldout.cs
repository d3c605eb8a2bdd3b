using Pelagon.TesterGUI;

namespace Pelagon.Advertisements.TesterGUI;

/// <summary>Lets a tester drive each kind of advert by hand.</summary>
public sealed class AdvertisementsFoldout : ITesterGUIFoldout
{
    public string Name => "Advertisements Tester";

    public void FillContent(IElementFactory factory)
    {
        factory.AddLabel("Available ad units:");
        foreach (var kind in AdvertisementsService.GetAdResultTypes())
            ((ITesterGUIAdUnitTester)Activator.CreateInstance(typeof(TesterGUIAdUnitTester<>).MakeGenericType(kind))!).Fill(factory);
    }
}

interface ITesterGUIAdUnitTester
{
    void Fill(IElementFactory panel);
}

sealed class TesterGUIAdUnitTester<T> : ITesterGUIAdUnitTester where T : class, IAdResult
{
    const string Placement = AdvertisementsService.DefaultPlacement;

    readonly string _name = AdUnitNameAttribute.Of(typeof(T));
    AdUnitControllerLogFoldout<T> _log = null!;

    static string RealtimeSinceStartup => $"(t={Time.UnscaledNow:F2}s)";

    public void Fill(IElementFactory panel)
    {
        var foldout = panel.AddSubFoldout(_name);
        if (Core.GetService<IAdvertisementsService>()?.GetAdUnitController<T>() is not { } controller)
        {
            Log.Error($"[TesterGUIAdUnitTester:{typeof(T).Name}] Controller was not returned");
            return;
        }
        var factory = panel.GetFactory(foldout);
        factory.AddLabel("State API:");
        AddButton("Prepare()", $"Prepare(\"{Placement}\");", () => controller.Prepare(Placement));
        AddButton("Show()", $"Show(\"{Placement}\");", () => controller.Show(Placement));
        factory.AddLabel("Callback API:");
        AddButton("Prepare()", $".Prepare(OnPrepare,\"{Placement}\");", () => controller.Prepare(OnPrepare, Placement));
        AddButton("Show()", $"Show(OnShowResult,\"{Placement}\");", () => controller.Show(OnShowResult, Placement));
        if (controller is IBannerController banner)
        {
            factory.AddLabel("Hide:");
            AddButton("Hide()", "Hide();", banner.Hide);
            AddButton("Destroy()", "Destroy()", banner.Destroy);
        }
        _log = new AdUnitControllerLogFoldout<T>(controller, factory, foldout);
        new AdUnitControllerStatus<T>(controller).Fill(factory);

        void AddButton(string label, string call, Action act) => factory.AddButton(label, (() => _log.LogSent($"Called: {call}")) + act);
    }

    void OnPrepare(bool ready) => _log.LogIncoming($"PrepareResult Callback for {_name} Ready : {ready} {RealtimeSinceStartup}");

    void OnShowResult(T result) => _log.LogIncoming(result is IRewardedAdResult rewarded
        ? $"ShowResult Callback: {_name} WasRewarded:{rewarded.WasRewarded} Result: {result} {RealtimeSinceStartup}"
        : $"ShowResult Callback for {_name} Result: {result} {RealtimeSinceStartup}");
}
