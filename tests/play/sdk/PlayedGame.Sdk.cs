using Vexo.Play;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>
    /// Swipes the best move on the board, even if something covers it, and returns whether the server has received the move.
    /// </summary>
    public bool BoardTakesASwipe()
    {
        UntilBoard();
        var (cells, coins) = (MatchManager.FindMovesByServer(), Server.ReadPlayer().Coins.Total);
        Swap(cells[0].coordinate, cells[^1].coordinate);
        Pass(1);
        return Server.ReadPlayer().Coins.Total != coins;
    }
}
