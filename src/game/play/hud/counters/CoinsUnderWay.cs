using Vexo.App;

namespace Vexo.Play;

/// <summary>
/// Coins of prizes that the game has taken on and the player has yet to see land: they are held, on show or flying. Meanwhile any answer
/// may bring a total that holds them.
/// </summary>
public static class CoinsUnderWay
{
    // By the update count of each grant.
    static readonly Dictionary<int, long> Grants = [];
    static int _countedUpTo;

    public static event Action? Changed;

    /// <summary>The player's coins without those, which he may have spent already.</summary>
    public static long? LandedCoins => DataLayer.Instance.Winnings is { vexoCoins: { } total, vexoCoinsUpdateCount: var updateCount }
        ? Math.Max(0, total - Grants.Sum(grant => grant.Key <= updateCount ? grant.Value : 0))
        : null;

    public static void Await(int updateCount, long amount)
    {
        if (updateCount > _countedUpTo && Grants.TryAdd(updateCount, amount))
            Guarded.Each(Changed);
    }

    public static void Land(int updateCount)
    {
        if (Grants.Remove(updateCount))
            Guarded.Each(Changed);
    }

    /// <summary>A login's total is on the counter at once, and stays there, but for these prizes, which are still to be shown.</summary>
    public static void KeepOnly(IEnumerable<int> updateCounts)
    {
        foreach (var lost in Grants.Keys.Except(updateCounts).ToArray())
            Grants.Remove(lost);
        _countedUpTo = DataLayer.Instance.Winnings?.vexoCoinsUpdateCount ?? 0;
        Guarded.Each(Changed);
    }
}
