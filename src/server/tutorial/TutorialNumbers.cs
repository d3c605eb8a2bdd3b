using System.Text.RegularExpressions;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

/// <summary>A board that is used from a certain stage on.</summary>
/// <param name="Rows">The rows from the top down. G, B, R, Y and P are colours; A, H and S are packs: one attack, shield or steal.</param>
sealed record TutorialBoard(int Stage, string[] Rows) : IChecked
{
    public void Check(NumberCheck check)
    {
        var rules = check.Numbers<BoardRules>();
        check.That(
            rules.IsPlayable(ToRows()), $"needs {rules.Rows} rows of {rules.Columns} letters out of GBRYPAHS, and a move to make.");
    }

    public int[][] ToRows() => [.. Rows.Reverse().Select(row => row.Select(letter => ChipOf(letter).Id).ToArray())];

    public static Chip ChipOf(char letter) => letter switch
    {
        'A' => Chip.Pack(Symbol.Attack, 1),
        'H' => Chip.Pack(Symbol.Shield, 1),
        'S' => Chip.Pack(Symbol.Steal, 1),
        _ => new Chip("GBRYP".IndexOf(letter) + 1),
    };
}

/// <param name="Cells">
/// The cells that the player can touch; a1 is at the bottom left. A pointer shows how to drag the first cell onto the second.
/// </param>
/// <param name="Refill">The colours that fall in: column by column, each from the bottom up.</param>
sealed record TutorialSwap(int Stage, string Cells, string Refill)
{
    public Cell[] ToCells() => [.. Cells.Split(' ').Select(cell => new Cell(cell[1] - '1', cell[0] - 'a'))];

    public ScriptedMove ToScript() => new(new Move(ToCells()[0], ToCells()[1]), [.. Refill.Select(c => TutorialBoard.ChipOf(c).Symbol)]);
}

/// <summary>After skipping the tutorial, a player has at least this many coins and moves.</summary>
sealed record SkipNumbers(long Coins, int Moves);

/// <param name="Moves">The moves of a new player. Four are for guided swaps, the rest can be played freely.</param>
sealed record TutorialNumbers(int Moves, SkipNumbers Skip, TutorialBoard[] Boards, TutorialSwap[] Swaps) : IChecked
{
    public void Check(NumberCheck check)
    {
        var rules = check.Numbers<BoardRules>();
        check.That(Moves > 4, "moves: more than the four guided swaps.");
        check.That(Boards.Select(board => board.Stage).SequenceEqual([1, 8, 13]), "boards: one each for the stages 1, 8 and 13.");
        check.That(
            Swaps.All(swap => Regex.IsMatch(swap.Cells, "^[a-z][1-9]( [a-z][1-9])+$") && Regex.IsMatch(swap.Refill, "^[GBRYP]+$")
                && swap.ToCells().All(cell => cell.Row < rules.Rows && cell.Column < rules.Columns)),
            "swaps: two or more cells of the board like c6, and a refill out of GBRYP.");
    }
}
