/*
 * Rearranges the chips to match the server's reshuffled board. The short overload collects the
 * chips; the other notes where each one lies, lets LayOut place them by symbol and then checks the
 * result. The isShufled flag links the two: LayOut sets it on each chip it has placed, and Shuffle
 * clears it again.
 */
using Vexo.App;

namespace ZMatchThree.Core;

public abstract partial class LevelGameplay
{
    /// <summary>While anything is listed here, no shuffle happens.</summary>
    public readonly List<object> shuffleLockers = [];

    public bool Shuffle(bool immediate) => Shuffle(
        slots.all.Values.Select(slot => slot.GetCurrentContent()).OfType<Chip>()
            .Where(chip => chip is IShuffled and IColored && chip.colorInfo.type == ItemColor.Known),
        immediate);

    /// <summary>Lays the chips out as the server has reshuffled them. If that gives no playable board, nothing moves.</summary>
    public bool Shuffle(IEnumerable<Chip?>? chips, bool immediate)
    {
        if (shuffleLockers.Count > 0 || chips is null || DataLayer.Instance.BoardData is not { isBoardReshuffle: true } board)
            return false;

        // Noted before LayOut detaches the chips, as a refused layout is undone from this list.
        var homes = chips.OfType<Chip>().Distinct().Select(chip => (Chip: chip, Slot: chip.GetParent())).ToArray();
        if (homes.Length == 0)
            return false;

        var moved = Array.ConvertAll(homes, home => home.Chip);
        // The board is searched only once each chip has a cell. It must hold no finished match and
        // at least one possible turn.
        var accepted = LayOut(moved, board.boardUI) && !IsThereAnySolutions() && IsThereAnyPotentialTurns();
        foreach (var (chip, home) in homes)
        {
            chip.isShufled = false;
            if (!accepted)
                home?.AddContent(chip);
            else if (immediate)
                chip.localPosition = Vector2.Zero;
        }

        if (accepted)
            lcAnimator.PlaySound("Shuffle");
        return accepted;
    }

    /// <returns>Whether every chip found a cell.</returns>
    static bool LayOut(Chip[] chips, List<List<int>> layout)
    {
        // Runs row by row from the lowest Y. A chip without a slot adds no cell, so the count at
        // the end differs and the layout is refused.
        var cells = chips.Select(chip => chip.GetParent()).OfType<Slot>()
            .OrderBy(slot => slot.coordinate.Y).ThenBy(slot => slot.coordinate.X).ToArray();
        foreach (var chip in chips)
            chip.BreakParent();

        foreach (var cell in cells)
        {
            // Symbols are one above colour IDs: symbol 3 takes the first unplaced chip with ID 2.
            // A missing row gives null, which no chip matches.
            var symbol = layout.ElementAtOrDefault(cell.coordinate.Y)?.ElementAtOrDefault(cell.coordinate.X);
            if (Array.Find(chips, chip => !chip.isShufled && chip.colorInfo.ID + 1 == symbol) is not { } next)
                return false;

            next.isShufled = true;
            cell.AddContent(next);
        }
        return cells.Length == chips.Length;
    }
}
