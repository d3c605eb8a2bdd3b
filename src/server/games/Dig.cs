using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="PickAxes">How many pick-axes the player has whenever a new dig game begins.</param>
sealed record DigNumbers(double Hours, int PickAxes, string Icon, DigStage[] Stages) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.Positive(Hours);
        check.That(PickAxes >= 0, "pickAxes: can't be below 0.");
        check.That(Stages.Length > 0, "stages: needs one.");
        check.Picture(Icon);
    }
}

sealed record DigStage(int Size, int[] Finds, Deck ChestColour, Prize[] Chest) : IChecked
{
    static readonly int[] Drawn = [11, 21, 12, 31, 13, 41, 14, 22, 32, 23, 33, 34, 43];

    public void Check(NumberCheck check)
    {
        check.That(Finds.Length > 0 && Finds.All(Drawn.Contains), $"finds: only {string.Join(", ", Drawn)} are drawn.");
        check.That(Size > 0 && DigSite.Bury(Size, Finds, new Random(1)) is not null, "finds: there is no room for them.");
        check.That(ChestColour != Deck.None && Chest.Length > 0, "the chest needs a colour and a prize.");
        check.That(Chest.All(prize => prize.Gift != Gift.PickAxe), "the dig must not feed itself.");
    }
}

sealed class DigState
{
    /// <summary>Null until the player has reached the level at which the dig opens.</summary>
    public EventPeriod? Period { get; set; }

    /// <summary>The current stage, counted from 0. It rises when the player gets the prizes of the stage's chest.</summary>
    public int Stage { get; set; }
    public DigSite Site { get; set; } = new(0, [], []);
    public int PickAxes { get; set; }
}

/// <summary>
/// The dig game: opening a tile costs a pick-axe. When all finds of a stage are uncovered, the player gets the stage's chest.
/// </summary>
sealed class Dig(DigNumbers numbers) : IFeature
{
    public void Map(FeatureMap map)
    {
        map.State<DigState>("dig");
        map.Command("dig/get_dig_data", call => Describe(call, Begun(call)));
        map.Command("dig/dig", OpenTile);
        map.Command("dig/complete_dig_stage", CompleteStage);
        map.Gives(Gift.PickAxe, (call, prize, message) => message["amountAfter"] = call.State<DigState>().PickAxes += (int)prize.Amount);
        map.Hear<TimePassed>((call, _) => CatchUp(call, call.State<DigState>()));
        map.Hear<LoggingIn>(Announce);
    }

    /// <summary>Whether the player can use pick-axes now.</summary>
    public bool IsRunning(Call call) =>
        call.IsOpen(Gate.Dig) && !call.Player.Unreadable.Contains(this)
        && call.State<DigState>() is { Period: { } period } dig && call.Now < period.End && !IsDone(dig);

    static DigState Begun(Call call)
    {
        call.RequireOpen(Gate.Dig);
        return call.State<DigState>();
    }

    static Prize[] Chest(Call call, DigStage stage) => Catalogue.FitTogether(call, stage.Chest);

    bool IsDone(DigState dig) => dig.Stage >= numbers.Stages.Length;

    bool IsChestDue(DigState dig) => !IsDone(dig) && dig.Site.IsCleared();

    // The first dig begins when the player reaches the level at which the dig opens. Later ones begin at a login, because only a login
    // tells the client of them.
    void CatchUp(Call call, DigState dig)
    {
        dig.Period = dig.Period?.Within(call, numbers.Hours);
        if (!call.IsOpen(Gate.Dig) || (dig.Period is { } period && !(call.IsLogin && period.IsOver(call.Now))))
            return;

        if (dig.Period is not null && IsChestDue(dig))
            PayChest(call, dig);
        (dig.Period, dig.PickAxes) = (EventPeriod.After(dig.Period, call.Now, numbers.Hours), numbers.PickAxes);
        Enter(call, dig, 0);
    }

    void Enter(Call call, DigState dig, int stage)
    {
        dig.Stage = stage;
        if (!IsDone(dig))
            dig.Site = DigSite.Bury(numbers.Stages[stage].Size, numbers.Stages[stage].Finds, call.Random)!;
    }

