/*
 * Runs a game server on a temporary folder and plays it with a clock that moves only when the
 * player acts. Sit is the unit of play: it sets the clock, adds a Sitting, logs in, follows the
 * tutorial the first time, and then moves until no moves are left, collecting after each move and
 * building when they run out. Try and Do send the player's actions and charge their time. The
 * figures over Sittings make sense only after play, and Dispose stops the server.
 */
using System.Text.Json.Nodes;
using Gemtide.Server;

namespace Gemtide.Testing;

/// <summary>
/// Plays the game through the server's commands. Each action moves the clock by the time that it takes on the screen. The player starts
/// with the tutorial, always takes the best move, uses up the moves three times a day and collects everything that is free.
/// </summary>
sealed partial class SimulatedPlayer : IDisposable
{
    const int HoursBetweenSittings = 5;
    const double MoveSeconds = 3, PopupSeconds = 4, RaidSeconds = 10, BuildSeconds = 2, ShowSeconds = 10, HintSeconds = 5;

    static readonly DateTimeOffset FirstMorning = new(2030, 1, 1, 9, 0, 0, TimeSpan.Zero);

    readonly string _folder = Directory.CreateTempSubdirectory("gemtide-pace-").FullName;
    readonly SteppedClock _clock = new();
    readonly GameServer _server;
    readonly ContentFiles _content;
    /// <summary>
    /// The last answer with a board. Move reads its best move and replaces it, so get_board has to
    /// be asked before the first Move.
    /// </summary>
    JsonNode _board = new JsonObject();

    public SimulatedPlayer(string contentFolder, int seed)
    {
        _content = new ContentFiles(contentFolder);
        _server = GameServer.StartAsync(new ServerOptions
        {
            DataFolder = _folder,
            ContentFolder = contentFolder,
            Time = _clock,
            Seed = seed,
            NewPlayersGetTutorial = true,
        }).Result;
        _server.Ask("login/login_as_guest", new { mobileGuest = new { uid = "simulated" } }, id: 0);
    }

    /// <summary>
    /// The player's highest bet. If it is above 1, all boosts run, and the player buys moves at the start of each sitting.
    /// </summary>
    public int HighestBet { get; init; } = 1;

    public List<Sitting> Sittings { get; } = [];
    public List<Sitting> IslandsFinishedIn { get; } = [];
    public double MovesBackPerMove => (double)Sittings.Sum(each => each.MovesBack) / Sittings.Sum(each => each.MovesSpent);
    public double SwapsPerRaid => (double)Sittings.Sum(each => each.Swaps) / Sittings.Sum(each => each.Raids);
    /// <summary>
    /// Roughly the median without the first sitting, which has the tutorial. Of 9 sittings, 8 are
    /// sorted and the one at index 4 is taken. It needs at least three sittings.
    /// </summary>
    public double UsualLaterMinutes => Sittings.Skip(1).Select(each => each.Minutes).Order().ElementAt(Sittings.Count / 2);
    public int? FirstCollectionDay => Sittings.Find(each => each.Collections > 0)?.Day;
    public bool HasFinished => IslandsFinishedIn.Count == Sitting.Pace.Length;

    /// <summary>
    /// The share of sittings in which the player has both raided and built. Sittings after the last island was finished don't count.
    /// </summary>
    public double FullSittings => Sittings.Take(IslandsFinishedIn[^1].Number).Average(each => each is { Raids: > 0, Builds: > 0 } ? 1 : 0);

    Sitting Current => Sittings[^1];
    /// <summary>
    /// Asks the server on each access, so a value kept in a local is the state from before later
    /// commands.
    /// </summary>
    PlayerState Player => _server.ReadPlayer();

    public void PlayDays(int days)
    {
        while (Sittings.Count < days * Sitting.PerDay)
            Sit();
    }

    public void Sit()
    {
        // The fifth sitting has 4 before it, which gives day 1 and ofDay 1, so it begins on the
        // second day at 14:00. The clock is set, not advanced.
        var (day, ofDay) = Math.DivRem(Sittings.Count, Sitting.PerDay);
        var began = _clock.Now = FirstMorning.AddDays(day).AddHours(HoursBetweenSittings * ofDay);
        Sittings.Add(new Sitting(Sittings.Count + 1, Player.Level));
        _server.Ask("login/finish_login");
        _server.Ask("match_three_game/update_moves");
        // Read after the refill, so that moves regained between sittings don't count as won back.
        var before = Player;
        if (Sittings.Count == 1)
            FollowTutorial();
        if (HighestBet > 1)
            StockUp();

        _server.Ask("challenges/get_current_bar_task");
        CollectDailyGifts();
        for (_board = _server.Ask("match_three_game/get_board"); Player.Moves.Total > 0;)
        {
            // The next sitting sets the clock to its own start, so a longer one would make time
            // run backwards.
            if (_clock.Now > began.AddHours(HoursBetweenSittings))
                throw new InvalidOperationException("The moves never run out.");
            Move();
            // Finishing an island collects the gifts again, so the loop condition reads the player
            // afresh in case moves came with them.
            if (CollectWhatIsDue().Moves.Total == 0)
                BuildWhatCanBePaid();
        }

        Current.Minutes = (_clock.Now - began).TotalMinutes;
        // No moves are left here, so whatever was spent beyond the starting stock came in during
        // the sitting. With 50 at the start and 70 spent, 20 came back. StockUp has already
        // subtracted the bought ones.
        Current.MovesBack += Current.MovesSpent - before.Moves.Total;
        Current.CoinsEarned += Player.Coins.Total - before.Coins.Total;
    }

