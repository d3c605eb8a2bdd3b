namespace Gemtide.Server.Rules;

/// <summary>Deals boards and plays moves on them. Afterwards a board has no line of three, and allows a move.</summary>
public sealed class Dealer(BoardRules rules, BoardOdds odds, Random random)
{
    const int MostRedraws = 20;

    // What an earned special and a collected card pack are worth to BestMove, in plain chips.
    const int SpecialWorth = 8;
    const int PackWorth = 15;

    public Board Deal()
    {
        var board = new Board(rules.Rows, rules.Columns);
        do
        {
            for (var index = 0; index < board.Size; index++)
            {
                var cell = board.CellAt(index);
                do
                    board[cell] = DrawColor();
                while (board.IsInLine(cell));
            }
        }
        while (!board.LegalMoves().Any());
        return board;
    }

    /// <summary>Plays a legal move and the cascade that follows. This changes the board.</summary>
    public Outcome Play(Board board, Move move, int bet)
    {
        if (!board.IsLegal(move))
            throw new ArgumentException($"{move} is not legal on this board.", nameof(move));

        var waves = new List<IReadOnlyList<Feature>>();
        var refills = new List<Chip>[board.Columns];
        for (var column = 0; column < refills.Length; column++)
            refills[column] = [];
        var removed = new List<Symbol>();
        Chip? won = null;
        int? newPackColumn = null;

        for (var wave = Open(board, move, bet); wave.Features.Count > 0; wave = Follow(board, bet))
        {
            // The client shows only one card pack's result for each move. A pack that this move has dropped can't be won in the same move.
            won ??= wave.CollectPack(sparedColumn: newPackColumn);
            wave.Apply(removed);
            waves.Add(wave.Features);

            var gaps = board.Fall();
            var colors = gaps;
            if (waves.Count == 1 && DropPack(board, gaps, bet) is { } pack)
            {
                newPackColumn = pack.Column;
                colors = [.. gaps.Except([pack])];
            }
            Refill(board, colors);
            foreach (var gap in gaps)
                refills[gap.Column].Add(board[gap]);
        }
        return new Outcome(waves, refills, won) { Removed = removed };
    }

    /// <summary>
    /// The move whose immediate effect is worth most. The cascade after it isn't counted, because that depends on random new chips.
    /// </summary>
    public Move BestMove(Board board, bool prefersSwaps = false) =>
        board.LegalMoves().MaxBy(move => (!prefersSwaps || move.From != move.To, Worth(board, move)));

    long Worth(Board board, Move move)
    {
        var (from, to) = (board[move.From], board[move.To]);
        var wave = Open(board, move, bet: 1);
        var chips = wave.CollectPack() is null ? 0 : PackWorth;
        (board[move.From], board[move.To]) = (from, to);

        long coins = 0;
        foreach (var feature in wave.Features)
        {
            coins += feature.Coins;
            chips += feature.Earned == Symbol.None ? 0 : SpecialWorth;
        }
        return coins + chips * odds.CoinsPerChip.GetValueOrDefault(FeatureKind.Match3);
    }

    // The first wave consists of blasts or of matches, never both. A line that was made by swapping a special is matched in the second
    // wave, if the blast has left it whole.
    Wave Open(Board board, Move move, int bet)
    {
        var wave = new Wave(board, rules, odds, bet);
        var (dragged, other) = (board[move.From], board[move.To]);
        if (move.From != move.To && dragged.IsSpecial && other.IsSpecial)
        {
            new Blast(wave).Mix(move);
            return wave;
        }

        board.Swap(move);
        if (move.From == move.To)
            new Blast(wave).SetOff(move.To);
        else if (dragged.IsSpecial)
            new Blast(wave).SetOff(move.To, partner: other.Symbol);
        else if (other.IsSpecial)
            new Blast(wave).SetOff(move.From, partner: dragged.Symbol);
        else
            Lines.Match(wave, move);
        return wave;
    }

    Wave Follow(Board board, int bet)
    {
        var wave = new Wave(board, rules, odds, bet);
        Lines.Match(wave);
        return wave;
    }

    // A column never holds two card packs, because the method Play recognises the new pack by its column.
    Cell? DropPack(Board board, List<Cell> gaps, int bet)
    {
        if (gaps.Count < 2 || odds.Packs.Length == 0 || random.NextDouble() >= odds.PackChancePerMove)
            return null;
        var cell = gaps[random.Next(gaps.Count)];
        if (board.HasPackIn(cell.Column) || Enumerable.Range(0, board.Columns).Count(board.HasPackIn) >= odds.MostPacks)
            return null;
        var pack = random.Draw(odds.Packs);
        board[cell] = Chip.Pack(pack.Kind, (long)pack.Amount * bet);
        return cell;
    }

    void Refill(Board board, List<Cell> gaps)
    {
        for (var draw = 0; draw < MostRedraws; draw++)
        {
            foreach (var gap in gaps)
                board[gap] = DrawColor();
            if (board.LegalMoves().Any() || board.HasLine())
                return;
        }

        // With few empty cells, perhaps no choice of colours allows a move. A special always does.
        board[gaps[^1]] = Chip.Of(Symbol.Bomb);
    }

    Chip DrawColor() => new(1 + random.Next(rules.Colors));
}
