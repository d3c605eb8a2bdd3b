/*
 * Routes the client's advert requests. The "api" route answers with JSON from PromoQueues, whose
 * links lead back to the other routes here: pages and view or click calls under "promo", game
 * pages under "store". Each valid view or click goes into a queue shared by all requests, which
 * Hits copies out and a ConsentRefused message empties.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

/// <param name="Kind">"seen" or "click".</param>
/// <param name="Query">The request's query string, still escaped.</param>
public sealed record PromoHit(string Kind, string Game, string Unit, string Query);

/// <summary>Serves adverts for made-up games, and a page for each of these games. Records the adverts' views and clicks.</summary>
sealed class Promotions(PromoNumbers numbers, string contentFolder) : IFeature
{
    const int HitsKept = 200;

    readonly ConcurrentQueue<PromoHit> _hits = [];

    /// <summary>The latest views and clicks of the adverts.</summary>
    public IReadOnlyList<PromoHit> Hits => [.. _hits];

    public void Map(FeatureMap map)
    {
        map.Hear<ConsentRefused>((_, _) => _hits.Clear());
        map.Route("api", ServeQueues);
        map.Route("promo", ServePromo);
        map.Route("templates", (http, path) => Send(http, path == "banner-container.html" ? PromoPages.Frame : null));
        // Other paths become an empty id, which matches no package, so ServeGame answers 404.
        map.Route("store", (http, path) => ServeGame(http, path == "apps/details" ? http.Request.Query["id"].ToString() : ""));
    }

    static Task Send(HttpContext http, string? page) =>
        page is null ? End(http, StatusCodes.Status404NotFound) : http.Response.SendAsync("text/html", page);

    static Task End(HttpContext http, int status)
    {
        http.Response.StatusCode = status;
        return Task.CompletedTask;
    }

    // The request's host is safe to use, because the listener refuses all hosts but this computer.
    PromoQueues QueuesFor(HttpContext http) => new(numbers, contentFolder, new Uri($"http://{http.Request.Host}/"));

    PromotedGame? GameOf(string? package) => Array.Find(numbers.Games, game => game.Package == package);

    async Task ServeQueues(HttpContext http, string path)
    {
        var body = await Fields.ReadBodyAsync(http);
        var queues = QueuesFor(http);
        // The order of the cases matters: a wrong method or path gives 404 even if the body is
        // unreadable, and only then does a null body give 400. The list of games ignores
        // queueName, while a queue request with another name gets 204, an answer without adverts.
        await ((HttpMethods.IsPost(http.Request.Method), path, body) switch
        {
            (false, _, _) or (_, not ("runtime/queue" or "runtime/MoreGamesQueue"), _) => End(http, StatusCodes.Status404NotFound),
            (_, _, null) => End(http, StatusCodes.Status400BadRequest),
            (_, "runtime/MoreGamesQueue", _) => Answer(queues.MoreGames()),
            (_, _, { } query) when query["queueName"].Text == PromoQueues.Name => Answer(queues.For(query)),
            _ => End(http, StatusCodes.Status204NoContent),
        });

        Task Answer(JsonObject json) => http.Response.SendJsonAsync(json.ToJsonString());
    }

    /// <summary>
    /// Only paths of a single part match, so "seen/x" ends in the 404 of the last case.
    /// </summary>
    Task ServePromo(HttpContext http, string path) => path.Split('/') switch
    {
        ["seen" or "click"] => Count(http, path),
        ["site"] => ServeGame(http, http.Request.Query["id"].ToString()),
        ["poster.html"] => Send(http, PromoPages.Frame),
        ["more-games.html"] => Send(http, QueuesFor(http).MoreGamesPage),
        ["split.html"] => Send(http, QueuesFor(http).SplitPage),
        _ => Send(http, null),
    };

    Task ServeGame(HttpContext http, string package) => Send(http, GameOf(package) is { } game ? PromoPages.Store(game) : null);

    Task Count(HttpContext http, string kind)
    {
        var query = http.Request.Query;
        if (GameOf(query["id"]) is not { } game)
            return End(http, StatusCodes.Status404NotFound);

        // Stores the short id, not the package that the link carried. Beyond 200 hits the oldest
        // go first.
        _hits.Enqueue(new PromoHit(kind, game.Id, query["unit"].ToString(), http.Request.QueryString.ToString()));
        while (_hits.Count > HitsKept)
            _hits.TryDequeue(out _);
        // The hit is recorded before the redirect, which only links of games with
        // ClickRoad.Redirect ask for. The target is this server's own "store" route. Other hits
        // get an empty answer with status 200.
        if (kind == "click" && query["redirect"] == "true")
            http.Response.Redirect(QueuesFor(http).StorePage(game));
        return Task.CompletedTask;
    }
}
