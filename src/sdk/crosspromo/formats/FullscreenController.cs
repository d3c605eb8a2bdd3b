/*
 * Keeps the adverts that were opened in a web view and turns the view's text events into calls on
 * them. Present stores an advert under its identifier, opens the page and installs HandleAdEvent
 * as the listener. HandleAdEvent finds the advert by that identifier, and Dispatch chooses the
 * call. Initialize must run first, because events that arrive while _isLive is false are only
 * logged. The two sealed controllers supply the ad unit, the view and the advert type.
 */
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

/// <summary>The game to which an event of a web page refers, for example the game that was clicked.</summary>
public sealed class WebEventData
{
    public List<string>? links;
    public string? platformId;
}

public sealed class WebAppImpressEvent
{
    public List<WebEventData?>? data;
}

/// <summary>Shows adverts in a web view, and passes the web view's events on to them.</summary>
public abstract class FullscreenController(CrossPromoService service, AdUnit unit, LocalPageView view)
    : AdUnitControllerBase(service, unit, needsPage: true, needsMedia: false), IFullscreenAdController
{
    readonly Dictionary<string, FullscreenAd> _activeAds = [];
    bool _isLive;

    public bool IsCurrentlyDisplayingFullscreenAd { get; private set; }

    public override void Initialize() => _isLive = true;

    public override void Deinitialize() => _isLive = IsCurrentlyDisplayingFullscreenAd = false;

    public void HandleAdEvent(string adId, string eventId, string? data)
    {
        if (!_isLive)
            Log.Error($"[CP] {SupportedAdUnit} event received, but the controller is not set!");
        else if (_activeAds.TryGetValue(adId, out var ad))
            Dispatch(ad, eventId, data);
        else
            Log.Warning($"Received {Describe(eventId)} event for {UnitName} which is no longer available.");
    }

    internal void Present(FullscreenAd ad, string? hostPath, string contentMap)
    {
        Log.Info($"[CP] Show {UnitName} with id {ad.Identifier}. Host asset {hostPath}. Contents:{contentMap}.");
        // Stored before the view is told to show the page, so that HandleAdEvent can find the
        // advert by its id.
        _activeAds[ad.Identifier] = ad;
        view.Show(ad.Identifier, hostPath, contentMap);
        view.SetAdEventListener(HandleAdEvent);
    }

    static string Describe(string eventId) =>
        eventId switch { "shown" => "an 'executed'", "click" => "a 'clicked'", "impression" => "a 'impress'", _ => $"a '{eventId}'" };

    void Dispatch(FullscreenAd ad, string eventId, string? data)
    {
        // Null, a JSON text or anything else that is not a boolean counts as false.
        var saysTrue = bool.TryParse(data, out var value) && value;
        switch (eventId)
        {
            case "shown":
                SetOnScreen(ad, saysTrue);
                ad.OnAdExecuted(saysTrue);
                break;
            case "impression":
                // A missing list gives no reports. A null entry in the list still gives one, with
                // a null id and null links.
                foreach (var game in Json.DeserializeFromString<WebAppImpressEvent>(data)?.data ?? [])
                    ad.Impress(game?.platformId, game?.links);
                break;
            // A click without a game must be matched before the next case, which would try to read
            // the text "click" as JSON.
            case "click" when data is null or "" or "click":
                ad.Click();
                break;
            // Matches only if the data names a platformId. Other click data falls through to the
            // default case and is logged as unrecognized.
            case "click" when Json.DeserializeFromString<WebEventData>(data) is { platformId: { } appId } game:
                ad.Click(appId, game.links);
                break;
            case "hidden":
            case "OnAdHidden" when ad is Rewarded:
                SetOnScreen(ad, false);
                ad.HideWithResult(saysTrue);
                break;
            default:
                Log.Error($"[CP] Unrecognized ad event {eventId} for {UnitName} with id {ad.Identifier} and data: {data}.");
                break;
        }
    }

    /// <summary>
    /// Taking an advert off the screen also forgets it, so a later event with its id only gives the
    /// warning in HandleAdEvent. This happens after "hidden", and also after a "shown" event that
    /// reports failure.
    /// </summary>
    void SetOnScreen(FullscreenAd ad, bool isOnScreen)
    {
        IsCurrentlyDisplayingFullscreenAd = isOnScreen;
        if (!isOnScreen)
            _activeAds.Remove(ad.Identifier);
    }
}

public sealed class InterstitialController(CrossPromoService service)
    : FullscreenController(service, AdUnit.Interstitial, LocalPageView.Interstitial)
{
    protected override IAd CreateAd(DisplayedAdInfo info) => new Interstitial(this, info);
}

public sealed class RewardedController(CrossPromoService service) : FullscreenController(service, AdUnit.Rewarded, LocalPageView.Rewarded)
{
    /// <summary>
    /// The log separates two reasons for a null result: the placement has no queue, or it has one
    /// but no advert came out of it.
    /// </summary>
    public override IAd? GetAdForPlacement(string placement)
    {
        if (QueueFor(placement) is not { } queue)
        {
            Log.Info($"[CP] No waterfall queue for {placement}.");
            return null;
        }
        Log.Info($"[CP] Queue size for {placement} is {queue.Count}.");
        var ad = base.GetAdForPlacement(placement);
        if (ad is null)
            Log.Info($"[CP] GetNextReadyQueueElement returned null, placement = {placement}.");
        return ad;
    }

    protected override IAd CreateAd(DisplayedAdInfo info) => new Rewarded(this, info);
}
