/*
 * Brings together two things that may arrive in either order: the server's answer and the
 * controller that shows the page. QueryForMoreGames stores the answer, builds the list of games
 * and passes both to the controller if one is attached; AttachController does the same if the
 * answer came first. The answer is shared by all instances, but each instance builds its own list
 * of games.
 */
namespace Pelagon.CrossPromo.WaterfallSource;

/// <summary>
/// Fetches the address of the page with all the publisher's games, and the links of each game. The server's first valid answer is used
/// until the program ends.
/// </summary>
public sealed class MoreGamesWaterfallSource
{
    const string LogPreamble = "[MoreGames Waterfall Source] ";

    /// <summary>
    /// Set only after an answer has passed the checks in Fetch, so a failed query leaves it null
    /// and the next one asks the server again.
    /// </summary>
    static MoreGamesResponse? _cachedResponse;

    readonly Dictionary<string, DisplayedAdInfo> _adInfos = [];
    IMoreGamesController? _controller;
    MoreGamesResponse? _response;

    public bool ContentFetched => _response != null;

    public void AttachController(IMoreGamesController? newController)
    {
        // Stored even if there is no answer yet, because QueryForMoreGames delivers the data to it
        // later. Null detaches the controller.
        _controller = newController;
        if (_response != null)
            _controller?.SetMoreGamesData(_response.htmlUrl, _adInfos);
    }

    public async Task QueryForMoreGames(CrossPromoWaterfallSourceConfigNode config, string appId, string idfa)
    {
        try
        {
            var response = _cachedResponse ?? await Fetch(config, appId, idfa);
            // Checked after the wait, because two overlapping calls can both get this far; the
            // later one must not fill the list again.
            if (response is null || ContentFetched)
                return;
            _response = response;
            // Click targets and analytics are matched by the same key. A game without analytics is
            // still added, with empty lists of links.
            foreach (var (key, targets) in response.clickTargets ?? [])
                AddGame(key, targets, response.analytics?.GetValueOrDefault(key), config.GetPlatformID());
            // Attaches the same controller again, only to hand over the data that has just become
            // available.
            AttachController(_controller);
        }
        catch (Exception failure)
        {
            Log.Error($"{LogPreamble} Exception occured while querying for ads (More Games). Exception: {failure}.");
        }
    }

    static async Task<MoreGamesResponse?> Fetch(CrossPromoWaterfallSourceConfigNode config, string appId, string idfa)
    {
        var service = await config.ServiceUrl();
        var query = config.CreateQuery(appId, idfa);
        query.adUnits = ["moreGames"];
        var text = await new NetworkHandler().SendJsonPostAsync(
            service, CrossPromoWaterfallSourceConfigNode.MoreGamesApiRoute, query, LogPreamble);
        if (text is null)
            return null;
        try
        {
            // An answer without a page address is refused like a null one, as there would be
            // nothing to show.
            if (Json.DeserializeFromString<MoreGamesResponse>(text) is { htmlUrl.Length: > 0 } response)
                return _cachedResponse = response;
            Log.Error($"{LogPreamble} Error on parsing response. Response is null.");
        }
        catch (InvalidJsonFormatException failure)
        {
            Log.Error($"{LogPreamble} Error deserializing response. Error message: {failure.Message}.");
        }
        return null;
    }

    void AddGame(string key, CrossPromoClickTarget? targets, CrossPromoAnalytics? analytics, string platform)
    {
        var game = new DisplayedAdInfo
        {
            clickTrackingUrls = analytics?.onClick.Uris() ?? [],
            impressionTrackingUrls = analytics?.onImpression.Uris() ?? [],
        };
        if (game.ChooseStore(targets, platform, LogPreamble))
            _adInfos[key] = game;
        else
            Log.Error($"{LogPreamble} There is missing a click target. The entry will be skipped!. ProductId: {key}");
    }
}
