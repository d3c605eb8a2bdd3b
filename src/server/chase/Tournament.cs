/*
 * Runs a repeating tournament in which play advances tasks, tasks give points, and points decide
 * gifts and a rank among computed rivals. The handlers registered in Map share one TournamentState
 * per call: Roll opens and closes periods as time passes, Count adds progress and points, and the
 * collect commands pay out. Course turns the point sum into rounds and gifts, and Rivals
 * recomputes the captains' points from the seed and the elapsed share, so no rival's points are
 * stored. Roll has to set a period before the tournament can be described, because the describing
 * methods read its end without a null check.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

sealed class TournamentState
{
    /// <summary>
    /// Null until Roll opens the first tournament; Count ignores play until then.
    /// </summary>
    public EventPeriod? Period { get; set; }
    /// <summary>
    /// Drawn once per tournament. The rivals are recomputed from it, so changing it midway would
    /// replace them and their points.
    /// </summary>
    public int Seed { get; set; }
    public int Points { get; set; }
    /// <summary>
    /// How many entries of Course.GiftsPassed have been granted, counted over all rounds. It counts
    /// gifts, not the prizes inside them.
    /// </summary>
    public int GiftsCollected { get; set; }

    /// <summary>How much of each task is done. The key is the task's text.</summary>
    public Dictionary<string, int> Progress { get; set; } = [];

    /// <summary>The ended tournaments whose prizes the player hasn't collected yet, the oldest first.</summary>
    public List<TournamentResult> Results { get; set; } = [];
}

/// <summary>
/// Rank and prizes are settled when the tournament closes, so they no longer depend on the state,
/// which is reset for the next one.
/// </summary>
sealed record TournamentResult(string Id, int Rank, int Points, Prize[] Prizes);

/// <summary>The tournament: tasks win points, points win gifts, and at the end the rank among made-up rivals wins a prize.</summary>
sealed class Tournament(TournamentNumbers numbers) : IFeature
{
    const int NoTournament = 1;

    readonly Course _course = new(numbers);

    public void Map(FeatureMap map)
    {
        map.State<TournamentState>("tournament");
        map.Command("challenges/get_chase_tournaments_data", call =>
            call.IsOpen(Gate.ChaseTournament) ? Describe(call) : new JsonObject { ["code"] = NoTournament });
        map.Command("challenges/collect_chase_tournaments_rewards", CollectGifts);
        map.Command("challenges/collect_chase_tournaments_ranking_rewards", CollectResult);
        map.Hear<TimePassed>(Roll);
        map.Hear<LoggingIn>(DescribeLogin);
        map.Hear<MovePlayed>((call, move) =>
            Count(call, task => task.Symbols is { } symbols ? move.Outcome.Removed.Count(symbols.Contains) * move.Bet : 0));
        map.Hear<AttackMade>((call, _) => Count(call, task => task.Deed == Deed.Attack ? 1 : 0));
        map.Hear<StealMade>((call, _) => Count(call, task => task.Deed == Deed.Steal ? 1 : 0));
    }

    /// <summary>
    /// Writes into the profile it is given and returns that same object. A JSON node can have only
    /// one parent, so each row needs a profile object of its own.
    /// </summary>
    static JsonObject Row(JsonObject profile, int rank, int points, IEnumerable<Prize> prizes, bool isPlayer)
    {
        profile["rank"] = rank;
        profile["points"] = points;
        profile["isCurrentPlayer"] = isPlayer;
        profile["availablePrizesData"] = Prize.Show(prizes);
        return profile;
    }

    /// <summary>
    /// A missing period passes the IsOver test below, since null is not equal to false, so the
    /// first call opens a tournament.
    /// </summary>
    void Roll(Call call, TimePassed _)
    {
        if (!call.IsOpen(Gate.ChaseTournament))
            return;
        var state = call.State<TournamentState>();
        state.Period = state.Period?.Within(call, numbers.Hours);
        if (state.Period?.IsOver(call.Now) == false)
            return;

        // Must be worked out before the period is replaced below. Nothing is pushed during a
        // login, where DescribeLogin lists the results instead.
        var isNews = !call.IsLogin && state.Period is not null;
        // A player without points gets no result, and so no rank prize. Points above 0 also imply
        // a period, because Count adds none without one; Close relies on that.
        if (state.Points > 0)
        {
            // Close reads the old seed, points, gift count and period number, so it has to run
            // before they are reset.
            state.Results.Add(Close(call, state));
            if (isNews)
                call.Push("send_chase_tournaments_rank", Describe(call, state.Results[^1]));
        }
        state.Period = EventPeriod.After(state.Period, call.Now, numbers.Hours);
        state.Seed = call.Random.Next();
        state.Points = 0;
        state.GiftsCollected = 0;
        state.Progress = [];
        if (isNews)
            call.Push("get_chase_tournaments_data", Describe(call));
    }

    TournamentResult Close(Call call, TournamentState state)
    {
        // A share of 1 gives the rivals' final points, however late after the end this runs.
        var rank = RankAmong(Rivals.At(1, state.Seed, numbers.Rivals, call.Captains), state.Points);
        // Gifts that were reached but not collected are added to the rank prizes, so they survive
        // the reset.
        var prizes = Prize.Join(RankPrizes(call, rank).Concat(GiftsDue(call, state)));
        return new TournamentResult($"{call.Player.Id}-{state.Period!.Number}", rank, state.Points, prizes);
    }

    /// <summary>
    /// The function gives how much one task gains from the event, and 0 for a task that the event
    /// doesn't concern.
    /// </summary>
    void Count(Call call, Func<TournamentTask, int> gainOf)
    {
        var state = call.State<TournamentState>();
        if (state.Period is null || !call.IsOpen(Gate.ChaseTournament))
            return;
        var before = state.Points;
        // Tasks repeat, and the remainder carries over. With a count of 10, progress 7 and a gain
        // of 15, the sum 22 completes the task twice and leaves 2.
        foreach (var task in numbers.Tasks.SelectMany(panel => panel))
        {
            (var times, state.Progress[task.Text]) = Math.DivRem(state.Progress.GetValueOrDefault(task.Text) + gainOf(task), task.Count);
            state.Points += times * task.Points;
        }
        // Progress that completes no task is kept, but isn't pushed.
        if (state.Points == before)
            return;

        // If the client gets steps for its progress bar, it interrupts play for some seconds to show them, and then collects the gifts. So
        // it gets steps only when a gift is due.
        var isGiftDue = GiftsDue(call, state).Length > 0;
        call.Push("update_complete_task_chase_tournaments", new JsonObject
        {
            ["totalPointsReceived"] = state.Points - before,
            ["playerRank"] = PlayerRow(call, state),
            ["isAvailablePrizeToCollect"] = isGiftDue,
            ["chaseTournamentsRoundsListClientData"] = isGiftDue ? _course.Steps(before, state.Points) : [],
        });
    }

    JsonObject CollectGifts(Call call)
    {
        var state = call.State<TournamentState>();
        // The grant has to come before the count is raised, or GiftsDue would find nothing.
        var messages = call.Grant(GiftsDue(call, state), "chase_complete_stage", Delivery.Answered);
        state.GiftsCollected = _course.GiftsPassed(state.Points).Length;
        // The messages appear twice in the answer, and a JSON node can't have two parents, hence
        // the clone.
        return new JsonObject { ["availablePrizesAfterMerge"] = messages.DeepClone(), ["readMessagesResults"] = messages };
    }

    JsonObject CollectResult(Call call)
    {
        var results = call.State<TournamentState>().Results;
        var result = results.Find(result => result.Id == call.Request["uniqID"].Text);
        call.Require(result is not null, "This tournament has no prize due.");
        // Once removed, the result can't be found by a second request with the same id.
        results.Remove(result);
        return new JsonObject
        {
            ["readMessagesResult"] = call.Grant(result.Prizes, "chase_rank", Delivery.Pushed),
            ["chaseTournamentsRankingData"] = Describe(call, result),
        };
    }

    /// <summary>
    /// Skipping by count works because gifts are passed in a fixed order: the percents rise within
    /// a round, and a round gains points only when the one before is full.
    /// </summary>
    Prize[] GiftsDue(Call call, TournamentState state) =>
        Catalogue.FitTogether(call, _course.GiftsPassed(state.Points).Skip(state.GiftsCollected).SelectMany(gift => gift));

    /// <summary>
    /// Ranks count from 1. Rank 0, which a locked player has, and ranks beyond the list give no
    /// prizes.
    /// </summary>
    Prize[] RankPrizes(Call call, int rank) =>
        Catalogue.FitTogether(call, numbers.RankPrizes.ElementAtOrDefault(rank - 1) ?? []);

    // With equal points, the player ranks before the rivals.
    static int RankAmong((Captain, int Points)[] rivals, int points) => 1 + rivals.Count(rival => rival.Points > points);

    (Captain Captain, int Points)[] RivalsNow(Call call, TournamentState state) =>
        Rivals.At(1 - (state.Period!.End - call.Now).TotalHours / numbers.Hours, state.Seed, numbers.Rivals, call.Captains);

    /// <summary>
    /// The player stays unranked until the first round is complete.
    /// </summary>
    bool IsLocked(TournamentState state) => _course.CompletedRounds(state.Points) == 0;

    JsonObject PlayerRow(Call call, TournamentState state)
    {
        var rank = IsLocked(state) ? 0 : RankAmong(RivalsNow(call, state), state.Points);
        return Row(call.Player.Profile(), rank, state.Points, RankPrizes(call, rank), isPlayer: true);
    }

    /// <summary>
    /// Rivals from the player's rank onwards move down by one. If the player is third, the rivals
    /// at indexes 0, 1 and 2 get ranks 1, 2 and 4, and the player's row goes in at index 2.
    /// </summary>
    JsonArray Leaderboard(Call call, TournamentState state)
    {
        var rivals = RivalsNow(call, state);
        var own = RankAmong(rivals, state.Points);
        var rows = Wire.List(rivals.Index(), rival =>
        {
            var rank = rival.Index + (rival.Index + 1 < own ? 1 : 2);
            return Row(rival.Item.Captain.Profile(), rank, rival.Item.Points, RankPrizes(call, rank), isPlayer: false);
        });
        rows.Insert(own - 1, PlayerRow(call, state));
        return rows;
    }

    JsonObject Describe(Call call)
    {
        var state = call.State<TournamentState>();
        // These differ once all rounds are done. With three rounds, completed is then 3 while
        // round stays 2, so the bar shows the last round as full.
        var (round, completed) = (_course.RoundAt(state.Points), _course.CompletedRounds(state.Points));
        return new JsonObject
        {
            ["endDate"] = state.Period!.End,
            ["numberOfTotalRounds"] = _course.Rounds,
            ["currentRound"] = completed,
            ["isCompletedAllRounds"] = completed == _course.Rounds,
            ["isLockedRound"] = IsLocked(state),
            ["currentRoundPoints"] = _course.PointsIn(round, state.Points),
            ["totalRoundPointsToComplete"] = numbers.Rounds[round].Points,
            ["locationOnMainBar"] = _course.PercentOf(round, state.Points),
            ["rewardsMainBar"] = _course.GiftPoints(),
            ["lastRoundPrize"] = Prize.Show(Catalogue.FitTogether(call, numbers.Rounds[^1].Gifts[^1])),
            ["lastRoundPrizeChestRarity"] = (int)numbers.ChestColour,
            ["tasksCategories"] = Wire.List(numbers.Tasks, panel => Wire.List(panel, task => Describe(task, state))),
            ["playerRank"] = PlayerRow(call, state),
            ["leaderboard"] = IsLocked(state) ? [] : Leaderboard(call, state),
            ["clientData"] = Design(call),
        };
    }

    static JsonObject Describe(TournamentTask task, TournamentState state)
    {
        // Count keeps the progress below the task's count, so this is at least 1. An untouched
        // task shows its plain text; 4 done of 10 adds "(6 left)".
        var left = task.Count - state.Progress.GetValueOrDefault(task.Text);
        return new JsonObject
        {
            ["text"] = left < task.Count ? $"{task.Text} ({left} left)" : task.Text,
            ["pointsReward"] = task.Points,
            ["num"] = task.Count,
            ["numLeft"] = left,
        };
    }

    JsonObject Describe(Call call, TournamentResult result)
    {
        var record = Row(call.Player.Profile(), result.Rank, result.Points, result.Prizes, isPlayer: true);
        record["uniqID"] = result.Id;
        record["clientData"] = Design(call);
        return record;
    }

    /// <summary>
    /// Relies on Roll having set the period before the login is described.
    /// </summary>
    void DescribeLogin(Call call, LoggingIn login)
    {
        if (!call.IsOpen(Gate.ChaseTournament))
            return;
        var state = call.State<TournamentState>();
        login.User["chaseLoginData"] = new JsonObject
        {
            ["chaseTournamentsEndDate"] = state.Period!.End,
            ["chaseTournamentsRankingRewards"] = Wire.List(state.Results, result => Describe(call, result)),
            ["chasePlayerRank"] = PlayerRow(call, state),
            ["clientData"] = Design(call),
        };
    }

    JsonObject Design(Call call)
    {
        var design = new JsonObject { ["eventName"] = numbers.Name, ["optionalChaseTournamentPopupText"] = numbers.Motto };
        foreach (var (key, picture) in numbers.Pictures)
            design[key] = call.Picture(picture);
        return new JsonObject { ["eventDesign"] = new JsonArray(design) };
    }
}
