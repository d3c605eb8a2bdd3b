using Vexo.Play;

namespace Gemtide.Testing;

public sealed partial class PlayedGame
{
    /// <summary>Swipes the best move, whatever covers the board, and tells whether the server has heard of it.</summary>
    public bool BoardTakesASwipe()
    {
        UntilBoard();
        var (cells, coins) = (MatchManager.FindMovesByServer(), Server.ReadPlayer().Coins.Total);
        Swap(cells[0].coordinate, cells[^1].coordinate);
        Pass(1);
        return Server.ReadPlayer().Coins.Total != coins;
    }
}
