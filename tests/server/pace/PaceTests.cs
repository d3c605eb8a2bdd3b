using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

/// <summary>A player who takes the best move at bet 1, uses up the moves three times a day and collects what is due.</summary>
public sealed class PaceTests(ITestOutputHelper output) : ServerFixture
{
    const int SittingsPerDay = 3;
    const int SecondsPerMove = 5;

    /// <summary>The sitting in which each island should be finished.</summary>
    static readonly int[] Pace = [1, 1, 3, 6, 12, 21, 33, 48];

    readonly List<int> _finishedIn = [];
    int _sitting;
    int? _firstCollectionIn;

    protected override bool HasRaids => true;

    [Fact]
    public async Task The_islands_are_finished_at_the_pace_of_the_design()
    {
        var start = Clock.Now;
        for (_sitting = 1; _finishedIn.Count < Pace.Length && _sitting <= 2 * Pace[^1]; _sitting++)
        {
            var (day, ofDay) = Math.DivRem(_sitting - 1, SittingsPerDay);
            var began = Clock.Now = start.AddDays(day).AddHours(5 * ofDay);
            await LogIn();
            var earned = PlayUntilOutOfMoves();
            output.WriteLine($"sitting {_sitting}: {(Clock.Now - began).TotalMinutes:0} min, {earned:N0} coins");
        }

        output.WriteLine($"islands in sittings {string.Join(", ", _finishedIn)}; first collection in {_firstCollectionIn}");
        Assert.Equal(Pace.Length, _finishedIn.Count);
        Assert.All(Pace.Zip(_finishedIn), pair => Assert.InRange(pair.Second, pair.First * 2 / 3, (pair.First * 4 + 2) / 3));
    }

    long PlayUntilOutOfMoves()
    {
        var (coins, spent, end) = (Server.ReadPlayer().Coins.Total, 0L, Clock.Now.AddHours(2));
        Server.Ask("challenges/get_current_bar_task");
        PlayDailyGames();
        Server.Ask("match_three_game/update_moves");
        for (var board = Server.Ask("match_three_game/get_board"); Server.ReadPlayer().Moves.Total > 0;)
        {
            Clock.Now += TimeSpan.FromSeconds(SecondsPerMove);
            Assert.True(Clock.Now < end, "The moves never run out.");
            var (from, to) = (board["bestMove"]!["fromUI"]!, board["bestMove"]!["toUI"]!);
            board = Server.Ask("match_three_game/move", new { amountOfMoves = 1, fromCell = Cell(from), toCell = Cell(to) });
            CollectWhatIsDue();
            if (Server.ReadPlayer().Moves.Total == 0)
                spent += BuildWhatCanBePaid();
        }
        return Server.ReadPlayer().Coins.Total + spent - coins;

        static object Cell(JsonNode at) => new { rowIndex = (int)at[0]!, colIndex = (int)at[1]! };
    }

    // What isn't due is refused. Tumbo wakes at the eighth stop, and every other tile that is dug misses.
    void PlayDailyGames()
    {
        Server.Ask("retention/collect_rewards");
        Server.Ask("party_time/collect_party_time_prize", new { collectIndex = 0 });
        State<FriendsState>().Requests.ForEach(friendUserId => Server.Ask("player/accept_friend_request", new { friendUserId }));
        for (var stop = 0; stop < 8; stop++)
            Server.Ask("tumbo/click_tumbo", new { clickIndex = stop % 7 });
        Server.Ask("tumbo/collect_tumbo_rewards");
        while (State<DigState>() is { PickAxes: > 0, Site: var site } && !site.IsCleared())
        {
            var buried = site.Finds.SelectMany(find => find.Cells());
            var any = Enumerable.Range(0, site.Size * site.Size).Select(tile => (Row: tile / site.Size, Column: tile % site.Size));
            var (rowIndex, colIndex) = (site.Dug.Count % 2 == 0 ? buried : any).First(cell => !site.IsDug(cell.Row, cell.Column));
            Server.Ask("dig/dig", new { rowIndex, colIndex });
            Server.Ask("dig/complete_dig_stage");
        }
    }

    void CollectWhatIsDue()
    {
        var player = Server.ReadPlayer();
        if (player.NextRefill <= Clock.Now)
            Server.Ask("match_three_game/update_moves");
        if (player.Claws.Count > 0)
            Server.Ask("match_three_game/collect_claw");
        if (player.Attacks > 0)
        {
            var buildings = Server.Ask("village/get_random_target_before_attack")["buildings"]!.AsArray();
            var buildingIndex = buildings.First(one => (int)one!["level"]! > 0)!.GetElementIndex();
            Server.Ask("village/attack_random_target", new { buildingIndex });
        }
        if (player.Steals > 0)
        {
            Server.Ask("village/get_target_before_steal");
            Server.Ask("village/steal");
        }
        if (player.Outbox.Exists(push => push.Name == "update_bar_challenges_data"))
        {
            var task = Server.Ask("challenges/get_current_bar_task")["tasksList"]![0]!;
            Server.Ask("challenges/complete_bar_task", new { activityLogID = (string?)task["activityLogID"] });
        }
        CollectEventPrizes(player);
        if (player.State<AlbumState>().Unopened.Count > 0)
            VisitAlbum();
        if (player.Outbox.Count > 0)
            Server.ChangePlayer(heard => heard.Outbox.Clear());
    }

    void CollectEventPrizes(PlayerState player)
    {
        foreach (var push in player.Outbox)
        {
            if (push.Name == "update_chase_task_progress" && (bool)push.Data["isComplete"]!)
                Server.Ask("challenges/complete_chase_task", new { activityLogID = (string?)push.Data["activityLogID"] });
            if (push.Name == "update_complete_task_chase_tournaments" && (bool)push.Data["isAvailablePrizeToCollect"]!)
                Server.Ask("challenges/collect_chase_tournaments_rewards");
        }
        foreach (var result in player.State<TournamentState>().Results)
        {
            output.WriteLine($"tournament: rank {result.Rank} with {result.Points} points");
            Server.Ask("challenges/collect_chase_tournaments_ranking_rewards", new { uniqID = result.Id });
        }
    }

    void VisitAlbum()
    {
        Server.ChangePlayer(player => player.State<AlbumState>().Unopened.Clear());
        Server.Ask("album/convert_all_duplicate_stamps_to_points");
        for (var collectionId = 1; collectionId <= 6; collectionId++)
        {
            if ((bool)Server.Ask("album/complete_collection", new { collectionId })["isSuccess"]!)
                _firstCollectionIn ??= _sitting;
        }
    }

    long BuildWhatCanBePaid()
    {
        for (var spent = 0L; ;)
        {
            var (player, buildings) = (Server.ReadPlayer(), State<VillageState>().Buildings);
            var lowest = buildings.Index().MinBy(building => building.Item.Level).Index;
            var answer = Server.Ask("village/build", new { buildingIndex = lowest, userLevel = player.Level });
            if (answer["error"] != null)
                return spent;

            spent -= (long)answer["vexoCoinsDelta"]!;
            if (_finishedIn.Count < player.Level && answer["buildings"]!.AsArray().All(one => (int)one!["level"]! == Building.TopLevel))
                _finishedIn.Add(_sitting);
        }
    }
}
