using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <param name="InsteadOfDeck">What a player who has no album yet gets instead of a card deck.</param>
sealed record ChallengeNumbers(double Hours, Challenge[] Tasks, Prize InsteadOfDeck) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.Positive(Hours);
        check.That(Tasks.Length > 0 && Tasks.All(task => task.Specials > 0), "tasks: needs some, of 1 special or more.");
    }
}

/// <summary>
/// A task: to make a number of special gems, such as rockets, by matches. In a move with a bet of 3, each gem counts as 3.
/// </summary>
sealed record Challenge(int Specials, Prize Prize);

sealed class ChallengeState
{
    public EventPeriod? Period { get; set; }

    /// <summary>
    /// The number of the period to which the current tasks belong. If a prize is due when a period ends, that period's tasks stay until the
    /// prize is collected.
    /// </summary>
    public int Run { get; set; }

    public int Paid { get; set; }
    public int Progress { get; set; }
}

/// <summary>A series of tasks, which restarts after some hours. The next task begins when the current one's prize is collected.</summary>
sealed class Challenges(ChallengeNumbers numbers) : IFeature
{
    const string CouponSource = "chaseChallengesTask";

    public void Map(FeatureMap map)
    {
        map.State<ChallengeState>("challenges");
        map.Command("challenges/get_chase_challenges_data", Describe);
        map.Command("challenges/complete_chase_task", Collect);
        map.Hear<TimePassed>(Roll);
        map.Hear<MovePlayed>(Count);
    }

    static string IdOf(ChallengeState state, int index) => $"{state.Run}-{index}";

    bool IsPrizeDue(ChallengeState state) => state.Paid < numbers.Tasks.Length && state.Progress >= numbers.Tasks[state.Paid].Specials;

    void Roll(Call call, TimePassed _)
    {
        if (!call.IsOpen(Gate.ChaseChallenges))
            return;
        var state = call.State<ChallengeState>();
        state.Period = state.Period?.Within(call, numbers.Hours);
        if (state.Period?.IsOver(call.Now) == false)
            return;

        var isFirst = state.Period is null;
        state.Period = EventPeriod.After(state.Period, call.Now, numbers.Hours);
        RestartIfBehind(state);
        if (!call.IsLogin && !isFirst)
            call.Push("update_chase_challenges_data", Describe(call));
    }

    void RestartIfBehind(ChallengeState state)
    {
        if (state.Run != state.Period!.Number && !IsPrizeDue(state))
            (state.Run, state.Paid, state.Progress) = (state.Period.Number, 0, 0);
    }

    void Count(Call call, MovePlayed move)
    {
        var state = call.State<ChallengeState>();
        var gain = move.Outcome.Waves.Sum(wave => wave.Count(feature => feature.Earned != Symbol.None)) * move.Bet;
        if (gain == 0 || state.Period is null || state.Paid >= numbers.Tasks.Length || IsPrizeDue(state))
            return;
        state.Progress = Math.Min(state.Progress + gain, numbers.Tasks[state.Paid].Specials);
        call.Push("update_chase_task_progress", Task(call, state, state.Paid));
    }

    JsonObject Collect(Call call)
    {
        var state = call.State<ChallengeState>();
        var (id, index) = (call.Request["activityLogID"].Text, state.Paid);
        call.Require(id == IdOf(state, index) && IsPrizeDue(state), "This challenge has no prize due.");

        (state.Paid, state.Progress) = (index + 1, 0);
        RestartIfBehind(state);
        return new JsonObject
        {
            ["completedTaskIndex"] = index,
            ["activityLogID"] = id,
            ["readMessagesResult"] = call.Grant(PrizeOf(call, index), CouponSource, Delivery.Pushed),
            ["chaseChallenges"] = Describe(call),
        };
    }

    Prize PrizeOf(Call call, int index) => numbers.Tasks[index].Prize.Usable(call, numbers.InsteadOfDeck);

    // Lists the tasks only up to the current one. The client shows the first unfinished task of the list: if later ones were listed, it
    // would skip a finished task whose prize is still due.
    JsonObject Describe(Call call)
    {
        call.RequireOpen(Gate.ChaseChallenges);
        var (state, count) = (call.State<ChallengeState>(), numbers.Tasks.Length);
        return new JsonObject
        {
            ["isActiveChaseChallenge"] = true,
            ["tasksList"] = Wire.List(Enumerable.Range(0, Math.Min(state.Paid + 1, count)), index => Task(call, state, index)),
            ["endDate"] = state.Period!.End,
            ["eventCounter"] = state.Period.Number,
            ["completedAll"] = state.Paid + (IsPrizeDue(state) ? 1 : 0) >= count,
            ["collectedAll"] = state.Paid >= count,
        };
    }

    JsonObject Task(Call call, ChallengeState state, int index) =>
        TaskRecord.Write(IdOf(state, index), numbers.Tasks[index].Specials, index - state.Paid, state.Progress, [PrizeOf(call, index)]);
}