    /// <summary>Buys the store's most expensive item, and spends its coins on buildings.</summary>
    public void BuyAndBuild()
    {
        var prices = _content.Numbers<CatalogueNumbers>("catalogue").Products;
        Buy(_content.Numbers<StoreNumbers>("store").Items.MaxBy(item => prices[item.Product!])!);
        BuildWhatCanBePaid();
    }

    public void Dispose()
    {
        _server.DisposeAsync().AsTask().Wait();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Sends a command and returns its answer, or null if it was refused. A refusal takes no time.</summary>
    JsonNode? Try(double seconds, string path, object? fields = null)
    {
        var answer = _server.Ask(path, fields);
        // A refusal shows as an error or as isSuccess false. An answer without isSuccess counts as
        // accepted.
        if (answer["error"] is not null || (bool?)answer["isSuccess"] == false)
            return null;
        _clock.Now += TimeSpan.FromSeconds(seconds);
        return answer;
    }

    JsonNode Do(double seconds, string path, object? fields = null) =>
        Try(seconds, path, fields) ?? throw new InvalidOperationException($"{path} was refused in {Current}.");

    void FollowTutorial()
    {
        for (var steps = 0; Player.State<TutorialState>().Stage is > 0 and var stage; steps++)
        {
            if (steps > 100)
                throw new InvalidOperationException($"The tutorial is stuck at stage {stage}.");

            _clock.Now += TimeSpan.FromSeconds(HintSeconds);
            if (stage is 1 or 12)
            {
                BuildWhatCanBePaid();
            }
            else if (stage is 2 or 3 or 20 || Player.Moves.Total == 0)
            {
                // The player reports these stages as done. Without moves, a stage that would call
                // for one is passed over in the same way.
                Do(0, "player/update_tutorial", new { updateTutorial = new[] { new { name = "ftue", stage = stage + 1 } } });
            }
            else
            {
                _board = _server.Ask("match_three_game/get_board");
                Move();
                Raid(Player);
            }
        }
    }

    void StockUp()
    {
        var moves = _content.Numbers<StoreNumbers>("store").Items.Last(item => item.Prizes is [{ Gift: Gift.ExtraMoves }]);
        // With a highest bet of 5 and 50 as MaxMoves, packs are bought until the player has at
        // least 250. Each pack is taken off MovesBack, which evens out its moves when they are
        // spent.
        for (; Player.Moves.Total < HighestBet * Player.MaxMoves; Current.MovesBack -= moves.Prizes[0].Amount)
            Buy(moves);

        Prize[] boosts = [new(Gift.WinFrenzo, 60), new(Gift.CoinFrenzo, 60), new(Gift.BuildFrenzo, 60, Percent: 50)];
        _server.Run(call => call.Grant(boosts, null, Delivery.Answered));
    }

    void Buy(StoreItem item)
    {
        var purchaseData = new { storeProductType = CoinStore.Bought, storePriceId = item.Id, price = item.Product };
        var uniqID = (string?)Do(0, "vexo_store/verify_purchase_request", new { purchaseData })["uniqID"];
        var receipt = new JsonObject { ["transactionId"] = uniqID, ["productId"] = item.Product }.ToJsonString();
        Do(PopupSeconds, "vexo_store/excute_recipt", new { uniqID, receipt });
    }

    void Move()
    {
        var (from, to) = (_board["bestMove"]!["fromUI"]!, _board["bestMove"]!["toUI"]!);
        var bet = 1;
        // Last finds the highest allowed bet only if the bets are offered in rising order. Of 1,
        // 2, 5 and 10, a highest bet of 6 picks 5.
        if (HighestBet > 1)
            _server.Run(call => bet = call.Terms.Bets.Last(offered => offered <= HighestBet));
        _board = Do(MoveSeconds, BoardPlay.MovePath, new { amountOfMoves = bet, fromCell = Cell(from), toCell = Cell(to) });
        Current.Swaps++;
        Current.MovesSpent += bet;

        static object Cell(JsonNode at) => new { rowIndex = (int)at[0]!, colIndex = (int)at[1]! };
    }

    void Raid(PlayerState player)
    {
        if (player.Attacks > 0)
        {
            var buildings = Do(0, "village/get_random_target_before_attack")["buildings"]!.AsArray();
            var buildingIndex = buildings.First(one => (int)one!["level"]! > 0)!.GetElementIndex();
            Do(RaidSeconds, "village/attack_random_target", new { buildingIndex });
            Current.Raids++;
        }
        if (player.Steals > 0)
        {
            Do(0, "village/get_target_before_steal");
            Do(RaidSeconds, "village/steal");
            Current.Raids++;
        }
    }

    void BuildWhatCanBePaid()
    {
        while (true)
        {
            var player = Player;
            // Ties go to the lower index: levels 2, 1, 1 give index 1. So the buildings rise
            // evenly.
            var buildingIndex = player.State<VillageState>().Buildings.Index().MinBy(building => building.Item.Level).Index;
            if (Try(BuildSeconds, "village/build", new { buildingIndex, userLevel = player.Level }) is not { } answer)
                return;

            Current.Builds++;
            // The delta is negative when coins are spent, so this adds the price back. With 1,000
            // coins before, 900 spent and 300 left, Sit's difference of -700 becomes 200 earned.
            Current.CoinsEarned -= (long)answer["vexoCoinsDelta"]!;
            if (answer["isVillageUpgrade"] is null && answer["isLastIslandFinished"] is null)
                continue;

            IslandsFinishedIn.Add(Current);
            _clock.Now += TimeSpan.FromSeconds(2 * ShowSeconds);
            if (Player.State<TutorialState>().Stage == 0)
                CollectDailyGifts();
        }
    }

    sealed class SteppedClock : TimeProvider
    {
        public DateTimeOffset Now { get; set; } = FirstMorning;

        public override DateTimeOffset GetUtcNow() => Now;
    }
}
