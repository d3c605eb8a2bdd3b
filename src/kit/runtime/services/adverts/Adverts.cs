/*
 * Chooses an adapter for each advert request and pays out the reward. Adapters enter through
 * Register, and the first one starts the Upkeep coroutine, which regularly preloads rewarded
 * adverts and refreshes the UI. ShowAds picks an adapter, puts the reward in a static field and
 * runs ShowingAds, which waits for page animations, checks the adapter again and passes it
 * GiveReward. The two switches in AdvertsSettings decide through IsAllowed which types may be
 * preloaded or reported as ready.
 */
using System.Collections;
using Zentro.Analytics;

namespace Zentro.Advertising;

[Flags]
public enum AdType { Interstitial = 1, Rewarded = 2 }

/// <summary>
/// Shows adverts. Of all adapters (<see cref="AdIntegration"/>) that are ready, it takes one with the highest weight. It also keeps a
/// rewarded advert loaded.
/// </summary>
public static class Adverts
{
    public enum Callback { None, Start, Complete }

    const string DebugGroup = "Ads";

    /// <summary>
    /// Holds the value of Time.Real when an advert of each type was last passed to its adapter. A
    /// type that hasn't been shown yet has no entry.
    /// </summary>
    public static readonly Dictionary<AdType, float> lastAdShow = [];

    static readonly List<AdIntegration> integrations = [];
    /// <summary>
    /// The adapter that was last asked to load each type. Preload uses it to avoid asking again
    /// while that load is running.
    /// </summary>
    static readonly Dictionary<AdType, IAdIntegrationPreloadable> preloading = [];
    /// <summary>
    /// One slot for all requests. ShowAds fills it, and GiveReward empties it.
    /// </summary>
    static Action? reward;

    /// <summary>
    /// Without saved settings, each read creates a new module with both switches on, so a change
    /// made to that module isn't kept.
    /// </summary>
    public static AdvertsSettings Settings => GameSettings.Instance?.GetModule<AdvertsSettings>() ?? new();

    /// <summary>
    /// The mask limits an adapter to some types. With mask 2 it serves Rewarded (2) but not
    /// Interstitial (1), and the default mask, with all bits set, lets both pass.
    /// </summary>
    public static IEnumerable<AdIntegration> Integrations(AdType type) =>
        integrations.Where(adapter => adapter.active && adapter.typeMask.HasFlag(type));

    public static IEnumerable<AdIntegration> ReadyIntegrations(AdType type) => Integrations(type).Where(adapter => adapter.IsReady(type));

    public static int CountOfReadyAds(AdType type) => ReadyIntegrations(type).Count();

    public static bool IsReady(AdType adType) => IsAllowed(adType) && CountOfReadyAds(adType) > 0;

    /// <summary>
    /// Shows a rewarded advert if there is a reward, and otherwise an interstitial. If the player's settings forbid adverts, an
    /// interstitial is shown only if <paramref name="force"/> is true.
    /// </summary>
    public static void ShowAds(Action? reward = null, Action<Callback>? callback = null, bool force = false)
    {
        var type = reward is null ? AdType.Interstitial : AdType.Rewarded;
        // Adapters with the same top weight share the adverts at random: of the weights 5, 5 and
        // 3, one of the two with 5 is drawn.
        var chosen = ReadyIntegrations(type).GetAllMax(adapter => adapter.weight).GetRandom();
        if (chosen is null || (reward is null && !force && !IsAllowed(type)))
        {
            // The caller gets an answer even when nothing is shown, so code that waits for the
            // advert can go on.
            callback?.Invoke(Callback.None);
            return;
        }

        // Stored after the checks, so a refused request doesn't replace a reward that is still
        // due.
        Adverts.reward = reward;
        ShowAds(chosen, type, callback);
    }

    /// <summary>
    /// Takes the adapter as given. Settings and weights aren't checked here, and the reward field
    /// is left as it is.
    /// </summary>
    public static void ShowAds(AdIntegration integration, AdType type, Action<Callback>? callback)
    {
        DebugPanel.Log("Ad Request", DebugGroup, $"{integration.GetName()}: {type}");
        ShowingAds(integration, type, callback ?? (_ => { })).Run();
    }

    /// <summary>
    /// Empties the field before it runs the reward. So a second call by the adapter pays nothing,
    /// and a reward that itself requests another advert doesn't have the new reward wiped.
    /// </summary>
    public static void GiveReward()
    {
        (var due, reward) = (reward, null);
        due?.Invoke();
    }

    public static void Preload(AdType type)
    {
        // A ready adapter that is marked as useless doesn't count here, so the search for a real
        // advert goes on.
        if (ReadyIntegrations(type).Any(adapter => !adapter.IsUseless()))
            return;
        // If the adapter asked earlier is now ready, its entry is removed and this call ends. If
        // it is still loading, the call ends too. If it is neither, the load came to nothing, and
        // the code below may ask any suitable adapter again.
        if (preloading.TryGetValue(type, out var asked) && (asked.IsReady(type) ? preloading.Remove(type) : asked.IsLoading(type)))
            return;
        if (!IsAllowed(type))
            return;

        // OfType keeps the order, so the heaviest adapter that can start a load now is asked, and
        // just one load is started per call.
        var loaders = Integrations(type).OrderByDescending(adapter => adapter.weight).OfType<IAdIntegrationPreloadable>();
        if (loaders.FirstOrDefault(adapter => adapter.IsReadyToPreload(type)) is not { } loader)
            return;

        loader.Preload(type);
        preloading[type] = loader;
    }

