using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>The numbers that many features need: the board's rules, which the client uses too, and game.json.</summary>
public sealed record Tuning(BoardRules Rules, GameTuning Game)
{
    public static Tuning Load(string contentFolder) => Load(new ContentFiles(contentFolder));

    internal static Tuning Load(ContentFiles content) =>
        new(content.Read<BoardRules>("rules/board.json"), content.Numbers<GameTuning>("game"));
}

/// <param name="Islands">The number of islands, and so the highest level: a player's level is the number of the island being built.</param>
/// <param name="PraiseFromWaves">
/// How many waves a cascade needs for each grade of praise. A wave is one round of matches and blasts.
/// </param>
/// <param name="ClawPrizes">
/// For each card pack of the kind "claw", one of these prizes is drawn and multiplied by the pack's amount.
/// </param>
public sealed record GameTuning(
    int Islands,
    NewPlayerTuning NewPlayer,
    MovesTuning Moves,
    BoardOdds Board,
    int[] PraiseFromWaves,
    int PraiseForMix,
    Prize[] ClawPrizes,
    Dictionary<Gate, int> FeatureLevels) : IChecked
{
    const int Never = 999;

    public void Check(NumberCheck check)
    {
        check.That(ClawPrizes.Length > 0, "clawPrizes: the claw needs a prize.");
        foreach (var gate in Enum.GetValues<Gate>())
        {
            var level = FeatureLevels.GetValueOrDefault(gate);
            check.That(level == Never || (level >= 1 && level <= Islands), $"featureLevels.{gate}: needs an island's level, or {Never}.");
        }
        foreach (var kind in Enum.GetValues<FeatureKind>().Where(kind => kind != FeatureKind.CardPack))
            check.That(Board.CoinsPerChip.GetValueOrDefault(kind) > 0, $"board.coinsPerChip.{kind}: must be above 0.");
        foreach (var (index, pack) in Board.Packs.Index())
            check.That(
                pack.Kind is >= Symbol.Steal and <= Symbol.Claw && pack.Amount > 0,
                $"board.packs[{index}]: needs a pack's kind and an amount.");
    }
}

public sealed record NewPlayerTuning(string Name, long Coins, int Moves, int MaxMoves, int Shields, int MaxShields, bool IsDev)
{
    internal PlayerState Create(DateTime now) => new()
    {
        Name = Name,
        Created = now,
        Coins = new Tally { Total = Coins },
        Moves = new Tally { Total = Moves },
        Shields = new Tally { Total = Shields },
        MaxMoves = MaxMoves,
        MaxShields = MaxShields,
        IsDev = IsDev,
    };
}

public sealed record MovesTuning(int MovesPerRefill, int MinutesPerRefill, BetOption[] Bets) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(MovesPerRefill > 0 && MinutesPerRefill > 0, "a refill needs moves and minutes.");
        check.That(Bets is [{ Bet: 1, FromMoves: 0 }, ..], "the first bet must be 1, from 0 moves.");
        check.That(Bets.Zip(Bets.Skip(1)).All(pair => pair.First.Bet < pair.Second.Bet), "the bets must rise.");
    }
}

public sealed record BetOption(int Bet, int FromMoves);
