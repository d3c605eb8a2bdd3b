namespace Gemtide.Server.Rules;

/// <summary>
/// Sets off a special chip, such as a bomb, or the mix of two. The blast can set off further specials, but never hits card packs.
/// </summary>
sealed class Blast(Wave wave)
{
    readonly Board _board = wave.Board;
    readonly Queue<(Cell Cell, Symbol Special)> _lit = [];

    /// <summary>
    /// A rainbow (<see cref="Symbol.DiscoBall"/>) hits the colour of the chip that it was swapped with. Without such a chip, it hits the
    /// most frequent colour.
    /// </summary>
    public void SetOff(Cell cell, Symbol partner = Symbol.None)
    {
        wave.Take(cell);
        GoOff(cell, _board[cell].Symbol, partner);
        RunChain();
    }

    public void Mix(Move move)
    {
        var (first, second) = (_board[move.From].Symbol, _board[move.To].Symbol);
        var hit = wave.Rules.HitOf(first, second);
        var partner = first == Symbol.DiscoBall ? second : first;
        wave.Take(move.From);
        wave.Take(move.To);

        var color = hit.Kind == HitKind.Color && partner != Symbol.DiscoBall ? MostFrequentColor() : Symbol.None;
        var chips = hit.Kind != HitKind.Color ? Strike(hit, move.To, color)
            : partner == Symbol.DiscoBall ? Sweep()
            : Convert(color, partner);
        wave.Features.Add(wave.Paid(BoardRules.KindOf(first, second)!.Value, move.To, chips + 2) with { Color = color });
        RunChain();
    }

    void RunChain()
    {
        while (_lit.TryDequeue(out var next))
            GoOff(next.Cell, next.Special, Symbol.None);
    }

    void GoOff(Cell cell, Symbol special, Symbol partner)
    {
        var hit = wave.Rules.HitOf(special);
        var color = hit.Kind != HitKind.Color ? Symbol.None : partner != Symbol.None ? partner : MostFrequentColor();
        wave.Features.Add(wave.Paid(BoardRules.KindOf(special)!.Value, cell, 1 + Strike(hit, cell, color)) with { Color = color });
    }

    int Strike(Hit hit, Cell centre, Symbol color)
    {
        var chips = 0;
        for (var index = 0; index < _board.Size; index++)
        {
            var cell = _board.CellAt(index);
            var chip = wave[cell];
            if (chip.IsEmpty || chip.IsPack)
                continue;
            if (hit.Kind == HitKind.Color ? chip.Symbol != color : !Reaches(hit, cell.Row - centre.Row, cell.Column - centre.Column))
                continue;
            wave.Take(cell);
            chips++;
            if (chip.IsSpecial)
                _lit.Enqueue((cell, chip.Symbol));
        }
        return chips;
    }

    static bool Reaches(Hit hit, int rows, int columns)
    {
        var (high, wide) = (Math.Abs(rows), Math.Abs(columns));
        if (hit.Kind == HitKind.Area)
            return (hit.DistanceType == DistanceType.Four ? high + wide : Math.Max(high, wide)) <= hit.Distance;

        return ReachesAlong(columns, across: high, hit.Side, hit.Offset) || ReachesAlong(rows, across: wide, hit.Side >> 2, hit.Offset);
    }

    // In "sides", 1 stands for forwards and 2 for backwards. "offset" is how many neighbouring lines are hit too, on each side. Their two
    // cells directly beside the centre are hit only if the lines run both ways.
    static bool ReachesAlong(int along, int across, int sides, int offset) => across <= offset && along switch
    {
        > 0 => (sides & 1) != 0,
        < 0 => (sides & 2) != 0,
        _ => (sides & 3) == 3 && across == 1,
    };

    // Two rainbows remove all chips except card packs. Specials don't go off.
    int Sweep()
    {
        var chips = 0;
        for (var index = 0; index < _board.Size; index++)
        {
            var cell = _board.CellAt(index);
            if (wave[cell] is { IsEmpty: false, IsPack: false })
            {
                wave.Take(cell);
                chips++;
            }
        }
        return chips;
    }

    // Turns all chips of the colour into the special that the rainbow was swapped with. If that is a rocket, horizontal and vertical
    // rockets alternate, in the same order as in the client.
    int Convert(Symbol color, Symbol partner)
    {
        var chips = 0;
        for (var row = _board.Rows - 1; row >= 0; row--)
        {
            for (var cell = new Cell(row, 0); cell.Column < _board.Columns; cell = cell.Shifted(0, 1))
            {
                if (wave[cell].Symbol != color)
                    continue;
                var rocket = chips % 2 == 0 ? Symbol.LineHorizontal : Symbol.LineVertical;
                var special = partner is Symbol.LineHorizontal or Symbol.LineVertical ? rocket : partner;
                wave.TakeAs(cell, special);
                _lit.Enqueue((cell, special));
                chips++;
            }
        }
        return chips;
    }

    Symbol MostFrequentColor()
    {
        Span<int> counts = stackalloc int[(int)Symbol.Purple + 1];
        var best = (int)Symbol.Green;
        for (var index = 0; index < _board.Size; index++)
        {
            if (wave[_board.CellAt(index)] is { IsColor: true } chip && ++counts[chip.Id] > counts[best])
                best = chip.Id;
        }
        return (Symbol)best;
    }
}
