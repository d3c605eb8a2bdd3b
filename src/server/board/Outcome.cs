namespace Gemtide.Server.Rules;

/// <summary>All that one move did: the features of each wave, the chips that fell into each column, the card pack it won.</summary>
public sealed record Outcome(IReadOnlyList<IReadOnlyList<Feature>> Waves, IReadOnlyList<IReadOnlyList<Chip>> Refills, Chip? Pack)
{
    /// <summary>Every chip that went, also one that a special took the place of. The client flies the same ones to the missions.</summary>
    public IReadOnlyList<Symbol> Removed { get; init; } = [];

    public long Coins => Waves.Sum(wave => wave.Sum(feature => feature.Coins));
    public bool IsMix => Waves[0][0].Kind >= FeatureKind.BombToBomb;

    /// <summary>The same move with its coins multiplied.</summary>
    public Outcome Times(int factor) => factor == 1 ? this : this with
    {
        Waves = [.. Waves.Select(wave => wave.Select(feature => feature with { Coins = feature.Coins * factor }).ToArray())],
    };
}

/// <summary>One match, blast or collected card pack. A match has a form, a rainbow's blast a colour.</summary>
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