    JsonArray PayChest(Call call, DigState dig) =>
        call.Grant(Chest(call, numbers.Stages[dig.Stage]), "dig_complete_stage", Delivery.Answered);

    // A login's answer contains the dig's data even if the dig isn't open yet, because the dig may open before the next login. The end date
    // is then a placeholder, until the client asks for the real one.
    void Announce(Call call, LoggingIn login)
    {
        var dig = call.State<DigState>();
        var end = dig.Period?.End ?? call.Now.AddYears(1);
        login.User["digData"] = new JsonObject
        {
            ["endDate"] = end,
            ["spoonsEndDate"] = end,
            ["isUserCompletedAllDigStages"] = IsDone(dig),
            ["numberOfSpoons"] = dig.PickAxes,
            ["clientData"] = new JsonObject { ["sideButtonUrl"] = call.Picture(numbers.Icon) },
        };
    }

    // If the player taps quickly, a request may come for a tile that is already open, or for a stage that is already cleared. Such a
    // request costs no pick-axe.
    JsonObject OpenTile(Call call)
    {
        var dig = Begun(call);
        var (site, row, column) = (dig.Site, call.Index("rowIndex", dig.Site.Size), call.Index("colIndex", dig.Site.Size));
        call.Require(IsRunning(call), "The dig is over.");
        var isNew = !site.IsDug(row, column) && !site.IsCleared();
        if (isNew)
        {
            call.Require(dig.PickAxes > 0, "There is no pick-axe left.");
            dig.PickAxes--;
            site.Dig(row, column);
        }

        var answer = Describe(call, dig);
        (answer["rowIndex"], answer["colIndex"], answer["numberOfCellsRevealed"]) = (row, column, site.Dug.Count);
        if (isNew && site.At(row, column) is { } find && site.IsBare(find))
        {
            answer["isFigureCompletedNow"] = true;
            answer["completedFigure"] = new JsonObject { ["figureType"] = find.Type, ["rowIndex"] = find.Row, ["colIndex"] = find.Column };
        }
        return answer;
    }

    // A stage can be completed after the dig's end too, because the player may have uncovered the last find just before the end.
    JsonObject CompleteStage(Call call)
    {
        var dig = Begun(call);
        call.Require(IsChestDue(dig), "This stage isn't cleared.");
        var (colour, prizes) = (numbers.Stages[dig.Stage].ChestColour, PayChest(call, dig));
        Enter(call, dig, dig.Stage + 1);

        var answer = Describe(call, dig);
        (answer["readMessagesResult"], answer["chestRarity"]) = (prizes, (int)colour);
        return answer;
    }

    JsonObject Describe(Call call, DigState dig)
    {
        var (site, lines) = (dig.Site, Enumerable.Range(0, dig.Site.Size));
        return new JsonObject
        {
            ["stageIndex"] = Math.Min(dig.Stage, numbers.Stages.Length - 1),
            ["totalStages"] = numbers.Stages.Length,
            ["availablePrizesByStages"] = Wire.List(numbers.Stages.Index(), stage => new JsonObject
            {
                ["availablePrizeData"] = Prize.Show(Chest(call, stage.Item)),
                ["isCurrentStage"] = stage.Index == dig.Stage,
                ["isStagePrizeCollected"] = stage.Index < dig.Stage,
                ["chestRarity"] = (int)stage.Item.ChestColour,
            }),
            ["endDate"] = dig.Period!.End,
            ["spoonsEndDate"] = dig.Period.End,
            ["numberOfSpoons"] = dig.PickAxes,
            ["board"] = Wire.List(lines, row => Wire.List(lines, column => new JsonObject
            {
                ["type"] = site.At(row, column)?.Type ?? 0,
                ["isRevealed"] = site.IsDug(row, column),
            })),
            ["figuresOnStage"] = Wire.List(site.Finds, find => new JsonObject
            {
                ["type"] = find.Type,
                ["rowIndex"] = find.Row,
                ["colIndex"] = find.Column,
                ["isCompleted"] = site.IsBare(find),
            }),
            ["isStageCompleted"] = IsChestDue(dig),
            ["isCompletedAllStages"] = IsDone(dig),
            ["isFigureCompletedNow"] = false,
        };
    }
}
