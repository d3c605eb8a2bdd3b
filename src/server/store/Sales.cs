using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The occasions for a sale, with the client's names and numbers.</summary>
public enum SaleTrigger { NONE, loginPopups, OutOfCoinsPopups, OutOfMovesPopups }

/// <param name="HoursBetween">After an offer of any kind has opened by itself, no sale opens by itself for this many hours.</param>
sealed record SalesNumbers(int FromLevel, double HoursBetween, Sale[] Sales) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(HoursBetween >= 0, "hoursBetween: can't be below 0.");
        check.Unique(Sales.Select((sale, index) => ($"sales[{index}].id", sale.Id)));
    }
}

/// <param name="Minutes">How many minutes the sale runs after it was shown.</param>
/// <param name="HoursAway">How many hours must pass before the sale is shown again.</param>
sealed record Sale(string Id, SaleTrigger Trigger, string Picture, double Minutes, double HoursAway, Offer[] Options) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.Picture(Picture);
        check.That(Minutes > 0 && HoursAway * 60 >= Minutes, "a sale lasts some minutes, and stays away at least as long.");
        check.That(Options.Length is >= 1 and <= 3, "a sale has one to three options.");
        check.That(
            Options.All(option => option.Prizes.Length <= (Options.Length == 1 ? 8 : 3)),
            "there is room for eight prizes in a single option, and for three in each of several.");
    }
}

/// <summary>Tells the features that an offer has opened by itself: a sale, a new run of the endless sale, or the wheel.</summary>
sealed record OfferShown;

sealed record ShownSale(DateTime At, bool IsTaken = false);

sealed record PreviewedSale(string? Id, DateTime At);

sealed class SalesState
{
    /// <summary>When each sale was last shown, by its id.</summary>
    public Dictionary<string, ShownSale> Shown { get; set; } = [];

    /// <summary>For each occasion, the sale that the client has requested in advance, only to fetch its pictures.</summary>
    public Dictionary<SaleTrigger, PreviewedSale> Previewed { get; set; } = [];

    public DateTime LastOffer { get; set; }
}

/// <summary>
/// Offers a sale on certain occasions. If an occasion has several sales, the one that was shown longest ago comes next. A sale runs until
/// the player takes an option or its time is up.
/// </summary>
sealed class Sales(SalesNumbers numbers) : IFeature, ISeller
{
    public const string Bought = "sale";

    public void Map(FeatureMap map)
    {
        map.State<SalesState>("sales");
        map.Command("popup/get_sales", OfferSale);
        map.Command("popup/collect_sale_option", Collect);
        map.Hear<TimePassed>((call, _) => CutDates(call, call.State<SalesState>()));
        map.Hear<LoggingIn>((call, _) => call.State<SalesState>().Previewed.Clear());
        map.Hear<OfferShown>((call, _) => call.State<SalesState>().LastOffer = call.Now);
    }

    public bool MayOffer(Call call) => call.Now >= call.State<SalesState>().LastOffer.AddHours(numbers.HoursBetween);

    public Order Quote(Call call, Fields purchase)
    {
        var (sale, option) = Running(call, purchase["saleId"].Text, purchase["storePriceId"].Int);
        return new Order(option.Product, option.Goods(call), sale.Id);
    }

    public JsonObject Deliver(Call call, Order order)
    {
        End(call, order.Offer);
        foreach (var message in call.Grant(order.Goods, Bought, Delivery.Pushed))
            message!["couponSourceId"] = order.Offer;
        return [];
    }

    static ShownSale? LastShown(Call call, string id) => call.State<SalesState>().Shown.GetValueOrDefault(id);

    static void CutDates(Call call, SalesState state)
    {
        state.LastOffer = call.Past(state.LastOffer);
        foreach (var (id, sale) in state.Shown.ToArray())
            state.Shown[id] = sale with { At = call.Past(sale.At) };
    }

    static bool IsAway(Call call, Sale sale) =>
        LastShown(call, sale.Id) is { } shown && call.Now < shown.At.AddHours(sale.HoursAway);

    // A previewed sale counts as offered too, because it may be on the screen: if the client's preview request was lost, OfferSale takes
    // the next request for the preview, and the client shows that request's sale.
    static ShownSale? LastOffered(Call call, string id)
    {
        var (state, shown) = (call.State<SalesState>(), LastShown(call, id));
        return state.Previewed.Values.FirstOrDefault(sale => sale.Id == id) is { } preview && !(shown?.At >= preview.At)
            ? new ShownSale(preview.At)
            : shown;
    }

    static void End(Call call, string id) =>
        call.State<SalesState>().Shown[id] = (LastOffered(call, id) ?? new ShownSale(call.Now)) with { IsTaken = true };

    static JsonObject Show(Call call, Sale sale) => new()
    {
        ["saleId"] = sale.Id,
        ["endDate"] = call.Now.AddMinutes(sale.Minutes),
        ["saleSegmentId"] = $"island-{call.Player.Level}",
        ["saleOptions"] = Wire.List(sale.Options, option => option.Show(call)),
        ["clientData"] = new JsonObject { ["saleBackgroundImageURL"] = call.Picture(sale.Picture) },
    };

    JsonObject OfferSale(Call call)
    {
        var trigger = Array.Find(Enum.GetValues<SaleTrigger>(), each => $"{each}" == call.Request["saleTrigger"].Text);
        var sale = call.Player.Level < numbers.FromLevel || call.Terms.IsTutorial ? null : numbers.Sales
            .Where(each => each.Trigger == trigger && !IsAway(call, each))
            .MinBy(each => LastShown(call, each.Id)?.At ?? DateTime.MinValue);

        // After each login the client first sends a preview request for every occasion, only to fetch the pictures. It shows nothing then.
        var state = call.State<SalesState>();
        var isPreview = state.Previewed.TryAdd(trigger, new PreviewedSale(sale?.Id, call.Now));
        if (!isPreview && !MayOffer(call))
            sale = null;
        if (!isPreview && sale is not null)
        {
            state.Shown[sale.Id] = new ShownSale(call.Now);
            call.Tell(new OfferShown());
        }
        return new JsonObject { ["salesData"] = sale is null ? [] : new JsonArray(Show(call, sale)), ["saleTrigger"] = (int)trigger };
    }

    JsonObject Collect(Call call)
    {
        var (sale, option) = Running(call, call.Request["saleId"].Text, call.Request["saleOptionIndex"].Int);
        var messages = option.Collect(call, "saleFree", "saleAds");
        End(call, sale.Id);
        return new JsonObject { ["isSuccess"] = true, ["readMessagesResult"] = messages };
    }

    (Sale Sale, Offer Option) Running(Call call, string? id, int? index) =>
        Array.Find(numbers.Sales, sale => sale.Id == id) is { } sale
        && sale.Options.ElementAtOrDefault(index ?? -1) is { } option
        && LastOffered(call, sale.Id) is { IsTaken: false } shown
        && call.Now <= shown.At.AddMinutes(sale.Minutes) + option.Extension
            ? (sale, option)
            : throw new Refusal("This sale isn't running.", RefusalCode.SaleIsOver);
}
