using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>The board's commands: takes the bet, lets the dealer play, pays, and tells the client what to replay.</summary>
internal sealed class BoardPlay(Tuning tuning, Dealer dealer, MoveRefill refill)
{
    public PlayerState WithNewBoard(PlayerState player)
    {
        player.Board = dealer.Deal().ToRows();
        return player;
    }

    public JsonObject GetBoard(PlayerState player)
    {
        var board = BoardOf(player);
        return Answer(player, board, new Outcome([], [.. Enumerable.Repeat<Chip[]>([], board.Columns)], null));
    }

    public JsonObject Move(PlayerState player, Fields request)
    {
        var bet = request["amountOfMoves"].Int ?? 0;
        if (bet < 1)
            throw new Refusal("The bet must be at least 1.");
        if (bet > player.Moves.Total)
            throw new Refusal("Not enough moves.");
        var board = BoardOf(player);
        var move = new Move(CellOf(request["fromCell"]), CellOf(request["toCell"]));
        if (!board.IsLegal(move))
            throw new Refusal("Invalid move.");

        var outcome = dealer.Play(board, move, bet);
        player.Board = board.ToRows();
        player.Moves.Add(-bet);
        player.Coins.Add(outcome.Coins);
        player.HasMovedSinceLogin = true;
        player.ClawPaid = null;
        var gain = outcome.Pack is { } pack ? PackGain.Give(player, pack) : null;

        var answer = Answer(player, board, outcome);
        answer["winningsDelta"] = (gain ?? new PackGain()).WinningsDelta(outcome.Coins);
        answer["tableTopWins"] = gain?.TableTopWins();
        answer["shieldsConvertedToMoves"] = gain?.Converted ?? 0;
        answer["isOutOfMoves"] = player.Moves.Total == 0;
        // Praise comes after the last burst: beforehand its banner would hide the very blast that earned it.
        var praise = tuning.Game.PraiseFromWaves.Count(waves => outcome.Waves.Count >= waves);
        answer["postComboFeedbackId"] = Math.Max(praise, outcome.IsMix ? tuning.Game.PraiseForMix : 0);
        return answer;
    }

    public JsonObject SetBoard(PlayerState player, Fields request)
    {
        RequireDeveloper(player);
        int[][] rows = [.. request["board"].Items.Select(row => row.Items.Select(id => id.Int ?? 0).ToArray()).Reverse()];
        if (!tuning.Rules.IsPlayable(rows))
            throw new Refusal($"A board needs {tuning.Rules.Rows} rows of {tuning.Rules.Columns} known symbols and a legal move.");
        player.Board = rows;
        return Layout(BoardOf(player));
    }

    public JsonObject ResetBoard(PlayerState player)
    {
        RequireDeveloper(player);
        return Layout(BoardOf(WithNewBoard(player)));
    }

    private static void RequireDeveloper(PlayerState player)
    {
        if (!player.IsDev)
            throw new Refusal("Only developers may change the board.");
    }

    private static Cell CellOf(Fields cell) => new(cell["rowIndex"].Int ?? -1, cell["colIndex"].Int ?? -1);

    // A board stored under other rules is replaced, or its player would be stuck for good.
    private Board BoardOf(PlayerState player) =>
        Board.FromRows((tuning.Rules.IsPlayable(player.Board) ? player : WithNewBoard(player)).Board);

    private JsonObject Layout(Board board) => BoardJson.Layout(board, dealer.BestMove(board));

    private JsonObject Answer(PlayerState player, Board board, Outcome outcome)
    {
        var answer = refill.WithCountdown(player, Layout(board));
        answer["steps"] = BoardJson.Steps(board, outcome);
        answer["generatedSymbolsByColumn"] = Wire.List(outcome.Refills, column => Wire.List(column.Select(chip => chip.Id)));
        answer["winnings"] = player.Winnings();
        answer["isBoardReshuffle"] = false;
        answer["isOutOfMoves"] = false;
        answer["shieldsConvertedToMoves"] = 0;
        answer["preComboFeedbackId"] = 0;
        answer["postComboFeedbackId"] = 0;
        answer["numberOfAvailableBuildingToBuild"] = 0;
        return answer;
    }
}
