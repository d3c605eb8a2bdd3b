using Gemtide.Server;
using Gemtide.Server.Rules;

namespace Gemtide.Bench;

/// <summary>Measures how long the server's rules take for one move: to find the best move, and to play it with its whole cascade.</summary>
public sealed class BoardMoves : Figure
{
    const int Moves = 1000;

    public override IEnumerable<Row> Measure()
    {
        var tuning = Tuning.Load(Folders.Shipped);
        var dealer = new Dealer(tuning.Rules, tuning.Game.Board, new Random(1));
        var board = dealer.Deal();

        var cost = CostOf(() =>
        {
            for (var move = 0; move < Moves; move++)
                dealer.Play(board, dealer.BestMove(board), bet: 1);
        });

        yield return new Row("Server: a move and the next best move", "µs", cost.Milliseconds * 1000 / Moves, "5,000 a second", 200);
    }
}
