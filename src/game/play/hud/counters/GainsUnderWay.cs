using Vexo.App;
using Vexo.Services;
using static Vexo.Play.MatchData;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

/// <summary>
/// The coins, moves and shields of prizes that are still to land on their counters: the prize is held, on show or flying. Until then the
/// counters leave them out, although any answer of the server may bring a total that holds them already.
/// </summary>
public static class GainsUnderWay
{
    // Keyed by the grant's update count. A gain that has landed stays here with amount 0, so that a late copy of its message adds nothing.
    static readonly Dictionary<(AvailablePrizes Counter, int UpdateCount), Gain> Gains = [];
    static Winnings? _totalsAtLogin;

    public static event Action? Changed;

    /// <summary>The player's total without the gains that are still to land: what the counter shows.</summary>
    public static long? CountLanded(AvailablePrizes counter)
    {
        if (DataLayer.Instance.Winnings?.Of(counter).Total is not { } total)
            return null;

        foreach (var (key, gain) in Gains)
            if (key.Counter == counter && IsInTotal(key, gain))
                total -= gain.Amount;

        // The player may have spent some of them already.
        return Math.Max(0, total);
    }

    /// <summary>Whether a gain is still to come that the player's total doesn't hold yet.</summary>
    public static bool Any()
    {
        foreach (var (key, gain) in Gains)
            if (gain.Amount > 0 && !IsInTotal(key, gain))
                return true;

        return false;
    }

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

    /// <summary>Several prizes are shown as one, and land with it.</summary>
    public static void Merge(IEnumerable<Message> parts, Message sum)
    {
        foreach (var part in parts)
            Gains.Remove((part.giftType, part.UpdateCount));
        sum.AwaitLanding();
    }

    /// <summary>After a login the counters show its totals at once. Only these prizes are still to land.</summary>
    public static void KeepOnly(IEnumerable<Message> prizes)
    {
        foreach (var lost in Gains.Keys.Except(prizes.Select(prize => (prize.giftType, prize.UpdateCount))).ToArray())
            Gains.Remove(lost);
        _totalsAtLogin = DataLayer.Instance.Winnings;
        Guarded.Each(Changed);
    }

    // The answer yes is remembered: a bet sets the total's update count back to 0, although the total still holds the gain.
    static bool IsInTotal((AvailablePrizes Counter, int UpdateCount) key, Gain gain) =>
        gain.IsInTotal |= key.UpdateCount <= DataLayer.Instance.Winnings?.Of(key.Counter).UpdateCount;

    sealed class Gain(long amount)
    {
        public long Amount { get; set; } = amount;
        public bool IsInTotal { get; set; }
    }
}
