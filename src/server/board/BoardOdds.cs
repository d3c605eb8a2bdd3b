namespace Gemtide.Server.Rules;

/// <summary>
/// How many coins the player gets for removed chips, and how often card packs fall. The client doesn't get these numbers.
/// </summary>
public sealed record BoardOdds(Dictionary<FeatureKind, long> CoinsPerChip, double PackChancePerMove, int MostPacks, PackOdds[] Packs);

/// <summary>
/// How often a kind of card pack falls, and how much such a pack holds. This amount is multiplied by the bet of the move.
/// </summary>
public sealed record PackOdds(Symbol Kind, int Amount, int Weight) : IWeighted;

public interface IWeighted
{
    int Weight { get; }
}

static class WeightedDraw
{
    public static T Draw<T>(this Random random, IReadOnlyCollection<T> choices) where T : IWeighted
    {
        var ticket = random.Next(choices.Sum(choice => choice.Weight));
        return choices.First(choice => (ticket -= choice.Weight) < 0);
    }
}
