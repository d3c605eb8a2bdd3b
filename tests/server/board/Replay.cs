/*
 * Plays one move on a board and checks the recorded outcome against it. Run opens the move, then
 * for each wave clears the matches, places the earned specials and lets the columns fall. Both
 * queues are filled from the outcome and drained on the way, so an instance serves one Run, which
 * changes the given board.
 */
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

/// <summary>
/// Replays a move's outcome with only the data that a client gets. What each special hits is spelt out here instead of read from the rules,
/// so that a mistake in the rules shows.
/// </summary>
sealed class Replay(Board board, Outcome outcome)
{
    readonly Queue<Chip>[] _refills = [.. outcome.Refills.Select(column => new Queue<Chip>(column))];
    /// <summary>
    /// The first wave's balls are queued in the order in which Hit must set them off; another order
    /// would give a ball the wrong colour.
    /// </summary>
    readonly Queue<Feature> _rainbows = new(outcome.Waves[0].Where(feature => feature.Kind == FeatureKind.DiscoBall));

    public Board Run(Move move)
    {
        Open(move);
        foreach (var wave in outcome.Waves)
        {
            var matches = wave.Where(feature => feature.Form is not null).ToList();
            matches.ForEach(Match);
            // Must come before Fall: an earned special fills its cell and so saves its column one
            // refill.
            foreach (var match in matches.Where(match => match.Earned != Symbol.None))
                board[match.Cell] = Chip.Of(match.Earned);
            Assert.Contains(board.Cells(), cell => board[cell].IsEmpty);
            Fall();
        }
        Assert.All(_refills, Assert.Empty);
        Assert.Empty(_rainbows);
        return board;
    }

    void Open(Move move)
    {
        var (dragged, other) = (board[move.From], board[move.To]);
        if (move.From != move.To && dragged.IsSpecial && other.IsSpecial)
        {
            // Emptied first, or Hit would set the pair off again inside the mixed blast.
            board[move.From] = board[move.To] = default;
            Mix(move.To, [dragged.Symbol, other.Symbol]);
            return;
        }

        (board[move.From], board[move.To]) = (other, dragged);
        if (dragged.IsSpecial || other.IsSpecial)
            Hit(dragged.IsSpecial ? move.To : move.From);
    }

    void Mix(Cell centre, Symbol[] pair)
    {
        var bombs = pair.Count(symbol => symbol == Symbol.Bomb);
        var balls = pair.Count(symbol => symbol == Symbol.DiscoBall);
        if (balls == 0)
        {
            // Distances decide the area: two bombs clear 5 by 5, a bomb and a rocket three rows
            // and three columns (minimum <= 1), two rockets one of each (minimum <= 0).
            HitAround(centre, (rows, columns) => bombs == 2 ? Math.Max(rows, columns) <= 2 : Math.Min(rows, columns) <= bombs);
            return;
        }

        var color = outcome.Waves[0].Single(feature => feature.Kind >= FeatureKind.BombToBomb).Color;
        var targets = board.Cells().Where(cell => balls == 2 ? !board[cell].IsPack : board[cell].Symbol == color).ToList();
        foreach (var (index, cell) in targets.Index())
        {
            var rocket = index % 2 == 0 ? Symbol.LineHorizontal : Symbol.LineVertical;
            // Two balls empty the cells at once, so the Hits that follow find nothing to set off.
            board[cell] = balls == 2 ? default : Chip.Of(bombs == 1 ? Symbol.Bomb : rocket);
        }
        targets.ForEach(Hit);
    }

    void Hit(Cell cell)
    {
        var chip = board[cell];
        if (chip.IsPack)
            return;
        // Emptied before the chain goes on, so two specials that reach each other do not recurse
        // for ever.
        board[cell] = default;
        if (chip.Symbol == Symbol.DiscoBall)
        {
            var color = _rainbows.Dequeue().Color;
            board.Cells().Where(target => board[target].Symbol == color).ToList().ForEach(Hit);
        }
        else if (chip.IsSpecial)
        {
            HitAround(cell, (rows, columns) => chip.Symbol switch
            {
                Symbol.LineHorizontal => rows == 0,
                Symbol.LineVertical => columns == 0,
                _ => rows <= 1 && columns <= 1,
            });
        }
    }

    void HitAround(Cell centre, Func<int, int, bool> reaches) =>
        board.Cells().Where(cell => reaches(Math.Abs(cell.Row - centre.Row), Math.Abs(cell.Column - centre.Column))).ToList().ForEach(Hit);

    void Match(Feature match)
    {
        var (form, centre) = (match.Form!.Value, board[match.Cell]);
        Assert.True(match.Kind == FeatureKind.CardPack ? centre == outcome.Pack : centre.IsColor);
        var row = Enumerable.Range(-form.Left, form.HasRow ? form.Left + form.Right + 1 : 0).Select(step => match.Cell.Shifted(0, step));
        var column = Enumerable.Range(-form.Bottom, form.HasColumn ? form.Bottom + form.Top + 1 : 0);
        // Union drops the repeated centre, which would otherwise be compared again after it was
        // emptied.
        foreach (var cell in row.Union(column.Select(step => match.Cell.Shifted(step, 0))).Union([match.Cell]))
        {
            Assert.Equal(centre, board[cell]);
            board[cell] = default;
        }
    }

    void Fall()
    {
        for (var column = 0; column < board.Columns; column++)
        {
            var cells = Enumerable.Range(0, board.Rows).Select(row => new Cell(row, column)).ToList();
            var left = new Queue<Chip>(cells.Select(cell => board[cell]).Where(chip => !chip.IsEmpty));
            // What is left sinks to row 0 in its old order and refills go on top: A, empty, B
            // becomes A, B, refill.
            cells.ForEach(cell => board[cell] = left.TryDequeue(out var chip) ? chip : _refills[column].Dequeue());
        }
    }
}
