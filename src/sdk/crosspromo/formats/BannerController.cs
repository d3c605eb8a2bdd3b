/*
 * Shows banners through a single view and routes the events of that view back to the right banner.
 * Present records the banner under its identifier and asks the view to show it, and HandleAdEvent
 * later looks the identifier up. Initialize must attach the listener first, or no event arrives.
 */
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

public sealed class BannerController(CrossPromoService service)
    : AdUnitControllerBase(service, AdUnit.Banner, needsPage: true, needsMedia: true)
{
    /// <summary>
    /// A banner stays here from Present until the view reports "unloaded", even if it has been
    /// hidden or overridden by then.
    /// </summary>
    readonly Dictionary<string, Banner> _banners = [];

    internal LocalBannerView View { get; } = new();

    public override void Initialize() => View.SetAdEventListener(HandleAdEvent);

    public override void Deinitialize()
    {
        // Detached before the loop, so unloading doesn't call HandleAdEvent, which would remove
        // entries while the keys are being read.
        View.SetAdEventListener(null);
        foreach (var id in _banners.Keys)
            View.Unload(id);
    }

    /// <summary>Leaves out all videos, because a banner can't play them.</summary>
    public override void SetWaterfallsData(List<WaterfallEntry> entries) => base.SetWaterfallsData(entries.ConvertAll(entry => entry with
    {
        contents = entry.Creatives.FindAll(content => Path.GetExtension(content.VideoAsset?.RemoteUri) != ".mp4"),
        contentAssetsUrl = null,
    }));

    public void HandleAdEvent(string adId, string eventId, string? data)
    {
        Log.Info($"[CP] Native callback from banner ad. adId: {adId}, eventId: {eventId}, data: {data}.");
        if (!_banners.TryGetValue(adId, out var banner))
        {
            ReportUnknown(adId, eventId);
            return;
        }
        switch (eventId)
        {
            case "shown":
                // Counts as a success only if the data reads "true" in any letter case. Null or
                // other text is a failure, and the banner then destroys itself.
                banner.OnAdExecuted(bool.TryParse(data, out var success) && success);
                break;
            case "click":
                banner.Click();
                break;
            // Only logged, because Banner.Hide raises the Hidden event itself.
            case "hidden":
                Log.Info($"[CP] Banner with id {adId} hidden.");
                break;
            case "override":
                Log.Warning("[CP] You've shown another banner w/o properly destroying previous banner.");
                // Ends the banner without asking the view to unload it, which Banner.Destroy would
                // also do.
                banner.DestroyInternal();
                break;
            case "unloaded":
                Log.Info($"[CP] Remove banner from banners. Id: {adId}.");
                _banners.Remove(adId);
                break;
            default:
                Log.Error($"[CP] Unrecognized ad event {eventId} for banner with id {adId} and data: {data}.");
                break;
        }
    }

    internal void Present(Banner banner, string? hostPath, string contentMap)
    {
        Log.Info($"[CP] Show banner with id {banner.Identifier}. Host asset {hostPath}. Contents:{contentMap}.");
        Log.Info($"[CP] Add banner id to banners. Id: {banner.Identifier}.");
        // Recorded before the view is called, so an event raised during Show already finds the
        // banner.
        _banners[banner.Identifier] = banner;
        View.Show(banner.Identifier, hostPath, contentMap);
    }

    protected override IAd CreateAd(DisplayedAdInfo info) => new Banner(this, info);

    /// <summary>
    /// Reached when the banner was never presented or has already been unloaded. A click or a shown
    /// event is logged as an error, the others as warnings.
    /// </summary>
    static void ReportUnknown(string adId, string eventId)
    {
        var name = eventId switch { "override" => "overriden", "unloaded" => "unload", _ => eventId };
        var line = $"[CP] Couldn't match banner on {name} event! Id: {adId}.";
        if (eventId is "click" or "shown")
            Log.Error(line);
        else
            Log.Warning(line);
    }
}
