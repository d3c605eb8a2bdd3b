using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

/// <summary>Handles clicks on adverts. Both ExecuteClick methods return true if a store, a game or a web page was opened.</summary>
public interface IClickTarget
{
    int Priority { get; }

    void Initialize() { }
    void Deinitialize() { }
    Task<bool> ExecuteClick(AdUnit adUnit, DisplayedAdInfo adInfo);

    /// <summary>
    /// Handles a click on one game in an advert for several games. The placeholders in <paramref name="trackingEndpoints"/> have already
    /// been filled in.
    /// </summary>
    Task<bool> ExecuteClick(AdUnit adUnit, DisplayedAdInfo adInfo, string appId, List<string> trackingEndpoints);
}

/// <summary>Base class for all platforms. A click opens the advert's web page if it has one, or else a store page.</summary>
public abstract class ClickTarget : IClickTarget
{
    public const string RedirectTrue = "redirect=true";

    public static event Action<DisplayedAdInfo>? Click;

    public int Priority => 100;

    public virtual async Task<bool> ExecuteClick(AdUnit adUnit, DisplayedAdInfo adInfo)
    {
        Guarded.Each(Click, adInfo with { });
        Log.Info(() => $"[CP] Execute click for {Json.SerializeToString(adInfo)}");
        return await HandleClickTracking(adInfo, openRedirects: !WebAddress.IsValid(adInfo.webUrl) && !adInfo.isInstalled)
            || WebAddress.TryOpen(adInfo.webUrl)
            || WebAddress.TryOpen(adInfo.storeUrl);
    }

    public virtual async Task<bool> ExecuteClick(AdUnit adUnit, DisplayedAdInfo adInfo, string appId, List<string> trackingEndpoints)
    {
        foreach (var link in adInfo.alreadyClickedSplit.Contains(appId) || LocalConsent.Answer != true ? [] : trackingEndpoints)
        {
            var answer = await Request(link) ?? throw new HttpRequestException($"There is no answer from {link}");
            Log.Info(answer.IsSuccess
                ? $"[CP] Tracking link: {link}, success."
                : $"[CP] Tracking click link: {link}, failed with status code {answer.Status}");
        }
        return false;
    }

    static bool IsRedirect(string? trackingUrl) => trackingUrl?.Contains(RedirectTrue) == true;

    static async Task<bool> HandleClickTracking(DisplayedAdInfo adInfo, bool openRedirects)
    {
        var storeOpened = false;

        // Requesting these links records the click, which needs the player's consent.
        foreach (var link in LocalConsent.Answer != true ? [] : openRedirects ? adInfo.Clicks : adInfo.Clicks.Take(1))
        {
            // On a second click, only the links that redirect to the store are requested again.
            if (adInfo.alreadyClicked && !IsRedirect(link))
                continue;
            if (await MakeRequestAndCheckForRedirect(link, openRedirects) is not { } target)
                continue;
            Log.Info(storeOpened
                ? $"[CP] Multiple links redirecting to the store found, ignoring {link}"
                : $"[CP] found redirect, opening {target}");
            storeOpened = storeOpened || WebAddress.TryOpen(target);
        }
        return storeOpened;
    }

    static async Task<string?> MakeRequestAndCheckForRedirect(string? trackingUrl, bool checkForRedirect)
    {
        Log.Info($"[CP] Checking checkForRedirect={checkForRedirect} url={trackingUrl}");
        var answer = await Request(trackingUrl);
        var target = checkForRedirect && answer is { Status: 301 or 302 } ? answer.Header("Location") : null;
        Log.Info(target is null ? $"[CP] link was not redirect {trackingUrl}" : $"[CP] link {trackingUrl} was redirect");
        return target;
    }

    static async Task<HttpResponse?> Request(string? link)
    {
        if (WebAddress.IsValid(link))
            return await Http.Send(new HttpRequest(link) { FollowsRedirects = false }, failed: Report);
        Report(new UriFormatException("It is no web address."));
        return null;

        void Report(Exception failure) => Log.Warning(failure is TimeoutException
            ? "[CP] Request for redirect has been canceled."
            : $"[CP] Exception while trying to execute click (malformed uri?) {failure.Message} {link}");
    }
}
