using Pelagon.Diagnostics;

namespace Pelagon.CrossPromo;

public interface IAdUnitController
{
    /// <summary>Whether the server has sent adverts for this ad unit.</summary>
    bool IsAvailable { get; }

    void Initialize();
    void Deinitialize();
    void SetWaterfallsData(List<WaterfallEntry> entries);
    bool IsAdAvailableForPlacement(string placement);
    IAd? GetAdForPlacement(string placement);
    void AdvanceQueue(string placement);
}

public interface IFullscreenAdController
{
    bool IsCurrentlyDisplayingFullscreenAd { get; }
}

/// <summary>Manages the adverts of one ad unit, with a queue for each placement.</summary>
/// <param name="needsPage">Whether the unit's adverts need a web page.</param>
/// <param name="needsMedia">Whether the unit's adverts need a video or picture.</param>
public abstract class AdUnitControllerBase(CrossPromoService service, AdUnit supportedAdUnit, bool needsPage, bool needsMedia)
    : IAdUnitController
{
    readonly Dictionary<string, AdQueue> _queues = [];

    public CrossPromoService Service => service;
    public AdUnit SupportedAdUnit => supportedAdUnit;
    public bool IsAvailable { get; private set; }
    public string? DefaultPlacement => service.GetAdUnitConfiguration(supportedAdUnit)?.defaultPlacementIdentifier;

    /// <summary>The ad unit's name in log messages.</summary>
    protected string UnitName => supportedAdUnit switch
    {
        AdUnit.EmbeddedSquare => "embedded square",
        AdUnit.InteractiveIcon => "interactive icon",
        _ => supportedAdUnit.ToString().ToLowerInvariant(),
    };

    public virtual void Initialize() { }

    public virtual void Deinitialize() { }

    public virtual void SetWaterfallsData(List<WaterfallEntry> entries)
    {
        foreach (var entry in entries)
        {
            if (AdData.FromWaterfallEntry(entry) is not { } ad)
                continue;
            _queues.TryAdd(entry.targetPlacement, new AdQueue(entry.targetPlacement, service.AssetsDownloadManager, service.AdFilter));
            _queues[entry.targetPlacement].Add(ad);
        }
        foreach (var queue in _queues.Values)
            queue.StartDownloadingAssets(service.GetAdUnitConfiguration(supportedAdUnit)?.adsDownloadedInAdvance ?? 0);
        IsAvailable = true;
    }

    public bool IsAdAvailableForPlacement(string placement) => QueueFor(placement)?.IsNextAdAvailable(needsPage, needsMedia) ?? false;

    public virtual IAd? GetAdForPlacement(string placement)
    {
        if (NextReady(placement) is not { } ad)
            return null;
        LogCreated(ad);
        return CreateAd(DisplayedAdInfo.FromAdData(ad, placement));
    }

    public void AdvanceQueue(string placement)
    {
        if (string.IsNullOrEmpty(placement))
            Exceptions.Throw(new ArgumentNullException(nameof(placement)));
        else
            _queues.GetValueOrDefault(placement)?.Advance();
    }

    /// <summary>
    /// Excludes an advert that couldn't be shown, and deletes its files from the cache. Otherwise, it would be tried again and again.
    /// </summary>
    internal void Retire(AdData ad)
    {
        ad.IsBroken = true;
        foreach (var asset in ad.CurrentContent.Assets.Where(asset => needsPage || asset != ad.CurrentContent.HtmlAsset))
            Core.Assets?.DeleteTemporaryResource(asset.RemoteUri ?? "");
        foreach (var queue in _queues.Values)
            queue.Skip(ad);
    }

    protected abstract IAd CreateAd(DisplayedAdInfo info);

    protected void LogCreated(AdData ad) =>
        Log.Info($"[CP] Created {UnitName} ad with content at index {ad.ContentIndex + 1} out of {ad.contents.Count}.");

    protected AdQueue? QueueFor(string placement) =>
        _queues.GetValueOrDefault(placement) ?? _queues.GetValueOrDefault(DefaultPlacement ?? "");

    protected AdData? NextReady(string placement) => QueueFor(placement)?.GetNextReadyQueueElement(needsPage, needsMedia);
}
