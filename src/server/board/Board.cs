/*
 * Keeps the chips in one array, row after row, and finds the lines and legal moves among them.
 * Dealer swaps chips here, Wave empties cells, and Fall then closes the holes and reports which
 * cells need new chips. Reading outside the board gives an empty chip, which the searches for
 * lines and moves rely on, but writing needs a cell on the board. IsLegal changes the board for a
 * moment, so nothing else may use it meanwhile.
 */
namespace Gemtide.Server.Rules;

public sealed class Board
{
    readonly Chip[] _chips;

    public Board(int rows, int columns)
    {
        Rows = rows;
        Columns = columns;
        _chips = new Chip[rows * columns];
    }

    public int Rows { get; }
    public int Columns { get; }

    /// <summary>A cell outside the board reads as empty.</summary>
    public Chip this[Cell cell]
    {
        get => Contains(cell) ? _chips[IndexOf(cell)] : default;
        set => _chips[IndexOf(cell)] = value;
    }

    public static Board FromRows(int[][] rows)
    {
        var board = new Board(rows.Length, rows[0].Length);
        for (var index = 0; index < board.Size; index++)
        {
            var cell = board.CellAt(index);
            board[cell] = new Chip(rows[cell.Row][cell.Column]);
        }
        return board;
    }

    public int[][] ToRows() => [.. _chips.Select(chip => chip.Id).Chunk(Columns)];

    /// <summary>
    /// As uint, a negative number becomes huge, so one comparison covers both ends.
    /// </summary>
    public bool Contains(Cell cell) => (uint)cell.Row < (uint)Rows && (uint)cell.Column < (uint)Columns;

    public bool HasLine()
    {
        for (var index = 0; index < Size; index++)
        {
            if (IsInLine(CellAt(index)))
                return true;
        }
        return false;
    }

    public bool IsLegal(Move move)
    {
        var (from, to) = (this[move.From], this[move.To]);
        if (move.From == move.To)
            return from.IsSpecial;
        // Card packs and empty cells can't be swapped. This also rejects a target beyond the edge,
        // which LegalMoves does propose.
        if (!(from.IsColor || from.IsSpecial) || !(to.IsColor || to.IsSpecial))
            return false;
        if (Math.Abs(move.From.Row - move.To.Row) + Math.Abs(move.From.Column - move.To.Column) != 1)
            return false;
        if (from.IsSpecial || to.IsSpecial)
            return true;

        // Tries the swap in place. The second Swap restores the board before the result is
        // returned.
        Swap(move);
        var makesLine = IsInLine(move.From) || IsInLine(move.To);
        Swap(move);
        return makesLine;
    }

    /// <summary>Every activation of a special and every allowed swap. A swap is listed once, from its lower or left cell.</summary>
    public IEnumerable<Move> LegalMoves()
    {
        // Three tries for each cell: activate, swap up, swap right. Index 7 is cell 2 with
        // remainder 1, so up.
        for (var index = 0; index < Size * 3; index++)
        {
            var from = CellAt(index / 3);
            var move = new Move(from, from.Shifted(index % 3 == 1 ? 1 : 0, index % 3 == 2 ? 1 : 0));
            if (IsLegal(move))
                yield return move;
        }
    }

    internal int Size => _chips.Length;

    /// <summary>
    /// Column must be in range: with 5 columns, column 5 of row 0 would give the first cell of row
    /// 1.
    /// </summary>
    internal int IndexOf(Cell cell) => cell.Row * Columns + cell.Column;

    internal Cell CellAt(int index) => new(index / Columns, index % Columns);

    internal void Swap(Move move) => (this[move.From], this[move.To]) = (this[move.To], this[move.From]);

    /// <summary>
    /// Run leaves out the cell itself, so two equal neighbours, even one on each side, make a line
    /// of three.
    /// </summary>
    internal bool IsInLine(Cell cell) =>
        this[cell].IsColor && (Run(cell, 0, 1) + Run(cell, 0, -1) >= 2 || Run(cell, 1, 0) + Run(cell, -1, 0) >= 2);

    internal bool HasPackIn(int column)
    {
        for (var row = 0; row < Rows; row++)
        {
            if (this[new Cell(row, column)].IsPack)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Lets the chips fall and returns the cells at the top that are then empty: column by column, each from the bottom up.
    /// </summary>
    internal List<Cell> Fall()
    {
        var gaps = new List<Cell>();
        for (var column = 0; column < Columns; column++)
        {
            var height = 0;
            for (var row = 0; row < Rows; row++)
            {
                var cell = new Cell(row, column);
                // The target is this cell or an empty one below it, so no chip is lost and their
                // order stays.
                if (!this[cell].IsEmpty)
                    Swap(new Move(cell, new Cell(height++, column)));
            }
            for (var row = height; row < Rows; row++)
                gaps.Add(new Cell(row, column));
        }
        return gaps;
    }

    int Run(Cell from, int rows, int columns)
    {
        var chip = this[from];
        var length = 0;
        // Stops at the edge only because a colour differs from empty. For an empty chip it would
        // never end, so IsInLine checks IsColor first.
        for (var cell = from.Shifted(rows, columns); this[cell] == chip; cell = cell.Shifted(rows, columns))
            length++;
        return length;
    }
}
