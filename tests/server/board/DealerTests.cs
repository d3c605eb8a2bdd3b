/*
 * Checks how the dealer deals, plays and refills a board, which moves are legal and which one is
 * best. Small cases are drawn with Boards.Draw, where row 0 is the lowest, and a move such as
 * "12-02" names row and column of both cells. The first test instead plays thousands of random
 * moves and checks the rules that must hold after each. All random numbers are seeded, so a
 * failure can be repeated.
 */
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class DealerTests
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so each case starts with the same random
    /// sequence.
    /// </summary>
    readonly Dealer _dealer = Boards.Dealer(new Random(1));

    [Fact]
    public void Any_move_on_any_board_can_be_replayed_and_leaves_a_playable_board()
    {
        Symbol[] specials = [Symbol.Bomb, Symbol.DiscoBall, Symbol.LineHorizontal, Symbol.LineVertical];
        var random = new Random(2);
        var seen = new HashSet<FeatureKind>();
        for (var round = 0; round < 20_000; round++)
        {
            var board = _dealer.Deal();
            Assert.False(board.HasLine());
            var cells = board.Cells().ToArray();
            random.Shuffle(cells);
            // Places 0, 6 or 12 specials, depending on the round. The slice starts at 2, so it
            // never touches the first cell, where the first pack may go.
            foreach (var cell in cells[2..(2 + round % 3 * 6)])
                board[cell] = Chip.Of(specials[random.Next(specials.Length)]);
            // Every other round gets two packs in different columns, because a column may hold
            // only one, as checked below.
            foreach (var cell in cells.DistinctBy(cell => cell.Column).Take(round % 2 * 2))
                board[cell] = Chip.Pack(Symbol.Claw, 3);
            if (board.LegalMoves().ToArray() is not { Length: > 0 } moves)
                continue;
            var move = moves[random.Next(moves.Length)];
            move = random.Next(2) == 0 ? move : new Move(move.To, move.From);
            // Play changes the board in place. The replay starts from this copy and must reach the
            // same board from the outcome alone.
            var before = Board.FromRows(board.ToRows());

            var outcome = _dealer.Play(board, move, bet: 1);

            var best = _dealer.BestMove(board);
            Assert.Equal(new Replay(before, outcome).Run(move).ToRows(), board.ToRows());
            Assert.False(board.HasLine());
            Assert.True(board.IsLegal(best));
            Assert.Distinct(board.Cells().Where(cell => board[cell].IsPack).Select(cell => cell.Column));
            Assert.True(outcome.Waves.Sum(wave => wave.Count(feature => feature.Kind == FeatureKind.CardPack)) <= 1);
            // Only the packs placed above may be won. One that falls in during the move has to
            // wait for a later move.
            Assert.True(outcome.Pack is null || outcome.Pack == Chip.Pack(Symbol.Claw, 3), "A pack was won before it came to rest.");
            seen.UnionWith(outcome.Waves.SelectMany(wave => wave).Select(feature => feature.Kind));
        }
        // The random moves must have met every kind of feature, or the checks above would have
        // left one untested.
        Assert.Equal(Enum.GetValues<FeatureKind>(), seen.Order());
    }

    /// <summary>
    /// The four digits count the matching gems above, right of, below and left of the cell. 0102 is
    /// one to the right and two to the left. In the last case 2202 makes seven gems, but the kind
    /// is still Match5.
    /// </summary>
    [Theory]
    [InlineData("..p/pp.", "12-02", "Match3 0002 at 02 None")]
    [InlineData("..p./pp.p", "12-02", "Match4 0102 at 02 LineVertical")]
    [InlineData("p./p./.p/p.", "11-10", "Match4 2010 at 10 LineHorizontal")]
    [InlineData("..p../pp.pp", "12-02", "Match5 0202 at 02 DiscoBall")]
    [InlineData("..p./..p./pp.p", "03-02", "Match5 2002 at 02 Bomb")]
    [InlineData("..p../..p../pp.pp/..p..", "02-12", "Match5 2202 at 12 Bomb")]
    public void A_match_earns_its_special_where_the_player_moved(string picture, string move, string expected)
    {
        var match = Assert.Single(_dealer.Play(Boards.Draw(picture), Boards.Move(move), bet: 1).Waves[0]);

        Assert.Equal(expected, $"{match.Kind} {match.Form} at {match.Cell.Row}{match.Cell.Column} {match.Earned}");
    }

    [Fact]
    public void A_rainbow_takes_the_colour_it_is_swapped_with()
    {
        var blast = Assert.Single(_dealer.Play(Boards.Draw("p../..p/p*."), Boards.Move("00-01"), bet: 1).Waves[0]);

        Assert.Equal((FeatureKind.DiscoBall, Symbol.Purple, new Cell(0, 0)), (blast.Kind, blast.Color, blast.Cell));
    }

    [Theory]
    [InlineData("pp.", "00-01")]
    [InlineData("pp.", "00-00")]
    [InlineData("...p/pp..", "13-02")]
    [InlineData("pp..p", "04-02")]
    [InlineData("o#", "00-01")]
    [InlineData("pp#p", "03-02")]
    [InlineData("......o", "06-07")]
    public void Illegal_moves_are_known(string picture, string move) => Assert.False(Boards.Draw(picture).IsLegal(Boards.Move(move)));

    /// <summary>
    /// In the first drawing a line of four beats a line of three. In the second both moves make
    /// three, and the one beside the pack wins.
    /// </summary>
    [Theory]
    [InlineData("..p./pp../..../.p../p.pp", "01-11")]
    [InlineData("..p.../pp.#../....../....../..p.../pp....", "42-52")]
    public void The_best_move_prefers_specials_and_packs(string picture, string best) =>
        Assert.Equal(Boards.Move(best), _dealer.BestMove(Boards.Draw(picture)));

    [Fact]
    public void A_dropped_pack_is_multiplied_by_the_bet()
    {
        var odds = Boards.Tuning.Game.Board with { PackChancePerMove = 1, Packs = [new PackOdds(Symbol.FreeMove, Amount: 8, Weight: 1)] };
        var board = Boards.Draw("..p/pp.");

        new Dealer(Boards.Tuning.Rules, odds, new Random(1)).Play(board, Boards.Move("12-02"), bet: 3);

        // The amount 8 times the bet 3 gives 24, the last digits of the id.
        Assert.Equal(140024, board[Assert.Single(board.Cells(), cell => board[cell].IsPack)].Id);
    }

    [Fact]
    public void A_refill_that_cannot_give_a_move_drops_a_special()
    {
        // The board holds one rocket and otherwise only packs, which can't be swapped. Once the rocket has gone off, the player can only
        // swap chips that have just fallen in.
        var rules = Boards.Tuning.Rules with { Rows = 2, Columns = 3 };
        var odds = Boards.Tuning.Game.Board with { PackChancePerMove = 0 };
        var pack = Chip.Pack(Symbol.Shield, 1).Id;
        for (var seed = 0; seed < 50; seed++)
        {
            // "10-10" sets the rocket off where it is. At most two chips can then fall into its
            // column, too few for a line of three, so only a special gives a move.
            var board = Board.FromRows([[pack, pack, pack], [(int)Symbol.LineVertical, pack, pack]]);

            new Dealer(rules, odds, new Random(seed)).Play(board, Boards.Move("10-10"), bet: 1);

            Assert.NotEmpty(board.LegalMoves());
        }
    }
}
