/*
 * Downloads one HTML page that lists many games, opens it in a web view and handles what the page
 * reports. SetMoreGamesData stores the games and starts the download; OnPage then stores the local
 * path, which makes the advert available. ShowMoreGames opens the file, and the view's events come
 * back through HandleAdEvent, which updates the display state, the current MoreGames object and
 * the flags of the games. Initialize must run before SetMoreGamesData, because FetchPage does
 * nothing while _isLive is false.
 */
using Pelagon.Assets;
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

public interface IMoreGamesController
{
    /// <param name="adInfos">The games on the page. Each key is the id by which the page refers to the game.</param>
    void SetMoreGamesData(string? contentUrl, Dictionary<string, DisplayedAdInfo>? adInfos);
    void SetClickTarget(IClickTarget clickTarget);
}

public sealed class MoreGamesClickCallbackData
{
    public string? type;
    public string? platformId;
}

public sealed class MoreGamesImpressionCallbackData
{
    public string? type;
    public List<string>? platformIds;
}

/// <summary>
/// Downloads and shows the page with all the publisher's games. The impression of a game is
/// reported only once, even if the page is opened again.
/// </summary>
public sealed class MoreGamesController(CrossPromoService service) : IAdUnitController, IFullscreenAdController, IMoreGamesController
{
    public const string WhitelistKey = "$whitelist_0$";
    const string LogPreamble = "[MoreGamesController] ";

    Dictionary<string, DisplayedAdInfo> _adInfos = [];
    string _pageUrl = "";
    /// <summary>
    /// Null means that there is no page to show. OnPage sets it, and a failed show clears it until
    /// the next download succeeds.
    /// </summary>
    string? _hostHtmlLocalPath;
    IClickTarget? _clickTarget;
    MoreGames? _currentAd;
    /// <summary>
    /// Becomes true as soon as a show is requested, whereas IsCurrentlyDisplayingFullscreenAd waits
    /// until the page reports that it is on screen.
    /// </summary>
    bool _isDisplaying;
    bool _isLive;

    public bool IsAvailable => _hostHtmlLocalPath != null;
    public bool IsCurrentlyDisplayingFullscreenAd { get; private set; }

    public void Initialize() => _isLive = true;

    public void Deinitialize() => _isLive = IsCurrentlyDisplayingFullscreenAd = false;

    public void SetClickTarget(IClickTarget clickTarget) => _clickTarget = clickTarget;

    public void SetWaterfallsData(List<WaterfallEntry> entries) { }

    public void AdvanceQueue(string placement) { }

    public bool IsAdAvailableForPlacement(string placement) => IsAvailable;

    public void SetMoreGamesData(string? contentUrl, Dictionary<string, DisplayedAdInfo>? adInfos)
    {
        if (adInfos is null || string.IsNullOrEmpty(contentUrl))
        {
            Log.Error($"{LogPreamble} {(adInfos is null ? "Null click dictionary received." : "Empty content url!")}");
            return;
        }
        // The entries are kept, not copied, and carry the alreadyImpressed and alreadyClicked
        // flags. New entries therefore bring their own flags.
        _adInfos = adInfos;

        // The server on this computer supports only HTTP.
        var isLocal = Uri.TryCreate(contentUrl, UriKind.Absolute, out var address) && address.IsLoopback;
        _pageUrl = isLocal ? contentUrl : contentUrl.Replace("http://", "https://");
        FetchPage();
    }

    public IAd? GetAdForPlacement(string placement)
    {
        // Callers get the same object, with the same Uid and listeners, until it is destroyed. The
        // next call then creates a new one.
        if (IsAvailable)
            return _currentAd is { IsDestroyed: false } ? _currentAd : _currentAd = new MoreGames(this);
        Log.Info($"{LogPreamble} Field hostHtmlLocalPath is null, MoreGames is not available, this can happen if MoreGames queue failed "
            + "to download, or if MoreGames are disabled in the waterfall source (check if UseMoreGames is true).");
        return null;
    }

    public void HandleAdEvent(string adId, string eventId, string? data)
    {
        if (!_isLive)
            return;
        Log.Info($"{LogPreamble} More Games callback eventId:{eventId} data:{data}  adId:{adId}.");
        switch (eventId)
        {
            // TryParse ignores case, so "true" and "True" both count as success. Null or other
            // text fails to parse and reaches the next case, so the order of these two cases
            // matters.
            case "shown" when bool.TryParse(data, out var success):
                OnShown(success);
                break;
            case "shown":
                Log.Error($"{LogPreamble} Shown error parsing parameter {data}.");
                break;
            case "click":
                OnClick(data);
                break;
            case "impression":
                OnImpression(data);
                break;
            case "hidden":
                OnHidden();
                break;
            default:
                Log.Error($"{LogPreamble} Unrecognized ad event {eventId} for ad with id {adId} and data: {data}.");
                break;
        }
    }

