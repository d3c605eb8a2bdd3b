namespace Gemtide.Server;

/// <param name="CoinsByLevel">A base amount of coins for each level of the player. Attacks and steals bring a percentage of it.</param>
/// <param name="Neighbours">
/// How many captains (made-up players) can be drawn as targets or raiders: those whose stars are nearest to the player's.
/// </param>
sealed record RaidNumbers(long[] CoinsByLevel, int Neighbours, AttackNumbers Attack, StealNumbers Steal, RaiderNumbers Raiders) : IChecked
{
    public const int CoinStep = 100;

    public long Coins(Call call, int percent) =>
        CoinsByLevel[Math.Min(call.Player.Level, CoinsByLevel.Length) - 1] * percent / 100 / CoinStep * CoinStep;

    public Captain DrawNeighbour(Call call, long? otherThan = null)
    {
        var near = call.Captains.Where(captain => captain.Id != otherThan)
            .OrderBy(captain => Math.Abs(captain.Stars - call.Player.Stars)).Take(Neighbours).ToArray();
        return near[call.Random.Next(near.Length)];
    }

    public void Check(NumberCheck check)
    {
        check.That(CoinsByLevel.Length == check.Numbers<GameTuning>().Islands, "coinsByLevel: needs one entry for each island.");
        check.That(CoinsByLevel.All(coins => coins >= 100 * CoinStep), "coinsByLevel: from 10000 up.");
        check.Positive(Neighbours);
        check.That(Attack.HitPercents.Length > 0 && Attack.HitPercents.Append(Attack.BlockedPercent).Min() > 0, "attack: must always pay.");
        check.That(
            Steal.Beaches.Length > 0 && Steal.Beaches.All(beach => beach.Percents is { Length: 3 } all && all.Min() >= 0 && all.Sum() > 0),
            "steal.beaches: each needs 3 rewards, not all of them 0.");
        check.That(Steal.Vault.Length == 3 && Steal.Vault.All(prize => prize.Percent > 0), "steal.vault: needs 3 prizes above 0.");
        check.That(Raiders.AfterHours.Length <= 3 && Raiders.AfterHours.All(hours => hours > 0), "raiders.afterHours: at most 3, above 0.");
        check.That(
            Raiders.StolenPercents.Length > 0 && Raiders.StolenPercents.All(share => share is > 0 and <= 10),
            "raiders.stolenPercents: each from 1 to 10.");
    }
}

sealed record AttackNumbers(int[] HitPercents, int BlockedPercent, double ShieldChance, long TutorialCoins);

sealed record StealNumbers(BeachOdds[] Beaches, VaultOdds[] Vault);

sealed record BeachOdds(int[] Percents, int Weight) : Rules.IWeighted;

sealed record VaultOdds(int Percent, int Weight) : Rules.IWeighted;

/// <param name="AfterHours">How long the player must be away for a first, second and third raid.</param>
/// <param name="StrikeBackChance">The chance that a captain whom the player has attacked strikes back some minutes later.</param>
sealed record RaiderNumbers(
    double[] AfterHours, int[] StolenPercents, double StrikeBackChance, double StrikeBackMinutes, int HistoryLength);
