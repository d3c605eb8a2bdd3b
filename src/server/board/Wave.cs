namespace Gemtide.Server.Rules;

/// <summary>
/// All chips that are removed together, before the next ones fall. The wave changes the board only in <see cref="Apply"/>.
/// </summary>
sealed class Wave(Board board, BoardRules rules, BoardOdds odds, int bet)
{
    readonly bool[] _taken = new bool[board.Size];
    readonly List<Symbol> _converted = [];

    public Board Board => board;
    public BoardRules Rules => rules;
    public List<Feature> Features { get; } = [];

    /// <summary>The chip in a cell, or an empty one if this wave has taken it.</summary>
    public Chip this[Cell cell] => IsTaken(cell) ? default : board[cell];

    public void Take(Cell cell) => _taken[board.IndexOf(cell)] = true;

    /// <summary>Takes a chip that first turns into a special. Both are counted as removed.</summary>
    public void TakeAs(Cell cell, Symbol special)
    {
        Take(cell);
        _converted.Add(special);
    }

    public Feature Paid(FeatureKind kind, Cell cell, int chips) => new(kind, cell, odds.CoinsPerChip.GetValueOrDefault(kind) * chips * bet);

    /// <summary>Collects the first card pack that lies beside a removed chip. Ignores packs in the spared column.</summary>
    public Chip? CollectPack(int? sparedColumn = null)
    {
        for (var index = 0; index < board.Size; index++)
        {
            var cell = board.CellAt(index);
            if (!board[cell].IsPack || cell.Column == sparedColumn || !HasTakenNeighbour(cell))
                continue;
            Take(cell);
            Features.Add(new Feature(FeatureKind.CardPack, cell, 0) { Form = default(Form) });
            return board[cell];
        }
        return null;
    }

    /// <summary>Changes the board, and adds the symbols of the removed chips to <paramref name="removed"/>.</summary>
    public void Apply(List<Symbol> removed)
    {
        for (var index = 0; index < _taken.Length; index++)
        {
            if (!_taken[index])
                continue;
            removed.Add(board[board.CellAt(index)].Symbol);
            board[board.CellAt(index)] = default;
        }
        removed.AddRange(_converted);
        foreach (var feature in Features)
        {
            if (feature.Earned != Symbol.None)
                board[feature.Cell] = Chip.Of(feature.Earned);
        }
    }

    bool IsTaken(Cell cell) => board.Contains(cell) && _taken[board.IndexOf(cell)];

    bool HasTakenNeighbour(Cell cell) =>
        IsTaken(cell.Shifted(1, 0)) || IsTaken(cell.Shifted(-1, 0)) || IsTaken(cell.Shifted(0, 1)) || IsTaken(cell.Shifted(0, -1));
}
