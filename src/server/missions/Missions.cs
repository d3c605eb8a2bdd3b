using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <param name="Hours">The time for all rounds together.</param>
/// <param name="InsteadOfDeck">What a player who has no album yet gets instead of a card deck.</param>
/// <param name="BarPicture">Replaces the built-in background of the bar.</param>
/// <param name="PopupPicture">Replaces the built-in background of the popup.</param>
sealed record MissionNumbers(double Hours, Mission[][] Rounds, Prize InsteadOfDeck, string? BarPicture = null, string? PopupPicture = null)
    : IChecked
{
    // The popup has room for only this many missions.
    const int MostMissions = 5;

    public void Check(NumberCheck check)
    {
        check.Positive(Hours);
        check.That(
            Rounds.Length > 0 && Rounds.All(round => round.Length is > 0 and <= MostMissions),
            $"rounds: needs some, each of 1 to {MostMissions} missions.");
        if (BarPicture != null)
            check.Picture(BarPicture);
        if (PopupPicture != null)
            check.Picture(PopupPicture);
    }
}

/// <summary>A mission to remove chips of one symbol. In a move with a bet of 3, each removed chip counts as 3.</summary>
sealed record Mission(Symbol Symbol, int Count, Prize[] Prizes) : IChecked
{
    public void Check(NumberCheck check) => check.That(
        Chip.Of(Symbol) is { IsColor: true } or { IsSpecial: true } && !check.Numbers<BoardRules>().Lacks(Symbol)
            && Count > 0 && Prizes.Length > 0,
        "needs a colour that falls or a special, a count and a prize.");
}

sealed class MissionState
{
    /// <summary>Null until the client first asks for the missions bar, after the tutorial. Moves before that don't count.</summary>
    public EventPeriod? Period { get; set; }

    /// <summary>The number of missions whose prizes the player has collected, over all rounds.</summary>
    public int Paid { get; set; }

    public int Progress { get; set; }
}

/// <summary>The missions bar. It shows one mission at a time. The next begins when the player collects the current one's prizes.</summary>
sealed class Missions(MissionNumbers numbers) : IFeature
{
    const string CouponSource = "barChallenges";

    readonly (int Round, Mission Mission)[] _all =
        [.. numbers.Rounds.SelectMany((round, index) => round.Select(mission => (index, mission)))];

    public void Map(FeatureMap map)
    {
        map.State<MissionState>("missions");
        map.Command("challenges/get_current_bar_task", DescribeCurrent);
        map.Command("challenges/get_bar_challenges_data", call => Describe(call, Begun(call)));
        map.Command("challenges/complete_bar_task", Pay);
        map.Hear<TimePassed>(Roll);
        map.Hear<MovePlayed>(Count);
        map.Hear<LoggingIn>(DescribeDesign);
    }

    static string IdOf(MissionState state, int index) => $"{state.Period!.Number}-{index}";

    bool IsPrizeDue(MissionState state) => state.Paid < _all.Length && state.Progress >= _all[state.Paid].Mission.Count;

    int Current(MissionState state) => Math.Min(state.Paid, _all.Length - 1);

    MissionState Begun(Call call)
    {
        var state = call.State<MissionState>();
        state.Period ??= EventPeriod.After(null, call.Now, numbers.Hours);
        return state;
    }

    void Roll(Call call, TimePassed _)
    {
        var state = call.State<MissionState>();
        state.Period = state.Period?.Within(call, numbers.Hours);
        if (state.Period?.IsOver(call.Now) == true && !IsPrizeDue(state))
            (state.Period, state.Paid, state.Progress) = (EventPeriod.After(state.Period, call.Now, numbers.Hours), 0, 0);
    }

    void Count(Call call, MovePlayed move)
    {
        var state = call.State<MissionState>();
        if (state.Period is null || state.Paid >= _all.Length)
            return;
        var mission = _all[state.Paid].Mission;
        var gain = move.Outcome.Removed.Count(symbol => symbol == mission.Symbol) * move.Bet;
        state.Progress = Math.Min(state.Progress + gain, mission.Count);

        // While a prize is due, every move tells the client of it, in case an earlier push was lost.
        if (IsPrizeDue(state))
            call.Push("update_bar_challenges_data", Describe(call, state));
        else if (gain > 0)
            call.Push("update_bar_task_progress", Task(call, state, state.Paid));
    }

    JsonObject Pay(Call call)
    {
        var state = Begun(call);
        call.Require(call.Request["activityLogID"].Text == IdOf(state, state.Paid) && IsPrizeDue(state), "This mission has no prize due.");

        var paid = state.Paid;
        (state.Paid, state.Progress) = (paid + 1, 0);
        var answer = Describe(call, state);
        answer["task"] = Task(call, state, paid);
        answer["task"]!["isCollectedRewardNow"] = true;
        answer["readMessagesResult"] = call.Grant(PrizesOf(call, paid), CouponSource, Delivery.Answered);
        return answer;
    }

    IEnumerable<Prize> PrizesOf(Call call, int index) =>
        _all[index].Mission.Prizes.Select(prize => prize.Usable(call, numbers.InsteadOfDeck));

    JsonObject DescribeCurrent(Call call)
    {
        var state = Begun(call);
        return Describe(call, state, [Current(state)]);
    }

    JsonObject Describe(Call call, MissionState state, IEnumerable<int>? listed = null)
    {
        var round = _all[Current(state)].Round;
        listed ??= Enumerable.Range(0, _all.Length).Where(index => _all[index].Round == round);
        return new JsonObject
        {
            ["isActiveBarChallenge"] = true,
            ["tasksList"] = Wire.List(listed, index => Task(call, state, index)),
            ["endDate"] = state.Period!.End,
            ["eventCounter"] = state.Period.Number,
            ["roundCounter"] = round + 1,
            ["numberOfRounds"] = numbers.Rounds.Length,
            ["completedAll"] = state.Paid + (IsPrizeDue(state) ? 1 : 0) >= _all.Length,
            ["collectedAll"] = state.Paid >= _all.Length,
        };
    }

    JsonObject Task(Call call, MissionState state, int index)
    {
        var mission = _all[index].Mission;
        var task = TaskRecord.Write(IdOf(state, index), mission.Count, index - state.Paid, state.Progress, PrizesOf(call, index));
        task["colorId"] = (int)mission.Symbol;
        return task;
    }

    void DescribeDesign(Call call, LoggingIn login) => login.User["barChallengesData"] = new JsonObject
    {
        ["isActiveBarChallenge"] = true,
        ["clientData"] = new JsonObject
        {
            ["eventDesign"] = new JsonArray(new JsonObject
            {
                ["eventName"] = "Missions",
                ["barBackgroundUrl"] = numbers.BarPicture is { } bar ? call.Picture(bar) : "",
                ["popupBackgroundUrl"] = numbers.PopupPicture is { } popup ? call.Picture(popup) : "",
            }),
        },
    };
}
