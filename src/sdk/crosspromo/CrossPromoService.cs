/*
 * Connects the source of adverts, the controllers that queue them, and the targets that handle
 * clicks and impressions. Initialize creates and starts these parts, and PrepareQueues then starts
 * the source, which reaches the controllers through GetAdUnitController. Callers take adverts with
 * GetAd, and the adverts report back through ExecuteClickAsync and ExecuteImpression. The
 * configuration, the targets and the IsInitialized flag are shared by these paths, so Initialize
 * has to succeed before the queues can be prepared.
 */
using Pelagon.ApplicationMetadata;
using Pelagon.Assets;
using Pelagon.CrossPromo.InteractiveIcons;
using Pelagon.Privacy;
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

/// <summary>Provides adverts for the publisher's other games. An advert is available only after its files have been downloaded.</summary>
[RequiredServices]
[InitializeAfterServices(
    typeof(IAssetsService), typeof(IConsentService), typeof(IAdvertisingIdService), typeof(IApplicationMetadataService))]
public sealed class CrossPromoService : ICoreService
{
    public const string NoAdvertisingId = "00000000-0000-0000-0000-000000000000";

    /// <summary>
    /// The position of a type is the value of its AdUnit: Rewarded is at index 3, which is
    /// AdUnit.Rewarded.
    /// </summary>
    static readonly Type[] AdTypeByUnit =
        [typeof(EmbeddedSquare), typeof(Banner), typeof(Interstitial), typeof(Rewarded), typeof(MoreGames), typeof(InteractiveIcon)];

    readonly IAdUnitController[] _controllerByUnit;
    readonly MoreGamesController _moreGames;
    /// <summary>
    /// Sorted by descending priority, because Count stops at the first target that handles an
    /// impression.
    /// </summary>
    List<IImpressionTarget> _impressionTargets = [];
    CrossPromoConfigNode? _configNode;
    IClickTarget? _clickTarget;
    bool _areQueuesPrepared;

    /// <summary>
    /// The order must follow AdUnit, since GetAdUnitController uses the enum value as the index.
    /// The controllers get a reference to a service that isn't initialized yet, and start only in
    /// Initialize.
    /// </summary>
    public CrossPromoService() => _controllerByUnit =
    [
        new EmbeddedSquareController(this), new BannerController(this), new InterstitialController(this), new RewardedController(this),
        _moreGames = new MoreGamesController(this), new InteractiveIconsController(this),
    ];

    public bool IsInitialized { get; private set; }
    public IWaterfallsSource? WaterfallsSource { get; set; }
    /// <summary>
    /// Holds the last usable identifier, so GetAdvertisingId can still return it when a later
    /// lookup fails.
    /// </summary>
    public string CachedAdvertisingId { get; set; } = NoAdvertisingId;
    public IAdFilter AdFilter { get; } = new LocalAdFilter();
    public AssetsDownloadManager AssetsDownloadManager { get; } = new();

    /// <summary>
    /// Only the exact types in the table match. A base type such as FullscreenAd gives index -1 and
    /// therefore the exception.
    /// </summary>
    public static AdUnit ConvertTypeToAdUnit(Type type) =>
        Array.IndexOf(AdTypeByUnit, type) is >= 0 and var unit ? (AdUnit)unit : throw new ArgumentException($"Unsupported ad type: {type}");

