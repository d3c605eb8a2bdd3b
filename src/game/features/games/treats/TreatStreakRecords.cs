using Vexo.App;
using Vexo.Services;
using static Feature.TreatStreak.RewardTreatPage.RewardTreatPageStatus;

namespace Feature.TreatStreak;

public sealed class TreatStreakData : ConvertableObject
{
    /// <summary>
    /// The current day of the streak, counted from 0. It changes when the day ends, not when the day's treat is collected.
    /// </summary>
    public int dayIndex { get; set; }
    public int groupId { get; set; }
    public int popsicle { get; set; }
    public List<Message> dailyRewardsToCollect { get; set; } = [];

    /// <summary>The larger prizes that some days bring besides their daily treat. Days before today are left out.</summary>
    public List<TreatStreakPrize> treatStreakPrizes { get; set; } = [];
    public DateTime lastGetDate { get; set; }
    public List<int>? daysPopsiclesUsed { get; set; }
    public bool isSuccess { get; set; }
    public bool isTreatStreakToCollect { get; set; }
    public List<int> rareRewardsDays { get; set; } = [];
    public List<TreatStreakPrize> treatStreakPrizesCollected { get; set; } = [];
    public int numberOfTotalDays { get; set; }
    public DateTime? retentionEndDate { get; set; }

    public int GetTodayNumber() => dayIndex + 1;

    public string GetYesterdayNumber() => dayIndex > 0 ? $"{dayIndex}" : "";

    public Message? GetDailyPrize() => dailyRewardsToCollect.FirstOrDefault();

    public bool IsDayFrozeByPopsicles(int day) => daysPopsiclesUsed?.Contains(day) == true;

    public bool CheckDayIsRare(int day) => rareRewardsDays.Contains(day);

    public bool CheckTreatStreakToday() => treatStreakPrizes is [var next, ..] && next.dayIndex == dayIndex;

    /// <summary>
    /// The number of the first day that is shown. Days are shown in rows of four. From day 5 on, today is always in the second row.
    /// </summary>
    public int GetFirstPickUpDay() => dayIndex < 4 ? 1 : dayIndex / 4 * 4 - 3;

    public TreatStreakPickUpData GetPickUp(int dayNumber)
    {
        var day = dayNumber - 1;
        var status = day == dayIndex ? PickupStatus.Open
            : day > dayIndex ? PickupStatus.Locked
            : IsDayFrozeByPopsicles(day) ? PickupStatus.Froze
            : PickupStatus.Collected;
        return new TreatStreakPickUpData(
            day >= numberOfTotalDays ? dayNumber - numberOfTotalDays : dayNumber,
            status,
            day == dayIndex ? GetDailyPrize() : null,
            isRare: day >= dayIndex && CheckDayIsRare(day));
    }

    public IEnumerable<RewardTreatPageData> GetCollectedTreatPrizes() => treatStreakPrizesCollected.Select(page => page.As(Collected));

    public RewardTreatPageData? GetTodayTreatPrize() =>
        CheckTreatStreakToday() ? treatStreakPrizes[0].As(isTreatStreakToCollect ? Ready : Collected) : null;

    public IEnumerable<RewardTreatPageData> GetFutureTreatPrizes() =>
        treatStreakPrizes.Where(page => page.dayIndex != dayIndex).Select(page => page.As(Locked));
}

public sealed class TreatStreakPrize : ConvertableObject
{
    public int dayIndex { get; set; }
    public List<Message> treatStreakPrizeData { get; set; } = [];

    public RewardTreatPageData As(RewardTreatPage.RewardTreatPageStatus status) => new(dayIndex, status, treatStreakPrizeData);
}

public sealed class CollectResponse : ConvertableObject
{
    public bool isSuccess { get; set; }
    public List<Message>? readMessagesResultDailyReward { get; set; }
    public List<Message>? readMessagesResultTreatStreakReward { get; set; }
    public List<TreatStreakPrize>? treatStreakPrizes { get; set; }
    public DateTime? retentionEndDate { get; set; }
}

public enum PickupStatus { Locked, Open, Collected, Froze }

public sealed record TreatStreakPickUpData(int dayNumber, PickupStatus status, Message? pickupPrize, bool isRare);

/// <param name="dayNumber">The day of the streak, counted from 0.</param>
public sealed record RewardTreatPageData(int dayNumber, RewardTreatPage.RewardTreatPageStatus status, List<Message> availiblePrizes);