    internal void ShowMoreGames(MoreGames ad)
    {
        if (_isDisplaying)
        {
            Log.Warning($"{LogPreamble} The More Games ad is already being displayed. "
                + $"Calling {nameof(ShowMoreGames)} method while it is displayed won't do anything.");
        }
        else if (!IsAvailable)
        {
            Log.Error($"{LogPreamble} Asset not downloaded, aborting");
        }
        // The messages above only explain a refusal; this return is what stops the call.
        if (_isDisplaying || !IsAvailable || !_isLive)
            return;
        // Set before the view answers, so that a second Show is refused while the first is
        // pending. OnShown sets it to the real result, and OnHidden clears it.
        _isDisplaying = true;
        // The page receives the ids of the installed games as one text. With games a, b and c, of
        // which a and c are installed, the value under WhitelistKey is "a, c".
        var installed = string.Join(", ", _adInfos.Keys.Where(IsInstalled));
        var contentMap = Json.SerializeToString(new Dictionary<string, string> { [WhitelistKey] = installed });
        Log.Info($"{LogPreamble} Opening MoreGames, about to Call native, path={_hostHtmlLocalPath}.");
        Log.Info($"{LogPreamble} Transfer content {contentMap}.");
        LocalPageView.MoreGames.Show(ad.Uid, _hostHtmlLocalPath, contentMap);
        LocalPageView.MoreGames.SetAdEventListener(HandleAdEvent);
    }

    /// <summary>
    /// A game counts as installed if the service's filter refuses an advert for it, so the answer
    /// is only as exact as CanShowAd.
    /// </summary>
    bool IsInstalled(string productId) => !service.CanShowAd(AdFilterArgs.Of(productId));

    void FetchPage()
    {
        if (_isLive)
            Core.Assets?.DownloadTemporaryResource(_pageUrl, 1, null, OnPage, OnNoPage);
    }

    void OnPage(IAssetFileDownloadRequest page)
    {
        _hostHtmlLocalPath = page.DestinationPath;
        Log.Info($"{LogPreamble} Successfully downloaded html {_hostHtmlLocalPath}.");
    }

    /// <summary>
    /// A failed download is logged and not retried here. The stored path stays as it was.
    /// </summary>
    void OnNoPage(IAssetFileDownloadRequest page)
    {
        if (_isLive)
            Log.Error($"{LogPreamble} Could not download asset {page.FileUrl} with error {page.Error} status code {page.StatusCode}.");
    }

    void OnShown(bool success)
    {
        Log.Info($"{LogPreamble} More Games shown with result of {success}.");
        _isDisplaying = IsCurrentlyDisplayingFullscreenAd = success;
        if (success)
        {
            _currentAd?.InvokeShown();
            return;
        }
        // The view could not show the file, so it is dropped and downloaded again. The path is
        // cleared first, which makes IsAvailable false until OnPage runs. The advert is not
        // destroyed, so the same object can be shown after the new download.
        _hostHtmlLocalPath = null;
        Core.Assets?.DeleteTemporaryResource(_pageUrl);
        FetchPage();
        _currentAd?.InvokeShowFailed();
    }

    void OnHidden()
    {
        Log.Info($"{LogPreamble} OnHidden isTemporaryHide={false}.");
        _isDisplaying = IsCurrentlyDisplayingFullscreenAd = false;
        // Destroyed before the listeners run, so that a listener of Hidden that requests an advert
        // gets a new object instead of this closed one. _isDisplaying is already false by then, so
        // the new one can also be shown at once.
        _currentAd?.Destroy();
        _currentAd?.InvokeHidden();
    }

    void OnClick(string? data)
    {
        Log.Info($"{LogPreamble} Registered click {data}.");
        if (Json.DeserializeFromString<MoreGamesClickCallbackData>(data)?.platformId is not { } productId)
        {
            Log.Error($"{LogPreamble} error deserializing callback data {data}.");
            return;
        }
        // Not awaited, so the advert's Clicked event does not wait for the click target to finish.
        HandleClick(productId).Forget();
        _currentAd?.Click();
    }

    void OnImpression(string? data)
    {
        Log.Info($"{LogPreamble} Registered impression {data}.");
        // Data without a platformIds list is an error, but an empty list is accepted and reports
        // nothing.
        if (Json.DeserializeFromString<MoreGamesImpressionCallbackData>(data)?.platformIds is not { } productIds)
        {
            Log.Error($"{LogPreamble} Encountered error deserializing callback data {data}.");
            return;
        }
        Log.Info($"{LogPreamble} Impression data count = {productIds.Count} first item {productIds.FirstOrDefault()}.");
        productIds.ForEach(HandleImpression);
    }

    async Task HandleClick(string productId)
    {
        if (!_adInfos.TryGetValue(productId, out var game) || _clickTarget is null)
        {
            Log.Error($"{LogPreamble} Could not find click target for {productId}.");
            return;
        }
        game.isInstalled = IsInstalled(productId);
        Log.Info($"{LogPreamble} Will await HandleClick {productId}.");
        // The click target gets a copy, so its changes to fields do not reach the stored entry.
        // isInstalled is refreshed before the copy is made, so the copy carries it. alreadyClicked
        // is set on the stored entry, and only if the click succeeded.
        if (await _clickTarget.ExecuteClick(AdUnit.MoreGames, game with { }))
            game.alreadyClicked = true;
    }

    void HandleImpression(string productId)
    {
        if (!_adInfos.TryGetValue(productId, out var game))
        {
            Log.Error($"{LogPreamble} Could not find analytics data for {productId}.");
        }
        else if (!game.alreadyImpressed)
        {
            // Set before reporting, so an id that occurs twice in one list, such as a, a, is
            // reported once.
            game.alreadyImpressed = true;
            service.ExecuteImpression(game, game.impressionTrackingUrls);
        }
    }
}
