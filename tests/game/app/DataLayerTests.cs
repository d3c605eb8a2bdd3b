/*
 * Checks when DataLayer replaces the totals it holds by those of a newer message. Holding stores
 * totals of 10 with a given update count, a test then sends other totals, and Of reads back coins,
 * moves and shields for comparison. The three amounts carry separate counts, because their rules
 * differ in the edge cases.
 */
using Vexo.App;
using static Vexo.Play.MatchData;

namespace Gemtide.Game.Tests.App;

public class DataLayerTests
{
    /// <summary>
    /// A higher count stores the new total; an equal, lower or missing one keeps the old. The last
    /// two rows are the exceptions: with both counts 0 only the moves are replaced, and with no
    /// stored count only the coins are.
    /// </summary>
    [Theory]
    [InlineData(5, 6, 20, 20, 20)]
    [InlineData(5, 5, 10, 10, 10)]
    [InlineData(5, 4, 10, 10, 10)]
    [InlineData(5, null, 10, 10, 10)]
    [InlineData(0, 0, 10, 20, 10)]
    [InlineData(null, 1, 20, 10, 10)]
    public void Update_counts_decide_whether_a_new_total_is_stored(int? stored, int? incoming, long coins, int moves, int shields)
    {
        var data = Holding(Totals(10, stored));

        data.UpdateWinnings(Totals(20, incoming));

        Assert.Equal((coins, moves, shields), Of(data));
    }

    [Fact]
    public void New_stars_leave_the_update_counts_alone()
    {
        var data = Holding(Totals(10, 5));

        data.UpdateStarsAmount(3);
        // Count 4 is below the stored 5 and must still be refused, which would fail if the stars
        // had reset the counts.
        data.UpdateWinnings(Totals(1, 4));
        Assert.Equal((10, 10, 10), Of(data));

        data.UpdateWinnings(Totals(20, 6));
        Assert.Equal((20, 20, 20), Of(data));
    }

    [Fact]
    public void Gains_from_card_packs_are_stored_only_when_the_packs_show_them()
    {
        var data = Holding(Totals(10, 5));

        data.UpdateBoardData(new BoardData { winnings = Totals(20, 6), tableTopWins = new TableTopWins { shieldsConvertedToMoves = 2 } });

        // The coins are taken over at once, but moves and shields stay at 10. Their new count of 6
        // is kept in TableTopWins instead.
        Assert.Equal((20, 10, 10), Of(data));
        Assert.Equal((6, 6), (data.TableTopWins!.movesUpdateCount, data.TableTopWins.shieldsUpdateCount));
    }

    static DataLayer Holding(Winnings totals)
    {
        var data = new DataLayer();
        data.UpdateWinnings(totals);
        return data;
    }

    static Winnings Totals(int total, int? count) => new()
    {
        vexoCoins = total,
        moves = total,
        shields = total,
        vexoCoinsUpdateCount = count,
        movesUpdateCount = count,
        shieldsUpdateCount = count,
    };

    static (long?, int?, int?) Of(DataLayer data) => (data.Winnings!.vexoCoins, data.Winnings.moves, data.Winnings.shields);
}