    public void Initialize()
    {
        _configNode = Core.Config.GetConfigNode<CrossPromoConfigNode>(CrossPromoConfigNode.ConfigNodeKey);
        AssetsDownloadManager.MaximumActiveDownloads = _configNode.maximumConcurrentDownloads;
        // The cast gives null both for a missing instance and for one of the wrong type, and the
        // message below tells an empty setting from the rest. Returning here leaves IsInitialized
        // false, so PrepareQueues does nothing.
        if ((WaterfallsSource = ReflectionUtility.CreateInstance(_configNode.waterfallsSource) as IWaterfallsSource) is null)
        {
            var isUnset = string.IsNullOrEmpty(_configNode.waterfallsSource);
            Log.Error("Could not initialize Cross-Promotion service. The waterfall source " + (isUnset
                ? "is not set!"
                : "instance type is not assignable to IWaterfallsSource!"));
            return;
        }
        _impressionTargets = [.. Implementations<IImpressionTarget>().OrderByDescending(target => target.Priority)];
        _impressionTargets.ForEach(target => target.Initialize());
        (_clickTarget = Implementations<IClickTarget>().First()).Initialize();
        // The controller gets its click target before its own Initialize runs. The target is never
        // null here, because First throws if there is no implementation.
        _moreGames.SetClickTarget(_clickTarget);
        Array.ForEach(_controllerByUnit, controller => controller.Initialize());
        // Must be set before PrepareQueues is called below, which returns at once while this is
        // false.
        IsInitialized = true;
        Log.Info(_configNode.prepareQueuesOnInit ? "[CP] Initialized." : "[CP] Initialized without queues.");
        if (_configNode.prepareQueuesOnInit)
            PrepareQueues();
    }

    public void Deinitialize()
    {
        // Comes before the check, so a source assigned through the public property is also shut
        // down when Initialize failed or never ran.
        WaterfallsSource?.Deinitialize();
        if (!IsInitialized)
            return;
        _impressionTargets.ForEach(target => target.Deinitialize());
        _clickTarget?.Deinitialize();
        Array.ForEach(_controllerByUnit, controller => controller.Deinitialize());
        AssetsDownloadManager.StopAllDownloads();
        (IsInitialized, _configNode, _impressionTargets) = (false, null, []);
    }

    /// <summary>Starts fetching adverts. Once this has begun, further calls have no effect.</summary>
    public void PrepareQueues()
    {
        // A source that has already processed an answer from the server isn't started a second
        // time.
        if (!IsInitialized || _areQueuesPrepared || WaterfallsSource is not { IsInitialized: false } source)
            return;
        Log.Info("[CP] Queues preparation has been requested...");
        // Set before the source starts, so a call that arrives while it is starting has no effect.
        _areQueuesPrepared = true;
        source.Initialize(GetAdUnitController);
        _configNode?.additionalQueues?.ForEach(source.PrepareQueueByName);
        if (source is IMoreGamesWaterfallSource withMoreGames)
            withMoreGames.AttachMoreGamesController(_moreGames);
        else
            Log.Info("[CP] current waterfallSource does not support MoreGames.");
    }

    /// <summary>
    /// A value outside the array, negative ones included, gives null from ElementAtOrDefault and so
    /// an exception that names the argument.
    /// </summary>
    public IAdUnitController GetAdUnitController(AdUnit adUnit) =>
        _controllerByUnit.ElementAtOrDefault((int)adUnit) ?? throw new ArgumentOutOfRangeException(nameof(adUnit));

    /// <summary>
    /// Null until Initialize has read the configuration. Callers must therefore have a fallback.
    /// </summary>
    public AdUnitConfiguration? GetAdUnitConfiguration(AdUnit adUnit) => _configNode?.Of(adUnit);

    /// <param name="placement">If omitted, the default placement of the ad unit is used.</param>
    public bool IsAdAvailable(AdUnit adUnit, string? placement = null) =>
        OrDefault(placement, adUnit) is { Length: > 0 } place && GetAdUnitController(adUnit).IsAdAvailableForPlacement(place);

    public bool IsAdAvailable<T>(string? placement = null) where T : IAd => IsAdAvailable(ConvertTypeToAdUnit(typeof(T)), placement);

    /// <summary>
    /// Returns null without asking a controller if the placement is omitted and there is no
    /// configuration to supply the default.
    /// </summary>
    public IAd? GetAd(AdUnit adUnit, string? placement = null) =>
        OrDefault(placement, adUnit) is { } place ? GetAdUnitController(adUnit).GetAdForPlacement(place) : null;

    public T? GetAd<T>(string? placement = null) where T : class, IAd => GetAd(ConvertTypeToAdUnit(typeof(T)), placement) as T;

    /// <summary>
    /// Returns an array with <paramref name="count"/> elements. If fewer adverts are available, the remaining elements are null.
    /// </summary>
    public T?[] GetAdsInBulk<T>(int count) where T : class, IAd => [.. Enumerable.Range(0, count).Select(_ => GetAd<T>())];

