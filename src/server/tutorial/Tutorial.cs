using System.Text.Json.Nodes;

namespace Gemtide.Server;

sealed class TutorialState
{
    /// <summary>The current step of the tutorial. 0 if the player has finished it, or never began it.</summary>
    public int Stage { get; set; }
}

/// <summary>
/// The tutorial for new players. The server keeps track of its stage, so that a player who leaves in the middle can go on later.
/// </summary>
sealed class Tutorial(TutorialNumbers numbers) : IFeature
{
    const int Repair = 1, Build = 2, Leave = 3, FirstMatch = 4, Attack = 6, Shield = 8, Steal = 10, FreePlay = 11, Finish = 12, Rocket = 13;
    const int BestMove = 19, AutoPlay = 20, End = 21;

    /// <summary>The stages that begin when the client announces them.</summary>
    static readonly int[] Announced = [Leave, FirstMatch, Finish, End];

    public void Map(FeatureMap map)
    {
        map.State<TutorialState>("tutorial");
        map.Command("player/update_tutorial", call => Confirm(call, TakeWord));
        map.Command("player/remove_tutorial", call => Confirm(call, Remove));
        map.Command("player/skip_tutorial", Skip);
        map.Hear<PlayerCreated>(Begin);
        map.Hear<LoggingIn>(Describe);
        map.Hear<Terms>(SetTerms);
        map.Hear<Built>(OnBuilt);
        map.Hear<MovePlayed>(OnMove);
        map.Hear<AttackMade>((call, _) => Advance(call, from: Attack, to: Shield));
        map.Hear<StealMade>((call, _) => Advance(call, from: Steal, to: FreePlay));
        map.Hear<IslandFinished>((call, _) =>
        {
            if (StageOf(call) is > 0 and < Rocket)
                Enter(call, Rocket);
        });
    }

    static int StageOf(Call call) => call.State<TutorialState>().Stage;

    static JsonObject Confirm(Call call, Action<Call> act)
    {
        act(call);
        return Wire.Success();
    }

    void Begin(Call call, PlayerCreated _)
    {
        if (!call.Options.NewPlayersGetTutorial)
            return;

        var ruin = call.State<VillageState>().Buildings[0];
        (ruin.IsDamaged, ruin.Attacker) = (true, call.Captains.MinBy(captain => captain.Stars)!.Id);
        call.Player.Moves.Set(numbers.Moves);
        Enter(call, Repair);
    }

    void Describe(Call call, LoggingIn login)
    {
        if (StageOf(call) == 0)
            return;

        // Enters the stage again, because an older version of the game may have stored a stage that isn't due yet, or a board that doesn't
        // fit the guided swap.
        Enter(call, StageOf(call));
        var stage = StageOf(call);
        login.User["tutorialForUI"] = new JsonArray(new JsonObject { ["name"] = "ftue", ["stage"] = stage, ["maxStages"] = End });

        // The client reads "row" as the column and "col" as the row.
        login.User["enabledSlotsByStage"] = Wire.List(numbers.Swaps, swap => new JsonObject
        {
            ["stage"] = swap.Stage,
            ["enabledSlots"] = Wire.List(swap.ToCells(), cell => new JsonObject { ["row"] = cell.Column, ["col"] = cell.Row }),
        });
    }

    void SetTerms(Call call, Terms terms)
    {
        var stage = StageOf(call);
        if (stage == 0)
            return;

        terms.IsTutorial = true;
        terms.Bets = [1];
        terms.RefillsMoves = stage >= Rocket;
        terms.Script = NextSwap(stage)?.ToScript();
    }

    void OnBuilt(Call call, Built built)
    {
        call.Require(StageOf(call) != Repair || built.WasRepair, "The ruin comes first.");
        TakeWord(call);
        Advance(call, from: Repair, to: Build);
    }

    void OnMove(Call call, MovePlayed _)
    {
        var stage = StageOf(call);
        if (stage == BestMove || SwapOf(stage) is not null)
            Enter(call, stage + 1);
        else
            call.Require(stage is 0 or FreePlay or AutoPlay, "No move is due in this step.");
        TakeWord(call);
    }

    void TakeWord(Call call)
    {
        foreach (var word in call.Request["updateTutorial"].Items.Take(1))
        {
            if (word["name"].Text == "ftue" && word["stage"].Int is { } stage && Announced.Contains(stage))
                Advance(call, from: stage - 1, to: stage);
        }
    }

    void Remove(Call call)
    {
        call.Require(StageOf(call) is 0 or AutoPlay, "The tutorial isn't over yet.");
        Enter(call, End);
    }

    JsonObject Skip(Call call)
    {
        var player = call.Player;
        call.Require(StageOf(call) > 0, "No tutorial is running.");

        // In these stages the player has just stolen the coins that are meant to pay for the island. A skip finishes the island for free,
        // so the player would keep these coins as well.
        call.Require(StageOf(call) is not (FreePlay or Finish), "The island comes first.");
        Enter(call, End);
        (player.Attacks, player.Steals) = (0, 0);
        call.Feature<BoardPlay>().Deal(call);
        if (player.Level == 1)
        {
            var village = call.State<VillageState>();
            player.Stars += village.Buildings.Sum(building => Building.TopLevel - building.BestLevel);
            village.Buildings = VillageState.Plots();
            player.Level++;
            player.Coins.Set(Math.Max(player.Coins.Total, numbers.Skip.Coins));
            player.Moves.Set(Math.Max(player.Moves.Total, numbers.Skip.Moves));
            call.Tell(new IslandFinished(1));
        }

        return new JsonObject
        {
            ["userLevel"] = player.Level,
            ["vexoCoins"] = player.Coins.Total,
            ["moves"] = player.Moves.Total,
            ["stars"] = player.Stars,
            ["shields"] = player.Shields.Total,
        };
    }

    TutorialSwap? SwapOf(int stage) => Array.Find(numbers.Swaps, swap => swap.Stage == stage);

    /// <summary>The guided swap of this stage, if it has one. Before the first match, it is the swap for that match.</summary>
    TutorialSwap? NextSwap(int stage) => SwapOf(Math.Max(stage, FirstMatch));

    // Sets up the board for this stage. Swaps that belong to earlier stages are replayed on it.
    void DealLesson(Call call, int stage)
    {
        if (NextSwap(stage) is null)
            return;

        var board = numbers.Boards.Last(board => board.Stage <= stage);
        var played = numbers.Swaps.Where(swap => swap.Stage >= board.Stage && swap.Stage < stage).Select(swap => swap.ToScript());
        call.Player.Board = call.Feature<BoardPlay>().Follow(call, board.ToRows(), played);
    }

    void Advance(Call call, int from, int to)
    {
        if (StageOf(call) == from)
            Enter(call, to);
    }

    void Enter(Call call, int stage)
    {
        // The client announces Leave after every build. While the player can pay for another building, the stage stays Build.
        if (stage == Leave && call.Buildable > 0)
            stage = Build;
        call.State<TutorialState>().Stage = stage == End ? 0 : stage;
        DealLesson(call, stage);
    }
}
