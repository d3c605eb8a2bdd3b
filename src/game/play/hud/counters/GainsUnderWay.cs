using Vexo.App;
using Vexo.Services;
using static Vexo.Play.MatchData;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

/// <summary>
/// Coins, moves and shields of prizes that the game has taken on and the player has yet to see land: they are held, on show or flying.
/// Meanwhile any answer may bring a total that holds them.
/// </summary>
public static class GainsUnderWay
{
    // By the update count of each grant. What has landed stays, as nothing: a copy of its message may come late.
    static readonly Dictionary<(AvailablePrizes Counter, int UpdateCount), Gain> Gains = [];
    static Winnings? _countedAtLogin;

    public static event Action? Changed;

    /// <summary>Notes which of those the player's total holds by now, and gives it without them. He may have spent them already.</summary>
    public static long? CountLanded(AvailablePrizes counter)
    {
        if (DataLayer.Instance.Winnings?.Of(counter) is not ({ } total, var updateCount))
            return null;

        foreach (var (key, gain) in Gains)
        {
            if (key.Counter != counter)
                continue;

            // Noted, since a bet makes a total without a count from one that holds the gain.
            gain.IsInTotal |= key.UpdateCount <= updateCount;
            total -= gain.IsInTotal ? gain.Amount : 0;
        }

        return Math.Max(0, total);
    }

    /// <summary>Some are in no total yet, or the server may have just granted some. Nobody should hear now that he lacks them.</summary>
    public static bool MayCome()
    {
        foreach (var gain in Gains.Values)
            if (gain is { Amount: > 0, IsInTotal: false })
                return true;

        return HttpProvider.IsAnyCommandUnderWay;
    }

    public static void Await(AvailablePrizes counter, int updateCount, long amount)
    {
        if (updateCount > (_countedAtLogin?.Of(counter).UpdateCount ?? 0) && Gains.TryAdd((counter, updateCount), new Gain(amount)))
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

    /// <summary>A login's totals are on the counters at once, and stay there, but for these prizes, which are still to be shown.</summary>
    public static void KeepOnly(IEnumerable<Message> prizes)
    {
        foreach (var lost in Gains.Keys.Except(prizes.Select(prize => (prize.giftType, prize.UpdateCount))).ToArray())
            Gains.Remove(lost);
        _countedAtLogin = DataLayer.Instance.Winnings;
        Guarded.Each(Changed);
    }

    sealed class Gain(long amount)
    {
        public long Amount { get; set; } = amount;
        public bool IsInTotal { get; set; }
    }
}
