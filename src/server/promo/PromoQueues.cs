/*
 * Builds the JSON that tells the client which adverts to show, where to load their files and what
 * to call on a view or click. For turns each known advert unit into a queue by way of QueueOf,
 * Items and Item, while MoreGames describes the list of games. Promotions makes an instance for
 * each request, since the addresses start with the host that the request named.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The answers to the client's requests for adverts. All addresses in them are absolute.</summary>
sealed class PromoQueues(PromoNumbers numbers, string contentFolder, Uri server)
{
    public const string Name = "default";

    /// <summary>The client replaces the placeholders in braces by its own values.</summary>
    const string Macros = "&source={SOURCE_APP_ID}&campaign={CAMPAIGN_ID}&creative={CREATIVE_ID}&name={CREATIVE_NAME}"
        + "&region={REGION}&device={DEVICE_MODEL}&os={OS_VERSION}&advertising={GAID}";

    readonly PromoPages _pages = new(contentFolder);

    /// <summary>
    /// Holds no links, because MoreGames sends them beside the page as clickTargets and analytics.
    /// The text also feeds the hash in htmlUrl, so a changed name or icon gives a new address.
    /// </summary>
    public string MoreGamesPage => _pages.List(numbers.Games, links: null);

    public string SplitPage => _pages.List(numbers.SplitGames, links: this);

    public string StorePage(PromotedGame game) => $"{server}store/apps/details?id={game.Package}";

    public string Link(string kind, PromotedGame game, string unit) =>
        $"{server}promo/{kind}?id={game.Package}&unit={unit}{(unit == "moreGames" ? "" : Macros)}";

    /// <summary>
    /// A unit asked for twice gets one queue, and an unknown one gets none: QueueOf returns null
    /// for it, which OfType drops.
    /// </summary>
    public JsonObject For(Fields query) => new()
    {
        ["productId"] = query["productId"].Text,
        ["productName"] = "Gemtide",
        ["waterfallId"] = numbers.Campaign,
        ["queueName"] = Name,
        ["queues"] = new JsonArray([.. query["adUnits"].Items.Select(unit => unit.Text).Distinct().Select(QueueOf).OfType<JsonObject>()]),
    };

    public JsonObject MoreGames() => new()
    {
        ["htmlUrl"] = Stamped($"{server}promo/more-games.html", MoreGamesPage),
        ["clickTargets"] = ByPackage(Targets),
        ["analytics"] = ByPackage(game => Analytics(game, "moreGames")),
    };

    // The client fetches a file again only when its address changes. So the address holds a hash of what the file depends on.
    static string Stamped(string url, string state) => $"{url}?v={Wire.Hash(state)[..8]}";

    static JsonObject Asset(string url, string state, string format, bool isSplitScreen = false) => new()
    {
        ["url"] = Stamped(url, state),
        ["adUnitFormat"] = format,
        ["assetId"] = Path.GetFileNameWithoutExtension(url),
        ["originalName"] = Path.GetFileName(url),
        ["isSplitScreen"] = isSplitScreen,
    };

    /// <summary>
    /// The keys must differ. PromoNumbers.Check compares packages rather than ids for this, as
    /// "a-b" and "ab" would give the same package.
    /// </summary>
    JsonObject ByPackage(Func<PromotedGame, JsonNode?> write) =>
        new(numbers.Games.Select(game => KeyValuePair.Create(game.Package, write(game))));

    JsonObject? QueueOf(string? unit)
    {
        var items = unit switch
        {
            "banner" => Items(unit, "banner", "hdBannerFormat"),
            "embedded" => Items(unit, "square", "hdEmbeddedFormat"),
            "interactiveIcons" => Items(unit, "icon", "bigInteractiveIconsFormat"),
            "rewarded" => Items(unit, "poster", "videoRewardedFormat", "htmlRewardedFormat"),
            "interstitial" => Items(unit, "poster", "videoInterstitialFormat", "htmlInterstitialFormat"),
            _ => null,
        };
        // The shared advert comes second: with games A and B the queue is A, split, B. Insert
        // needs at least one item before it.
        if (unit == "interstitial")
            items!.Insert(1, SplitItem());
        return items is null ? null : new JsonObject { ["adUnit"] = unit, ["queue"] = items };
    }

    JsonArray Items(string unit, string picture, string format, string? pageFormat = null) => Wire.List(numbers.Games, game =>
    {
        var name = game.Picture(picture);
        // The drawing time stands for the picture's content in the hash, so a redrawn picture gets
        // a new address.
        var assets = new JsonArray(Asset(Pictures.AddressOf(server, name), $"{Pictures.DrawnAt(contentFolder, name):O}", format));
        if (pageFormat != null)
            assets.Add(Asset($"{server}promo/poster.html", PromoPages.Frame, pageFormat));
        var item = Item(game, picture, assets);
        item["analytics"] = Analytics(game, unit);
        return item;
    });

    /// <summary>
    /// Has no analytics, as SplitPage itself holds the seen and click links of each game. The first
    /// game is taken in the order of Games, not of Split.
    /// </summary>
    JsonObject SplitItem() => Item(
        numbers.SplitGames.First(), "split",
        [Asset($"{server}promo/split.html", SplitPage, "htmlInterstitialFormat", isSplitScreen: true)]);

    JsonObject Item(PromotedGame game, string creative, JsonArray assets) => new()
    {
        ["productName"] = game.Name,
        ["productId"] = game.Package,
        ["creativeId"] = $"{game.Id}-{creative}",
        ["creativeName"] = $"{game.Name} ({creative})",
        ["assets"] = assets,
        ["clickTargets"] = Targets(game),
    };

    /// <summary>
    /// Store fills the googlePlay address and Web the web one. Redirect and Package leave both
    /// null; for Redirect, the click link in Analytics leads to the store page instead.
    /// </summary>
    JsonObject Targets(PromotedGame game) => new()
    {
        ["googlePlay"] = new JsonObject { ["bundleId"] = game.Package, ["url"] = game.Road == ClickRoad.Store ? StorePage(game) : null },
        ["web"] = game.Road == ClickRoad.Web ? new JsonObject { ["url"] = $"{server}promo/site?id={game.Package}" } : null,
    };

    JsonObject Analytics(PromotedGame game, string unit)
    {
        return new JsonObject
        {
            ["onImpression"] = Get(Link("seen", game, unit)),
            ["onClick"] = Get(Link("click", game, unit) + (game.Road == ClickRoad.Redirect ? "&redirect=true" : "")),
        };

        static JsonArray Get(string uri) => [new JsonObject { ["uri"] = uri, ["method"] = "GET" }];
    }
}
