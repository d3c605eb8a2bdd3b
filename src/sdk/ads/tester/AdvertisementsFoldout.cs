/*
 * Builds a foldout for each advert result type that AdvertisementsService lists, with buttons that
 * call that type's controller directly. FillContent creates the generic tester by reflection and
 * uses it through the non-generic IVisualElement, because the type argument is known only at run
 * time. A tester fetches its controller once, when its foldout is filled, and its buttons keep
 * using that one. Each click writes the call to the tester's log, and the callback variants write
 * their results there too.
 */
using Pelagon.TesterGUI;

namespace Pelagon.Advertisements.TesterGUI;

/// <summary>Lets a tester prepare and show each kind of advert by hand.</summary>
public sealed class AdvertisementsFoldout : ITesterGUIFoldout
{
    public string Name => "Advertisements Tester";

    public void FillContent(IElementFactory factory)
    {
        factory.AddLabel("Available ad units:");
        foreach (var kind in AdvertisementsService.GetAdResultTypes())
        {
            // MakeGenericType throws for a kind that breaks the tester's constraints, so each
            // listed type must be a class that implements IAdResult.
            var tester = typeof(TesterGUIAdUnitTester<>).MakeGenericType(kind);
            ((IVisualElement)Activator.CreateInstance(tester, factory, AdUnitNameAttribute.Of(kind))!).GetVisualElement();
        }
    }
}

interface IVisualElement
{
    /// <summary>Returns the foldout for one kind of advert. The first call creates it and adds it to the testers' panel.</summary>
    Foldout GetVisualElement();
}

sealed class TesterGUIAdUnitTester<T>(IElementFactory panel, string nameString) : IVisualElement where T : class, IAdResult
{
    const string Placement = AdvertisementsService.DefaultPlacement;

    Foldout? _foldout;
    AdUnitControllerLogFoldout<T> _log = null!;

    static string RealtimeSinceStartup => $"(t={Time.UnscaledNow:F2}s)";

    public Foldout GetVisualElement()
    {
        // The field is set before Fill runs, so a foldout left empty for want of a controller is
        // returned as it is and isn't filled again.
        if (_foldout is null)
            Fill(_foldout = panel.AddSubFoldout(nameString));
        return _foldout;
    }

    void Fill(Foldout foldout)
    {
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
        // The buttons above read _log only when clicked, so it can be set after them, but it must
        // be set before Fill returns.
        _log = new AdUnitControllerLogFoldout<T>(controller, factory, foldout);
        new AdUnitControllerStatus<T>(controller).Fill(factory);

        // Joins two delegates that run in order, so the log shows the call before any callback
        // that the call triggers at once.
        void AddButton(string label, string call, Action act) => factory.AddButton(label, (() => _log.LogSent($"Called: {call}")) + act);
    }

    void OnPrepare(bool ready) => _log.LogIncoming($"PrepareResult Callback for {nameString} Ready : {ready} {RealtimeSinceStartup}");

    void OnShowResult(T result) => _log.LogIncoming(result is IRewardedAdResult rewarded
        ? $"ShowResult Callback: {nameString} WasRewarded:{rewarded.WasRewarded} Result: {result} {RealtimeSinceStartup}"
        : $"ShowResult Callback for {nameString} Result: {result} {RealtimeSinceStartup}");
}
