using Vexo.App;

namespace Vexo.Play;

/// <summary>
/// Coins that the server has booked and the player has yet to see land, from the moment their message is read, however long they wait
/// behind popups. Meanwhile any answer may bring a total that holds them.
/// </summary>
public static class CoinsUnderWay
{
    // By the update count of each grant. What has landed stays, as nothing: a copy of its message may come late.
    static readonly Dictionary<int, long> Grants = [];

    public static event Action? Changed;

    /// <summary>The player's coins without those.</summary>
    public static long? LandedCoins => DataLayer.Instance.Winnings is { vexoCoins: { } total, vexoCoinsUpdateCount: var updateCount }
        ? total - Grants.Sum(grant => grant.Key <= updateCount ? grant.Value : 0)
        : null;

    public static void Await(int updateCount, long amount)
    {
        if (updateCount > 0 && Grants.TryAdd(updateCount, amount))
            Guarded.Each(Changed);
    }

    public static void Land(int updateCount)
    {
        if (Grants.GetValueOrDefault(updateCount) == 0)
            return;

        Grants[updateCount] = 0;
        Guarded.Each(Changed);
    }

    /// <summary>Several grants are shown as one prize, and land with it.</summary>
    public static void Merge(IEnumerable<int> updateCounts, int into)
    {
        foreach (var part in updateCounts.Where(part => part != into && Grants.ContainsKey(part)))
        {
            Grants[into] = Grants.GetValueOrDefault(into) + Grants[part];
            Grants[part] = 0;
        }
    }

    public static void Reset()
    {
        Grants.Clear();
        Guarded.Each(Changed);
    }
}
