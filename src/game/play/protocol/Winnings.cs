using Vexo.App;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

public static partial class MatchData
{
    /// <summary>
    /// The player's totals. A total that the server hasn't sent is null. Of two totals, the one with the higher update count is newer.
    /// </summary>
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

        /// <summary>
        /// The player's total of this kind of prize, and its update count. Both are null for kinds other than coins, moves and shields.
        /// </summary>
        public (long? Total, int? UpdateCount) Of(AvailablePrizes counter) => counter switch
        {
            AvailablePrizes.Coins => (vexoCoins, vexoCoinsUpdateCount),
            AvailablePrizes.ExtraMoves => (moves, movesUpdateCount),
            AvailablePrizes.Shield => (shields, shieldsUpdateCount),
            _ => default,
        };

        public Winnings Clone() => (Winnings)MemberwiseClone();
    }

    /// <summary>What the player has won by one move.</summary>
    public sealed class WinningsDelta
    {
        public long vexoCoinsDelta { get; set; }
        public int stealDelta { get; set; }
        public int attackDelta { get; set; }
        public int movesDelta { get; set; }
        public int shieldsDelta { get; set; }

        public WinningsDelta Clone() => (WinningsDelta)MemberwiseClone();
    }

    /// <summary>What the player has won from the card packs of one move.</summary>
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
    /// <summary>When the player gets the next free moves, how many, and which bets they can choose.</summary>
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
