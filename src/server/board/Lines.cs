namespace Gemtide.Server.Rules;

static class Lines
{
    /// <summary>
    /// Removes every line of three or more. A match has a centre and up to four straight arms. Lines that cross more than once don't fit
    /// into one match: they are split into several, the largest first. Chips that are left over from a split line are removed too.
    /// </summary>
    public static void Match(Wave wave, Move? swap = null)
    {
        var open = new List<Cell>();
        for (var index = 0; index < wave.Board.Size; index++)
        {
            var cell = wave.Board.CellAt(index);
            if (wave.Board.IsInLine(cell))
                open.Add(cell);
        }

        while (open.Count > 0)
        {
            Take(wave, BestCentre(wave, open, swap));
            open.RemoveAll(cell => wave[cell].IsEmpty);
        }
    }

    // If a match earns a special, the special appears in the match's centre. The centre is where two lines cross, otherwise where the
    // player has moved a chip, otherwise in the middle of the line.
    static Cell BestCentre(Wave wave, List<Cell> cells, Move? swap) => cells.MaxBy(cell =>
    {
        var form = FormAround(wave, cell);
        return (form.Size, cell == swap?.From || cell == swap?.To, -Math.Abs(form.Top - form.Bottom) - Math.Abs(form.Right - form.Left));
    });

    static void Take(Wave wave, Cell centre)
    {
        var form = FormAround(wave, centre);
        for (var row = -form.Bottom; row <= form.Top; row++)
            wave.Take(centre.Shifted(row, 0));
        for (var column = -form.Left; column <= form.Right; column++)
            wave.Take(centre.Shifted(0, column));

        var kind = form.Size switch
        {
            >= 5 => FeatureKind.Match5,
            4 => FeatureKind.Match4,
            _ => FeatureKind.Match3,
        };
        wave.Features.Add(wave.Paid(kind, centre, form.Size) with { Form = form, Earned = wave.Rules.EarnedBy(form) });
    }

    static Form FormAround(Wave wave, Cell centre)
    {
        var form = new Form(Arm(1, 0), Arm(0, 1), Arm(-1, 0), Arm(0, -1));
        if (!form.HasRow)
            form = form with { Right = 0, Left = 0 };
        return form.HasColumn ? form : form with { Top = 0, Bottom = 0 };

        int Arm(int rows, int columns)
        {
            var length = 0;
            for (var cell = centre.Shifted(rows, columns); wave[cell] == wave[centre]; cell = cell.Shifted(rows, columns))
                length++;
            return length;
        }
    }
}
