namespace Gemtide.Server.Rules;

/// <summary>
/// All that one move has done: the matches and blasts of each wave, the chips that fell into each column, and the card pack that was won.
/// </summary>
public sealed record Outcome(IReadOnlyList<IReadOnlyList<Feature>> Waves, IReadOnlyList<IReadOnlyList<Chip>> Refills, Chip? Pack)
{
    /// <summary>The symbols of all chips that the move has removed. Missions and tournaments count them.</summary>
    public IReadOnlyList<Symbol> Removed { get; init; } = [];

    public long Coins => Waves.Sum(wave => wave.Sum(feature => feature.Coins));
    public bool IsMix => Waves[0][0].Kind >= FeatureKind.BombToBomb;

    /// <summary>The same outcome with its coins multiplied.</summary>
    public Outcome Times(int factor) => factor == 1 ? this : this with
    {
        Waves = [.. Waves.Select(wave => wave.Select(feature => feature with { Coins = feature.Coins * factor }).ToArray())],
    };
}

/// <summary>One match, one blast or one collected card pack.</summary>
public sealed record Feature(FeatureKind Kind, Cell Cell, long Coins)
{
    public Form? Form { get; init; }
    public Symbol Earned { get; init; }
    public Symbol Color { get; init; }
}

public enum FeatureKind
{
    DiscoBall,
    LineVertical,
    LineHorizontal,
    Bomb,
    Match3,
    Match4,
    Match5,
    CardPack,
    BombToBomb,
    DiscoBallToDiscoBall,
    LineToLine,
    LineToBomb,
    LineToDiscoBall,
    BombToDiscoBall,
}

/// <summary>How many cells a match has on each side of its centre.</summary>
public readonly record struct Form(int Top, int Right, int Bottom, int Left)
{
    public int Size => 1 + Top + Right + Bottom + Left;
    public bool HasRow => Right + Left >= 2;
    public bool HasColumn => Top + Bottom >= 2;

    public override string ToString() => $"{Top}{Right}{Bottom}{Left}";
}