    /// <summary>
    /// Controllers that don't implement IFullscreenAdController are passed over. Banner.Show relies
    /// on this to refuse a banner over a fullscreen advert.
    /// </summary>
    public bool IsFullscreenAdCurrentlyDisplayed() =>
        Array.Exists(_controllerByUnit, controller => controller is IFullscreenAdController { IsCurrentlyDisplayingFullscreenAd: true });

    public bool CanShowAd(AdFilterArgs args) => AdFilter.IsTargetAppNotInstalled(args);

    public async Task<string> GetAdvertisingId()
    {
        // The cached identifier is replaced only if the platform supports the lookup, reports no
        // error and returns a non-empty value. In the other cases the caller gets the earlier one.
        if (Core.GetService<IAdvertisingIdService>() is not { } service)
            Log.Info("[CP] Advertisement service was not available.");
        else if (await service.GetAdvertisingIdInfoAsync() is { IsSupported: true, ErrorMessage: null or "", Id.Length: > 0 } info)
            CachedAdvertisingId = info.Id;
        return CachedAdvertisingId;
    }

    /// <summary>Returns true if the click opened anything, for example the store. Never throws.</summary>
    public Task<bool> ExecuteClickAsync(AdUnit adUnit, DisplayedAdInfo info) => Click(target => target.ExecuteClick(adUnit, info));

    /// <summary>Handles a click on a single game in an advert that promotes several games.</summary>
    public Task<bool> ExecuteClickAsync(AdUnit adUnit, DisplayedAdInfo adInfo, string appId, List<string>? eventEndpoints) =>
        Click(target => target.ExecuteClick(adUnit, adInfo, appId, adInfo.Process(eventEndpoints)));

    public void ExecuteImpression(AdUnit adUnit, DisplayedAdInfo info, bool doAdvanceQueue)
    {
        // The queue advances before the impression is handed on and outside the consent gate, so
        // it moves even if the impression is never counted.
        if (doAdvanceQueue)
            Guarded.Run(info.placementIdentifier, GetAdUnitController(adUnit).AdvanceQueue);
        Impress("[cp]", target => target.ExecuteImpression(adUnit, info));
    }

    /// <summary>
    /// For one game within an advert, with endpoints of its own. Unlike the other overload, it
    /// never advances the queue.
    /// </summary>
    public void ExecuteImpression(DisplayedAdInfo adInfo, List<string>? impressionEndpoints) =>
        Impress("[CP]", target => target.ExecuteImpression(adInfo, adInfo.Process(impressionEndpoints)));

    static IEnumerable<T> Implementations<T>() => Types.Derived<T>().Select(type => (T)ReflectionUtility.CreateInstance(type)!);

    /// <summary>
    /// Only null selects the default placement. An empty string is kept as it is.
    /// </summary>
    string? OrDefault(string? placement, AdUnit adUnit) => placement ?? GetAdUnitConfiguration(adUnit)?.defaultPlacementIdentifier;

    async Task<bool> Click(Func<IClickTarget, Task<bool>> execute)
    {
        try
        {
            // The await has to be inside the try block: if the task were returned directly, its
            // exceptions would reach the caller. Without a click target the result is false.
            return _clickTarget != null && await execute(_clickTarget);
        }
        catch (Exception failure)
        {
            Log.Warning($"[CP] Click aborted with error: {failure}");
            return false;
        }
    }

    // An impression records what the player has watched, so the player's consent is needed.
    void Impress(string logPrefix, Func<IImpressionTarget, Task<bool>> execute) =>
        ConsentGate.Pass(() => Count(logPrefix, execute).Forget());

    /// <summary>
    /// Asks the targets one after another until one returns true. With priorities 10, 5 and 1, an
    /// impression handled by the second never reaches the third. An exception ends the loop too, so
    /// the remaining targets aren't tried.
    /// </summary>
    async Task Count(string logPrefix, Func<IImpressionTarget, Task<bool>> execute)
    {
        try
        {
            foreach (var target in _impressionTargets)
            {
                if (await execute(target))
                    return;
            }
        }
        catch (Exception failure)
        {
            Log.Warning($"{logPrefix} Error when processing impression: {failure}.");
        }
    }
}
