/*
 * Handles the commands that read, play and replace a player's board, which is stored as rows and
 * turned into a Board for each command. A move is checked first, then played by a Dealer, which
 * changes the Board in place; only then are the rows stored, the bet taken and the winnings given.
 * Other features hear of it through MovePlayed. The answer is built last, because it reads the
 * changed player and board.
 */
using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

sealed class BoardPlay(Tuning tuning) : IFeature
{
    public const string MovePath = "match_three_game/move";

    public void Map(FeatureMap map)
    {
        map.Command(MovePath, Move);
        map.Command("match_three_game/get_board", GetBoard);
        map.Command("match_three_game/set_board", SetBoard);
        map.Command("match_three_game/reset_board", ResetBoard);
        map.Hear<PlayerCreated>((call, _) => Deal(call));
    }

    public void Deal(Call call) => call.Player.Board = DealerWith(call.Random).Deal().ToRows();

    /// <summary>Returns the rows as they are after the scripted moves.</summary>
    public int[][] Follow(Call call, int[][] rows, IEnumerable<ScriptedMove> script)
    {
        var board = Board.FromRows(rows);
        // Each move has a refill script of its own, so each gets a new dealer. The outcomes are
        // dropped: nobody is paid for these moves.
        foreach (var move in script)
            DealerOf(call, move, dropsPacks: false).Play(board, move.Swap, bet: 1);
        return board.ToRows();
    }

    /// <summary>
    /// A missing index becomes -1, so it can't pass for row or column 0.
    /// </summary>
    static Cell CellOf(Fields cell) => new(cell["rowIndex"].Int ?? -1, cell["colIndex"].Int ?? -1);

    JsonObject GetBoard(Call call)
    {
        var board = BoardOf(call);
        // No waves, an empty refill for each column and no pack: the answer has a move's form, but
        // nothing to play out.
        return Answer(call, board, new Outcome([], [.. Enumerable.Repeat<Chip[]>([], board.Columns)], null));
    }

    JsonObject Move(Call call)
    {
        var (player, terms, board) = (call.Player, call.Terms, BoardOf(call));
        var bet = call.Request["amountOfMoves"].Int ?? 0;
        var move = new Move(CellOf(call.Request["fromCell"]), CellOf(call.Request["toCell"]));
        // The terms' bets follow the present total of moves. An earlier offer stays good until the
        // next move, even if that total has changed since.
        call.Require(terms.Bets.Contains(bet) || player.OfferedBets.Contains(bet), "This bet was not offered.");
        call.Require(bet <= player.Moves.Total, "Not enough moves.");
        call.Require(board.IsLegal(move), "Invalid move.");
        // Without a script this check passes. With one, its swap may be made from either end.
        call.Require(terms.Script is not { Swap: var swap } || move == swap || move == new Move(swap.To, swap.From), "Not this move.");

        var outcome = DealerOf(call, terms.Script, dropsPacks: !terms.IsTutorial).Play(board, move, bet).Times(terms.CoinFactor);
        player.Board = board.ToRows();
        player.Moves.Add(-bet);
        player.Coins.Add(outcome.Coins);
        // Must come before Answer, which offers new bets through WithCountdown.
        player.OfferedBets = [];
        var gain = outcome.Pack is { } pack ? PackGain.Give(player, pack) : null;
        call.Tell(new MovePlayed(bet, outcome));

        var answer = Answer(call, board, outcome);
        // The fields from here on add to Answer's or replace its defaults. Without a pack, an
        // empty PackGain leaves only the coins in the delta.
        answer["winningsDelta"] = (gain ?? new PackGain()).WinningsDelta(outcome.Coins);
        answer["tableTopWins"] = gain?.TableTopWins();
        answer["shieldsConvertedToMoves"] = gain?.Converted ?? 0;
        answer["isOutOfMoves"] = player.Moves.Total == 0;
        // The client could also show praise before the cascade, but its banner would then hide the blast that earned the praise.
        var praise = tuning.Game.PraiseFromWaves.Count(waves => outcome.Waves.Count >= waves);
        // Praise is the number of thresholds that the cascade reached: with thresholds of 3, 5 and
        // 8 waves, 6 waves give 2. A mix raises it to at least PraiseForMix.
        answer["postComboFeedbackId"] = Math.Max(praise, outcome.IsMix ? tuning.Game.PraiseForMix : 0);
        return answer;
    }

    JsonObject SetBoard(Call call)
    {
        call.Require(call.IsDeveloper, "Only developers may change the board.");
        // The request holds the top row first, so the rows are reversed into the stored order. An
        // id that isn't a number becomes 0.
        int[][] rows = [.. call.Request["board"].Items.Select(row => row.Items.Select(id => id.Int ?? 0).ToArray()).Reverse()];
        var rules = tuning.Rules;
        call.Require(rules.IsPlayable(rows), $"A board needs {rules.Rows} rows of {rules.Columns} known symbols and a legal move.");
        call.Player.Board = rows;
        return Layout(call, BoardOf(call));
    }

    JsonObject ResetBoard(Call call)
    {
        call.Require(call.IsDeveloper, "Only developers may change the board.");
        Deal(call);
        return Layout(call, BoardOf(call));
    }

    Dealer DealerOf(Call call, ScriptedMove? script, bool dropsPacks) =>
        DealerWith(script is null ? call.Random : new ScriptedColors(script.Refill, call.Random), dropsPacks);

    /// <summary>
    /// The with expression makes a copy, so the shared tuning keeps its packs.
    /// </summary>
    Dealer DealerWith(Random random, bool dropsPacks = true) =>
        new(tuning.Rules, dropsPacks ? tuning.Game.Board : tuning.Game.Board with { Packs = [] }, random);

    // Replaces a stored board that doesn't fit the current rules. On such a board the player could never move again.
    Board BoardOf(Call call)
    {
        if (!tuning.Rules.IsPlayable(call.Player.Board))
            Deal(call);
        return Board.FromRows(call.Player.Board);
    }

    // In the tutorial a double tap isn't accepted as a move, so the best move shown there is a swap.
    JsonObject Layout(Call call, Board board) => BoardJson.Layout(
        board, call.Terms.Script?.Swap ?? DealerWith(call.Random).BestMove(board, prefersSwaps: call.Terms.IsTutorial));

    JsonObject Answer(Call call, Board board, Outcome outcome)
    {
        var answer = call.Feature<MoveRefill>().WithCountdown(call, Layout(call, board));
        answer["steps"] = BoardJson.Steps(board, outcome);
        answer["generatedSymbolsByColumn"] = Wire.List(outcome.Refills, column => Wire.List(column.Select(chip => chip.Id)));
        answer["winnings"] = call.Player.Winnings();
        answer["isBoardReshuffle"] = false;
        answer["isOutOfMoves"] = false;
        answer["shieldsConvertedToMoves"] = 0;
        answer["preComboFeedbackId"] = 0;
        answer["postComboFeedbackId"] = 0;
        answer["numberOfAvailableBuildingToBuild"] = call.Buildable;
        return answer;
    }

    /// <summary>Random numbers that make the <see cref="Dealer"/> draw the given colours first.</summary>
    sealed class ScriptedColors(Symbol[] colors, Random afterwards) : Random
    {
        int _drawn;

        /// <summary>
        /// A colour numbered 3 comes out as 2, whatever maxValue is. Once the script is used up,
        /// draws go on with the other generator.
        /// </summary>
        public override int Next(int maxValue) => _drawn < colors.Length ? (int)colors[_drawn++] - 1 : afterwards.Next(maxValue);
    }
}
