namespace Gemtide.Server.Rules;

/// <summary>What the board pays and drops. Only the server knows these.</summary>
public sealed record BoardOdds(Dictionary<FeatureKind, long> CoinsPerChip, double PackChancePerMove, int MostPacks, PackOdds[] Packs);

/// <summary>The amount is multiplied by the bet of the move that drops the pack.</summary>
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
