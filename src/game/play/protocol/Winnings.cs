using Vexo.App;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public static partial class MatchData
{
    /// <summary>The player's totals. What the server didn't send has no value; a higher update count means a newer total.</summary>
    public class Winnings
    {
        public bool forceUpdate;

        public long? vexoCoins { get; set; }
        public int? moves { get; set; }
        public int? shields { get; set; }
        public int? attack { get; set; }
        public int? steal { get; set; }
        public int? claw { get; set; }
        public int? stars { get; set; }
        public int? vexoCoinsUpdateCount { get; set; }
        public int? movesUpdateCount { get; set; }
        public int? shieldsUpdateCount { get; set; }

        /// <summary>Nothing for a gift that no counter shows.</summary>
        public (long? Total, int? UpdateCount) Of(AvailablePrizes counter) => counter switch
        {
            AvailablePrizes.Coins => (vexoCoins, vexoCoinsUpdateCount),
            AvailablePrizes.ExtraMoves => (moves, movesUpdateCount),
            AvailablePrizes.Shield => (shields, shieldsUpdateCount),
            _ => default,
        };

        public Winnings Clone() => (Winnings)MemberwiseClone();
    }

    /// <summary>What one move gained.</summary>
    public sealed class WinningsDelta
    {
        public long vexoCoinsDelta { get; set; }
        public int stealDelta { get; set; }
        public int attackDelta { get; set; }
        public int movesDelta { get; set; }
        public int shieldsDelta { get; set; }

        public WinningsDelta Clone() => (WinningsDelta)MemberwiseClone();
    }

    /// <summary>What the card packs of one move gave.</summary>
    public sealed class TableTopWins
    {
        public int steal { get; set; }
        public int attack { get; set; }
        public int shield { get; set; }
        public int freeMove { get; set; }
        public int claw { get; set; }
        public int shieldsConvertedToMoves { get; set; }
        public int vexoCoinsUpdateCount { get; set; }
        public int movesUpdateCount { get; set; }
        public int shieldsUpdateCount { get; set; }

        public TableTopWins Clone() => (TableTopWins)MemberwiseClone();
    }
}

public sealed class StarsData
{
    public bool isChanged { get; set; }
    public int starsDelta { get; set; }
    public int maxLevel { get; set; }
    public int stars { get; set; }
}

public partial class MoveUIView
{
    /// <summary>When free moves come next, how many, and which bets are on offer.</summary>
    public sealed class CollectMovesResult : ConvertableObject
    {
        public DateTime? dateToCollectNextTime { get; set; }
        public int minutesPerMovesCollect { get; set; }
        public int amountOfMovesPerMovesCollect { get; set; }
        public int[]? moveOptions { get; set; }
        public int movesDelta { get; set; }
        public int moves { get; set; }
        public int movesUpdateCount { get; set; }
        public bool isUpdated { get; set; }
        public DateTime? updatedCollectMovesTime { get; set; }
    }
}
