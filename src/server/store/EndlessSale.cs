using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="PauseHours">The shortest time from the end of one run of the sale to the start of the next.</param>
/// <param name="Colors">The colours that the stages take in turns.</param>
sealed record EndlessNumbers(
    string Id, double Hours, double PauseHours, string Background, string Headline, string Instructions, string[] Colors, Offer[] Stages)
    : IChecked
{
    public void Check(NumberCheck check)
    {
        check.Picture(Background);
        check.Picture(Headline);
        check.Positive(Hours);
        check.That(PauseHours >= 0, "pauseHours: can't be below 0.");
        check.That(Colors.Length > 0 && Colors.All(StoreLook.IsColor), "colors: needs some, written like #1595d8.");
        check.That(Stages.Length > 0 && Stages.All(stage => stage.Prizes.Length <= 2), "stages: needs some, with two prizes at most.");
    }
}

sealed class EndlessSaleState
{
    public int Run { get; set; }
    public DateTime Ends { get; set; }
    public int Stage { get; set; }

    /// <summary>
    /// Whether the player has seen this run of the sale. Until then it can open by itself at a login, afterwards only by its side button.
    /// </summary>
    public bool IsAnnounced { get; set; }
}

/// <summary>
/// A sale of many stages, taken in order. The client learns of the sale only at a login, so each run of the sale starts at a login.
/// </summary>
sealed class EndlessSale(EndlessNumbers numbers) : IFeature, ISeller
{
    public const string Bought = "endlessSale";

    const int StagesInView = 3;

    TimeSpan Length => TimeSpan.FromHours(numbers.Hours);

    public void Map(FeatureMap map)
    {
        map.State<EndlessSaleState>("endlessSale");
        map.Command("popup/get_endless_sale", Open);
        map.Command("popup/collect_endless_stage", Collect);
        map.Hear<TimePassed>((call, _) => CutEnd(call, call.State<EndlessSaleState>()));
        map.Hear<LoggingIn>(Announce);
    }

    public Order Quote(Call call, Fields purchase)
    {
        var path = Running(call, purchase["endlessSaleId"].Text);
        call.Require(purchase["pathId"].Text == PathId(path) && purchase["storePriceId"].Int == path.Stage, "It isn't this stage's turn.");
        var stage = numbers.Stages[path.Stage];
        return new Order(stage.Product, stage.Goods(call), StageId(path));
    }

    public JsonObject Deliver(Call call, Order order)
    {
        var path = call.State<EndlessSaleState>();
        if (order.Offer == StageId(path))
            path.Stage++;
        call.Grant(order.Goods, Bought, Delivery.Pushed);
        return Show(call, path);
    }

    static string PathId(EndlessSaleState path) => $"run-{path.Run}";

    static string StageId(EndlessSaleState path) => $"{PathId(path)}/{path.Stage}";

    void CutEnd(Call call, EndlessSaleState path) => path.Ends = call.Within(Length, path.Ends);

    bool IsRunning(Call call, EndlessSaleState path, bool isCollect = false) =>
        numbers.Stages.ElementAtOrDefault(path.Stage) is { } stage
        && call.Now < path.Ends + (isCollect ? stage.Extension : TimeSpan.Zero);

    EndlessSaleState Running(Call call, string? id, bool isCollect = false)
    {
        var path = call.State<EndlessSaleState>();
        call.RequireOpen(Gate.EndlessSale);
        call.Require(id == numbers.Id && IsRunning(call, path, isCollect), "This sale isn't running.");
        return path;
    }

    JsonObject Open(Call call)
    {
        // If the player has taken the last stage but the answer was lost, the client asks for the sale again. It isn't refused then, but
        // told that no stage is left.
        var path = call.State<EndlessSaleState>();
        if (path.Stage < numbers.Stages.Length || call.Now >= path.Ends)
            Running(call, call.Request["endlessSalesId"].Text);

        // When the client first asks for the sale, the sale has usually opened by itself. OfferShown then keeps other offers away for a
        // while.
        if (!path.IsAnnounced)
            call.Tell(new OfferShown());
        path.IsAnnounced = true;
        return Show(call, path);
    }

    JsonObject Collect(Call call)
    {
        var path = Running(call, call.Request["endlessSalesId"].Text, isCollect: true);
        var messages = numbers.Stages[path.Stage++].Collect(call, "endlessSaleFree", "endlessAds");
        var answer = Show(call, path);
        answer["isSuccess"] = true;
        answer["readMessagesResult"] = messages;
        return answer;
    }

    // Until the player reaches the level for the sale, each login starts a new run, so that one is running when they reach it.
    void Announce(Call call, LoggingIn login)
    {
        var path = call.State<EndlessSaleState>();
        if (call.Now >= path.Ends.AddHours(numbers.PauseHours) || !call.IsOpen(Gate.EndlessSale))
        {
            path.Run++;
            path.Ends = call.Now + Length;
            path.Stage = 0;
            path.IsAnnounced = false;
        }

        if (IsRunning(call, path))
            login.User["endlessSales"] = new JsonArray(new JsonObject { ["id"] = numbers.Id, ["endDate"] = path.Ends });
        if (path.IsAnnounced || !call.IsOpen(Gate.EndlessSale) || !call.Feature<Sales>().MayOffer(call))
            login.User["popupsFlowSettings"]?["loginPopups"]?.AsArray().RemoveAll(popup => (string?)popup == "EndlessSale");
    }

    JsonObject Show(Call call, EndlessSaleState path) => new()
    {
        ["endlessSaleId"] = numbers.Id,
        ["pathId"] = PathId(path),
        ["endDate"] = path.Ends,
        ["clientData"] = new JsonObject
        {
            ["backgroundImageURL"] = call.Picture(numbers.Background),
            ["headlineTitleImageURL"] = call.Picture(numbers.Headline),
            ["instructionsText"] = numbers.Instructions,
        },
        ["userStagesForUI"] = path.Stage < numbers.Stages.Length
            ? Wire.List(numbers.Stages.Index().Skip(path.Stage).Take(StagesInView), stage => Show(call, stage.Item, stage.Index))
            : null,
    };

    JsonObject Show(Call call, Offer stage, int index)
    {
        var shown = stage.Show(call);
        shown["stageIndex"] = index;
        shown["clientData"] = new JsonObject { ["offerColor"] = numbers.Colors[index % numbers.Colors.Length] };
        return shown;
    }
}
