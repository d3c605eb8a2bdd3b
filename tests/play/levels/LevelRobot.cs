/*
 * Each move takes the same path: PlayToEnd waits for a turn, and PlayMove checks the resting
 * board, rates the possible moves, draws the best one and waits until the board has accepted it.
 * Moves hides the differences between swapping, chaining and tapping, so the rest works for all
 * three. The same seed gives the same random numbers, which makes a failing run easier to repeat.
 */
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Testing;

/// <summary>Plays a level with real input, and checks the board whenever it rests.</summary>
/// <param name="tries">Whether the robot tries to reach the goals. If not, it makes any move.</param>
public sealed class LevelRobot(PlayedGame game, int seed, bool tries)
{
    readonly Random _random = new(seed);

    /// <summary>
    /// Read from the game at each use, because a level can pass from one board to another while the
    /// robot plays.
    /// </summary>
    Field Field => game.LevelField!;

    /// <returns>Whether the level was won.</returns>
    public bool PlayToEnd()
    {
        // UntilTurn gives false once no further turn comes; the page then tells a win from a loss.
        while (game.UntilTurn())
            PlayMove();
        return Page.GetCurrent()!.ID == "LevelComplete";
    }

    /// <summary>
    /// Must be called on the player's turn with at least one move on the board, since MaxBy throws
    /// on an empty sequence of tuples.
    /// </summary>
    public void PlayMove()
    {
        AssertSound();
        // Kept in locals because the move may finish this board, and Field would then give another
        // one.
        var gameplay = Field.gameplay;
        var turns = gameplay.Turns;
        // Worth gives whole numbers and the random part stays below 1, so it only decides between
        // equal moves. Without goals to aim at, it decides alone.
        var (gesture, _) = Moves().MaxBy(move => _random.NextDouble() + (tries ? move.Hit.Sum(Worth) : 0));
        game.DrawThrough(gesture);
        game.Until(() => gameplay.Turns > turns, 5, $"the move over {string.Join(" ", gesture.Select(cell => cell.coordinate))} counts");
        // Without this wait the caller's next UntilTurn could take the turn just used for a new
        // one.
        game.Until(() => !gameplay.IsWaitingForPlayerTurn());
    }

    static IEnumerable<Slot> Alike(Slot slot) =>
        slot.StraightNeighbours().Where(other => other.GetCurrentColor().IsMatchWith(slot.GetCurrentColor()));

    static Slot[] ChainFrom(Slot start)
    {
        List<Slot> chain = [start];
        // Greedy: takes the first fitting neighbour and stops at a dead end, so the chain need not
        // be the longest. A new link must match all earlier ones, because a link may match two
        // colours that do not match each other.
        while (Alike(chain[^1]).Except(chain).FirstOrDefault(next => chain.All(link => Matches(link, next))) is { } link)
            chain.Add(link);
        return [.. chain];

        static bool Matches(Slot a, Slot b) => a.GetCurrentColor().IsMatchWith(b.GetCurrentColor());
    }

    /// <summary>
    /// Gesture holds the cells to draw over, and Hit the cells that the move is rated by. They are
    /// the same for a chain, while a tap draws one cell and hits its whole group.
    /// </summary>
    IEnumerable<(Slot[] Gesture, Slot[] Hit)> Moves()
    {
        var cells = Field.slots.all;
        return Field.gameplay switch
        {
            MatchThreeGameplay swap => swap.FindMoves().ToList().Select(move =>
                (new[] { cells[move.A], cells[move.B] }, move.solution.contents.Select(content => content.GetParent()!).ToArray())),
            MatchChainGameplay => cells.Values.Select(ChainFrom).Where(chain => chain.Length > 1).Select(chain => (chain, chain)),
            _ => cells.Values.Where(cell => Alike(cell).Any() || cell.GetCurrentContent() is BombChipBase)
                .Select(cell => (new[] { cell }, MatchClickGameplay.Matcher([], cell).ToArray())),
        };
    }

    /// <summary>
    /// A bomb starts at 6 and anything else at 1. Each content here or beside it that an open goal
    /// wants adds 3, and so does each Ingredient higher up in the column. A plain wanted chip below
    /// one Ingredient gives 1 + 3 + 3 = 7.
    /// </summary>
    double Worth(Slot slot)
    {
        var goals = Field.fieldContext.GetAll<CollectionGoal>(goal => !goal.IsComplete()).ToList();
        var around = slot.StraightNeighbours().Select(near => near.GetCurrentContent()).Where(content => content is INearHitDestroyable);
        var above = Field.slots.all.Values.Where(cell => cell.coordinate.X == slot.coordinate.X && cell.coordinate.Y > slot.coordinate.Y);
        return (slot.GetCurrentContent() is BombChipBase ? 6 : 1)
            + 3 * slot.GetAllContent().Concat(around).Count(content => goals.Exists(goal => goal.ContentFilter(content!)))
            + 3 * above.Count(cell => cell.GetCurrentContent() is Ingredient);
    }

    void AssertSound()
    {
        var cells = Field.slots.all.Values;
        // With a block on the board, or without any generator, chips may be unable to reach every
        // cell.
        var isClosed = cells.Any(cell => cell.HasBaseContent<Block>()) || !cells.Any(cell => cell.HasBaseContent<ChipGenerator>());
        Assert.False(MatchingPool.Get(Field.fieldContext).IsOpen());
        Assert.False(Field.gameplay is MatchThreeGameplay swap && Field.referee.TakeSolutions(swap).Count > 0);
        foreach (var cell in cells)
        {
            // A cell may stay empty only if no chip can fall into it.
            var feeders = cells.Where(other => other.falling.ContainsValue(cell) && other.GetCurrentContent() is Chip);
            var isCutOff = isClosed && !feeders.Any() && !cell.HasBaseContent<ChipGenerator>();
            Assert.True(cell.IsFilled() || isCutOff, $"{cell.coordinate} is empty");
        }

        foreach (var chip in Field.fieldContext.GetAll<Chip>(chip => !chip.destroyed))
        {
            // Chip and slot must point at each other; a chip that its slot no longer knows would
            // be left over from a move.
            Assert.Same(chip, chip.GetParent()?.GetContent<Chip>());
            Assert.True(chip.localPosition.Length() < 0.001f, $"the chip of {chip.slotModule.Center} is not in its place");
        }
    }
}
