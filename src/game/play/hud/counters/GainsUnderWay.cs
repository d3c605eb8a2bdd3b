using Vexo.App;
using Vexo.Services;
using static Vexo.Play.MatchData;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

/// <summary>
/// The coins, moves and shields of prizes that have not reached their counters yet. The server's totals may already include them, so the
/// counters subtract them until they land.
/// </summary>
public static class GainsUnderWay
{
    // The server numbers the totals of each counter. UpdateCount is the number of the first total that includes the gain. A gain that has
    // landed stays here with amount 0, so that a late copy of its message isn't counted again.
    static readonly Dictionary<(AvailablePrizes Counter, int UpdateCount), Gain> Gains = [];
    static Winnings? _totalsAtLogin;

    public static event Action? Changed;

    /// <summary>What the counter shows: the player's total without the gains that are still to land.</summary>
    public static long? CountLanded(AvailablePrizes counter)
    {
        if (DataLayer.Instance.Winnings?.Of(counter).Total is not { } total)
            return null;

        foreach (var (key, gain) in Gains)
            if (key.Counter == counter && IsInTotal(key, gain))
                total -= gain.Amount;

        // The result could be negative, because the player may have spent some of these gains already.
        return Math.Max(0, total);
    }

    /// <summary>Whether a gain is on its way that the player's total doesn't include yet.</summary>
    public static bool Any()
    {
        foreach (var (key, gain) in Gains)
            if (gain.Amount > 0 && !IsInTotal(key, gain))
                return true;

        return false;
    }

    /// <summary>Whether the player may still get coins or moves: a gain is on its way, or an unanswered request may bring one.</summary>
    public static bool MayCome() => Any() || HttpProvider.IsAnyCommandUnderWay;

    public static void Await(AvailablePrizes counter, int updateCount, long amount)
    {
        if (updateCount > (_totalsAtLogin?.Of(counter).UpdateCount ?? 0) && Gains.TryAdd((counter, updateCount), new Gain(amount)))
            Guarded.Each(Changed);
    }

    public static void Land(AvailablePrizes counter, int updateCount)
    {
        if (Gains.GetValueOrDefault((counter, updateCount)) is not { Amount: > 0 } gain)
            return;

        gain.Amount = 0;
        Guarded.Each(Changed);
    }

    /// <summary>Replaces several prizes by the one prize that is shown for them all.</summary>
    public static void Merge(IEnumerable<Message> parts, Message sum)
    {
        foreach (var part in parts)
            Gains.Remove((part.giftType, part.UpdateCount));
        sum.AwaitLanding();
    }

    /// <summary>
    /// Forgets all gains except those of these prizes. Called after a login, when the counters show the new totals at once.
    /// </summary>
    public static void KeepOnly(IEnumerable<Message> prizes)
    {
        foreach (var lost in Gains.Keys.Except(prizes.Select(prize => (prize.giftType, prize.UpdateCount))).ToArray())
            Gains.Remove(lost);
        _totalsAtLogin = DataLayer.Instance.Winnings;
        Guarded.Each(Changed);
    }

    // Once true, the result must stay true. Each move sets the update count of the player's moves to 0, and the comparison alone would then
    // be false again.
    static bool IsInTotal((AvailablePrizes Counter, int UpdateCount) key, Gain gain) =>
        gain.IsInTotal |= key.UpdateCount <= DataLayer.Instance.Winnings?.Of(key.Counter).UpdateCount;

    sealed class Gain(long amount)
    {
        public long Amount { get; set; } = amount;
        public bool IsInTotal { get; set; }
    }
}
