/*
 * Sells the items of the coin store for money and gives out free prizes that come back after a
 * wait. A sale runs through Purchases: Quote finds the item and settles its goods before the
 * payment, and Deliver grants them once the receipt is accepted. Free prizes skip that path, as
 * Collect grants them at once and notes when they are due again. Those due times are the only
 * state kept here, shared by the listing, the collecting and the login notice.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Gemtide.Server;

/// <param name="Sections">
/// The items for sale, by the client's name for their section. Items with one prize are shown as rows, others as bundles.
/// </param>
sealed record StoreNumbers(Dictionary<string, StoreItem[]> Sections, FreePrize[] FreePrizes) : IChecked
{
    public IEnumerable<StoreItem> Items => Sections.Values.SelectMany(items => items);

    public void Check(NumberCheck check)
    {
        // Ids must differ across all sections, not just within one, because Quote searches every
        // section by id alone and takes the first match.
        check.Unique(
            from section in Sections
            from item in section.Value.Index()
            select ($"sections.{section.Key}[{item.Index}].id", item.Item.Id));
        // The id is also the key of the stored wait, so two prizes with one id would share a
        // single wait.
        check.Unique(FreePrizes.Select((prize, index) => ($"freePrizes[{index}].id", prize.Id)));
    }
}

/// <param name="Coins">
/// The number of the item's picture: the higher, the more coins it shows. For an item with one prize, the rest of the look isn't used.
/// </param>
/// <param name="Color">The background's colour, written as #rrggbb like the next two colours.</param>
sealed partial record StoreLook(int Coins, string Name = "", string Color = "", string CoinsColor = "", string OutlineColor = "") : IChecked
{
    public void Check(NumberCheck check)
    {
        // An empty colour passes, since a look may leave its colours out.
        foreach (var (entry, color) in new[] { ("color", Color), ("coinsColor", CoinsColor), ("outlineColor", OutlineColor) })
            check.That(color == "" || IsColor(color), $"{entry}: a colour is written like #1595d8.");
    }

    /// <summary>
    /// EndlessNumbers.Check uses this too, and there an empty text fails. "#1595d8" matches, "#fff"
    /// doesn't.
    /// </summary>
    public static bool IsColor(string text) => Written().IsMatch(text);

    [GeneratedRegex("^#[0-9a-fA-F]{6}$")]
    private static partial Regex Written();
}

sealed record StoreItem : Offer
{
    public required int Id { get; init; }
    public bool Hot { get; init; }
    public StoreLook? Look { get; init; }

    public override void Check(NumberCheck check)
    {
        base.Check(check);
        // The base check lets an offer have no product, but Purchases refuses to open an order
        // without one.
        check.That(Product is not null, "an item of the store needs a product.");
        // Coins aren't counted: coins with four other prizes pass, five other prizes don't.
        check.That(Prizes.Count(prize => prize.Gift != Gift.Coins) <= 4, "a bundle has room for four prizes beside its coins.");
    }
}

sealed record FreePrize : Offer
{
    public required int Id { get; init; }
    public required double WaitMinutes { get; init; }

    public override void Check(NumberCheck check)
    {
        base.Check(check);
        check.That(Id > 0 && WaitMinutes > 0, "id and wait must be above 0.");
        // Offer.Collect refuses an offer that has a product, so a free prize with one could never
        // be collected.
        check.That(Product is null && Prizes.Length == 1, "a free prize is one prize, and has no product.");
    }
}

sealed class CoinStoreState
{
    /// <summary>When each free prize can be collected again. The key is the prize's id.</summary>
    public Dictionary<int, DateTime> Due { get; set; } = [];
}

/// <summary>The coin store: items that are always for sale, and free prizes that come back after a wait.</summary>
sealed class CoinStore(StoreNumbers numbers) : IFeature, ISeller
{
    /// <summary>
    /// Purchases picks the seller by this text and keeps it with each open purchase. If it changed,
    /// purchases opened earlier would be refused at their receipt.
    /// </summary>
    public const string Bought = "buyStorePrize";

    public void Map(FeatureMap map)
    {
        map.State<CoinStoreState>("store");
        map.Command("vexo_store/get_store_prizes", ListSection);
        map.Command("vexo_store/get_free_prizes", ListFreePrizes);
        map.Command("vexo_store/collect_free_prizes", Collect);
        map.Hear<TimePassed>((call, _) => CutBackWaits(call));
        map.Hear<LoggingIn>(AnnounceGift);
    }

    public Order Quote(Call call, Fields purchase)
    {
        var item = numbers.Items.FirstOrDefault(each => each.Id == purchase["storePriceId"].Int);
        call.Require(item is not null, "The store has no such item.");
        return new Order(item.Product, item.Goods(call));
    }

    public JsonObject Deliver(Call call, Order order) =>
        new() { ["availablePrizesData"] = call.Grant(order.Goods, Bought, Delivery.Answered) };

    /// <summary>
    /// A prize without an entry counts as due now, so one that was never collected is available at
    /// once.
    /// </summary>
    static DateTime DueOf(Call call, FreePrize prize) => call.State<CoinStoreState>().Due.GetValueOrDefault(prize.Id, call.Now);

    static JsonObject Show(Call call, StoreItem item)
    {
        var shown = item.Show(call);
        shown["storePriceId"] = item.Id;
        shown["hot"] = item.Hot;
        if (item.Look is not { } look)
            return shown;

        shown["packName"] = look.Name;
        shown["clientData"] = new JsonObject
        {
            ["backgroundColor"] = look.Color,
            ["coinsPanelColor"] = look.CoinsColor,
            ["prizeAmountTextColor"] = look.OutlineColor,
            ["coinsBundleIconIndex"] = look.Coins,
        };
        return shown;
    }

    JsonObject ListSection(Call call)
    {
        call.Require(numbers.Sections.TryGetValue(call.Request["storeItemId"].Text ?? "", out var items), "The store has no such section.");
        // Items that would bring this player nothing are left out. Purchases would refuse to open
        // them anyway.
        return new JsonObject { ["storePrices"] = Wire.List(items.Where(item => item.Goods(call) is not []), item => Show(call, item)) };
    }

    JsonObject ListFreePrizes(Call call) => new()
    {
        ["freePrizes"] = Wire.List(numbers.FreePrizes, prize => new JsonObject
        {
            ["freePrizeId"] = prize.Id,
            ["freePrizeLocation"] = "storePrize",
            ["isAd"] = prize.Advert,
            ["isAvailableToCollect"] = DueOf(call, prize) <= call.Now,
            ["collectAgainDate"] = DueOf(call, prize),
            ["availablePrizesData"] = prize.ShowGoods(call),
        }),
    };

    JsonObject Collect(Call call)
    {
        var prize = Array.Find(numbers.FreePrizes, each => each.Id == call.Request["freePrizeId"].Int);
        call.Require(prize is not null, "There is no such prize.");
        call.Require(call.IsDue(DueOf(call, prize)), "This prize isn't due yet.");

        // The wait runs from the collection, not from the old due time: with 60 minutes, a prize
        // due at 10:00 and collected at 10:20 is due again at 11:20.
        var due = call.State<CoinStoreState>().Due[prize.Id] = call.Now.AddMinutes(prize.WaitMinutes);
        return new JsonObject { ["messages"] = prize.Collect(call, "freePrizes", "adPrizes"), ["collectAgainDate"] = due };
    }

    void CutBackWaits(Call call)
    {
        var waits = call.State<CoinStoreState>().Due;
        // The filter keeps the lookup from failing on prizes without an entry, and leaves those
        // due at once.
        foreach (var prize in numbers.FreePrizes.Where(prize => waits.ContainsKey(prize.Id)))
            waits[prize.Id] = call.Within(TimeSpan.FromMinutes(prize.WaitMinutes), waits[prize.Id]);
    }

    void AnnounceGift(Call call, LoggingIn login)
    {
        // Adverts don't count here. The cast to a nullable date makes Min give null instead of
        // throwing when no other prize exists. Both comparisons below are then false, so the
        // client gets "not available" and no date.
        var due = numbers.FreePrizes.Where(prize => !prize.Advert).Min(prize => (DateTime?)DueOf(call, prize));
        login.User["isAvailableFreePrize"] = due <= call.Now;
        login.User["availableFreePrizeCollectAgainDate"] = due > call.Now ? due : null;
    }
}
