using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

/// <summary>Boards drawn as text, the top row first. The drawing fills the lower left corner; the rest of the board has no match.</summary>
static class Boards
{
    public static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");
    public static readonly Tuning Tuning = Tuning.Load(Content);

    public static Dealer Dealer(Random random) => new(Tuning.Rules, Tuning.Game.Board, random);

    /// <summary>Rows are separated by '/'. p is a purple gem, o a bomb, - and | are rockets, * is a rainbow, # the given pack.</summary>
    public static Board Draw(string picture, Chip? pack = null)
    {
        var board = new Board(Tuning.Rules.Rows, Tuning.Rules.Columns);
        var lines = picture.Split('/');
        foreach (var cell in board.Cells())
        {
            board[cell] = lines.ElementAtOrDefault(lines.Length - 1 - cell.Row)?.ElementAtOrDefault(cell.Column) switch
            {
                'p' => Chip.Of(Symbol.Purple),
                'o' => Chip.Of(Symbol.Bomb),
                '-' => Chip.Of(Symbol.LineHorizontal),
                '|' => Chip.Of(Symbol.LineVertical),
                '*' => Chip.Of(Symbol.DiscoBall),
                '#' => pack ?? Chip.Pack(Symbol.Shield, 1),
                _ => new Chip(1 + (cell.Column + 2 * cell.Row) % 4),
            };
        }
        return board;
    }

    /// <summary>"10-02" swaps row 1, column 0 with row 0, column 2.</summary>
    public static Move Move(string text) => new(new Cell(text[0] - '0', text[1] - '0'), new Cell(text[3] - '0', text[4] - '0'));

    /// <summary>All cells in reading order: the top row first.</summary>
    public static IEnumerable<Cell> Cells(this Board board) =>
        from row in Enumerable.Range(0, board.Rows).Reverse()
        from column in Enumerable.Range(0, board.Columns)
        select new Cell(row, column);
}
