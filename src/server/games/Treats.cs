using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Week">
/// For each day, its possible prizes: the player gets the first that they can use. After the last day, the list begins again.
/// </param>
/// <param name="Pages">
/// Extra prizes on certain days of the streak, counted from 0. After the day of the last page, the streak begins again.
/// </param>
sealed record TreatNumbers(int Popsicles, Prize[][] Week, int[] RareDays, TreatPage[] Pages) : IChecked
{
    public int Days => Pages[^1].Day + 1;

    public void Check(NumberCheck check)
    {
        check.That(Week.Length > 0 && Week.All(day => day.Any(Plain)), "week: each day needs coins or moves to fall back on.");
        check.That(Pages.Length > 0 && Pages.Zip(Pages.Skip(1)).All(two => two.First.Day < two.Second.Day), "pages: the days must rise.");
    }

    static bool Plain(Prize prize) => prize.Gift is Gift.Coins or Gift.ExtraMoves;
}

sealed record TreatPage(int Day, Prize[] Prizes) : IChecked
{
    public void Check(NumberCheck check) => check.That(
        Day >= 0 && Prizes.Length is 1 or 2 && Prizes.All(prize => prize.Gift != Gift.PickAxe),
        "a page shows one or two prizes, and no pick-axes: the dig may be over by then.");
}

sealed class TreatState
{
    /// <summary>The current day of the cycle, counted from 0. It changes when the day ends, not when its treat is collected.</summary>
    public int Day { get; set; }
    public DateTime DayEnd { get; set; }
    public bool IsCollected { get; set; }

    /// <summary>
    /// By how many days the clock was set back since the current day of the cycle began. That many missed days are forgiven.
    /// </summary>
    public int Relived { get; set; }
    public int Popsicles { get; set; }

    /// <summary>The missed days of this cycle for which a popsicle was used.</summary>
    public List<int> Frozen { get; set; } = [];

    /// <summary>
    /// The days that were missed since the last daily prize, and for which a popsicle was used. Their extra prizes, if any, come with the
    /// next daily prize.
    /// </summary>
    public List<int> Owed { get; set; } = [];
}

/// <summary>The treat streak: a prize for each UTC day. A missed day uses up a popsicle; without one the streak begins again.</summary>
sealed class Treats(TreatNumbers numbers) : IFeature
{
    /// <summary>A treat that was on the screen at midnight can still be collected for this long.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromHours(1);

    public void Map(FeatureMap map)
    {
        map.State("treats", _ => new TreatState { Popsicles = numbers.Popsicles });
        map.Command("retention/get_retention_data", Describe);
        map.Command("retention/collect_rewards", Collect);
        map.Gives(Gift.Popsicle, (call, prize, message) =>
            message["amountAfter"] = call.State<TreatState>().Popsicles += (int)prize.Amount);
        map.Hear<TimePassed>((call, _) => CutDay(call, call.State<TreatState>()));
        map.Hear<LoggingIn>(Announce);
    }

    static DateTime Today(Call call) => (call.Now + Call.Grace).Date;

    static void CutDay(Call call, TreatState streak)
    {
        var end = call.Within(Today(call).AddDays(1) - call.Now, streak.DayEnd);
        (streak.Relived, streak.DayEnd) = (streak.Relived + (streak.DayEnd - end).Days, end);
    }

    static DateTime NextCollect(Call call, TreatState streak) => streak.IsCollected ? streak.DayEnd : call.Now.Date;

    Prize DailyPrize(Call call, int day) => Catalogue.Fit(call, numbers.Week[day % numbers.Week.Length])[0];

    IEnumerable<Prize> PagePrizes(Call call, IEnumerable<int> days) =>
        days.SelectMany(day => numbers.Pages.Where(page => page.Day == day)).SelectMany(page => Catalogue.Fit(call, page.Prizes));

    JsonArray Pages(Call call, Func<TreatPage, bool> which) => Wire.List(numbers.Pages.Where(which), page => new JsonObject
    {
        ["dayIndex"] = page.Day,
        ["treatStreakPrizeData"] = Prize.Show(Catalogue.Fit(call, page.Prizes)),
    });

    void Announce(Call call, LoggingIn login)
    {
        var streak = CaughtUp(call);
        login.User["isRetentionAvailableToCollect"] = !streak.IsCollected;
        login.User["treatStreakEndDate"] = NextCollect(call, streak);
    }

    JsonObject Describe(Call call)
    {
        call.RequireOpen(Gate.TreatStreak);
        var streak = CaughtUp(call);
        return new JsonObject
        {
            ["isSuccess"] = true,
            ["dayIndex"] = streak.Day,
            ["numberOfTotalDays"] = numbers.Days,
            ["popsicle"] = streak.Popsicles,
            ["daysPopsiclesUsed"] = Wire.List(streak.Frozen),
            ["rareRewardsDays"] = Wire.List(numbers.RareDays),
            ["dailyRewardsToCollect"] = Prize.Show([DailyPrize(call, streak.Day)]),
            ["treatStreakPrizes"] = Pages(call, page => page.Day >= streak.Day),
            ["treatStreakPrizesCollected"] = Pages(call, page => page.Day < streak.Day),
            ["isTreatStreakToCollect"] = !streak.IsCollected,
            ["retentionEndDate"] = NextCollect(call, streak),
        };
    }

    JsonObject Collect(Call call)
    {
        call.RequireOpen(Gate.TreatStreak);
        var streak = call.State<TreatState>();
        if (streak.IsCollected || call.Now > streak.DayEnd + Patience)
            CaughtUp(call);
        call.Require(!streak.IsCollected, "Today's treat is collected.");

        Prize[] daily = [DailyPrize(call, streak.Day), .. PagePrizes(call, streak.Owed)];
        (streak.IsCollected, streak.Owed) = (true, []);
        return new JsonObject
        {
            ["isSuccess"] = true,
            ["readMessagesResultDailyReward"] = call.Grant(daily, "daily_retention", Delivery.Answered),
            ["readMessagesResultTreatStreakReward"] = call.Grant(PagePrizes(call, [streak.Day]), "treat_page", Delivery.Pushed),
            ["treatStreakPrizes"] = Pages(call, page => page.Day >= streak.Day),
            ["retentionEndDate"] = streak.DayEnd,
        };
    }

    TreatState CaughtUp(Call call)
    {
        var streak = call.State<TreatState>();
        var today = Today(call);
        if (today >= streak.DayEnd)
        {
            var missed = (today - streak.DayEnd).Days - streak.Relived;
            MoveOn(streak, Math.Max(0, missed) + (streak.IsCollected ? 0 : 1));
            (streak.DayEnd, streak.IsCollected, streak.Relived) = (today.AddDays(1), false, 0);
        }

        // The cycle begins again after its last day. The stored day can also lie beyond the end, if the designers have shortened the cycle.
        if (streak.Day >= numbers.Days)
            (streak.Day, streak.Frozen) = (0, []);
        return streak;
    }

    // Popsicles are used only if there is one for every missed day. Missed days after the end of the cycle cost none, because the streak
    // begins again there anyway.
    void MoveOn(TreatState streak, int missed)
    {
        var due = streak.Day + (streak.IsCollected ? 1 : 0);
        if (due == 0 || missed > streak.Popsicles)
        {
            (streak.Day, streak.Frozen) = (0, []);
            return;
        }

        int[] covered = [.. Enumerable.Range(due, missed).Where(day => day < numbers.Days)];
        streak.Day = due + covered.Length;
        streak.Popsicles -= covered.Length;
        streak.Frozen.AddRange(covered);
        streak.Owed.AddRange(covered);
    }
}