    // Upkeep starts with the first adapter. Without adapters, it would run in every frame for nothing.
    internal static void Register(AdIntegration integration)
    {
        integrations.Add(integration);
        // Adapters are never removed from the list, so the count is 1 just once and a second
        // Upkeep can't start.
        if (integrations.Count == 1)
            Upkeep().Run(options: CoroutineOptions.Run);
    }

    /// <summary>
    /// The rewarded switch matters only while adsEnabled is off: off and on still allows rewarded
    /// adverts, off and off allows none. With adsEnabled on, both types are allowed whatever the
    /// other switch says.
    /// </summary>
    static bool IsAllowed(AdType type) => type switch
    {
        AdType.Interstitial => Settings.adsEnabled,
        AdType.Rewarded => Settings.adsEnabled || Settings.rewardedAdsEnabled,
        _ => false,
    };

    [OnLaunch]
    static void Initialize()
    {
        if (!OnceAccess.GetAccess("Adverts"))
            return;

        // The null reward selects an interstitial, and force shows it even if the settings forbid
        // adverts.
        DebugPanel.Log("Show Regular", DebugGroup, () => ShowAds(null, ShowAnswer, force: true));
        DebugPanel.Log("Show Rewarded", DebugGroup, () => ShowAds(() => Log.Info("REWARD!"), ShowAnswer, force: true));

        static void ShowAnswer(Callback answer) => DebugPanel.Log("Ad Answer", DebugGroup, answer);
    }

    static IEnumerator ShowingAds(AdIntegration integration, AdType type, Action<Callback> callback)
    {
        while (Page.IsAnimating)
            yield return null;

        // The wait above can take many frames, and the advert that was ready when the adapter was
        // chosen may be gone by now.
        if (!integration.IsReady(type))
        {
            callback(Callback.None);
            yield break;
        }

        Analytic.Event("Ad_Show", Segment.New("adType", type), Segment.New("adService", integration.GetName()));
        // The loaded advert is about to be used, so the next Preload must not take this entry for
        // a load that is still under way.
        preloading.Remove(type);
        lastAdShow[type] = Time.Real;
        // Sent before Show, so the caller hears Start before any answer that the adapter gives
        // through the same callback.
        callback(Callback.Start);
        integration.Show(type, GiveReward, callback);
    }

    static IEnumerator Upkeep()
    {
        // The gates give KeepLoaded a turn every ten seconds and UpdateViews one every second,
        // although the loop runs in each frame. wasReady starts as false, so the first rewarded
        // advert to become ready refreshes the UI.
        var (loadingGate, viewGate, wasReady) = (new DelayedAccess(10), new DelayedAccess(1), false);
        while (true)
        {
            if (loadingGate.GetAccess())
                Guarded.Each(KeepLoaded);
            if (viewGate.GetAccess())
                Guarded.Each(UpdateViews);
            yield return null;
        }

        void UpdateViews()
        {
            if (Device.IsDebugBuild && DebugPanel.IsActive)
                LogStates();
            // The UI is refreshed when readiness changes, not on each check. The two values differ
            // past this point, so flipping wasReady below gives it the current state.
            if (IsReady(AdType.Rewarded) == wasReady)
                return;

            wasReady = !wasReady;
            UIRefresh.Invoke();
        }
    }

    static void KeepLoaded()
    {
        // Inactive adapters get this call too, because the list isn't filtered here. An adapter
        // must not register another one from OnUpdate, since ForEach throws if the list changes.
        integrations.ForEach(adapter => adapter.OnUpdate());
        Preload(AdType.Rewarded);
    }

    static void LogStates()
    {
        foreach (var type in Enum.GetValues<AdType>())
        {
            foreach (var adapter in Integrations(type))
            {
                // An adapter whose state is null or empty gets no line in the panel.
                if (adapter.LogState(type) is { Length: > 0 } state)
                    DebugPanel.Log($"{adapter.GetName()} {type}", DebugGroup, state);
            }
        }
    }
}

public sealed class AdvertsSettings : SettingsModule
{
    public bool adsEnabled { get; private set; } = true;
    public bool rewardedAdsEnabled { get; private set; } = true;

    public void SetADsEnabled(bool value)
    {
        // Compared before the assignment below, so setting the current value again doesn't mark
        // the settings as dirty.
        if (adsEnabled != value)
            SetDirty();
        adsEnabled = value;
    }

    public void SetRewardedAdsEnable(bool value)
    {
        if (rewardedAdsEnabled != value)
            SetDirty();
        rewardedAdsEnabled = value;
    }

    public override void Serialize(Writer writer)
    {
        writer.Write("ad", adsEnabled);
        writer.Write("rewardedAds", rewardedAdsEnabled);
    }

    public override void Deserialize(Reader reader)
    {
        // The current value is the fallback, so saved data without this key leaves the switch as
        // it was.
        adsEnabled = reader.ReadOr("ad", adsEnabled);
        rewardedAdsEnabled = reader.ReadOr("rewardedAds", rewardedAdsEnabled);
    }
}

/// <summary>
/// Requests an interstitial each time its page is shown. It passes no force, so the request does
/// nothing while adsEnabled is off.
/// </summary>
public sealed class InterstitialAdsPageExtension : PageExtension
{
    public override void OnShow() => Adverts.ShowAds();
}
