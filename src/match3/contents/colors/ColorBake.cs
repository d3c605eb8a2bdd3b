/*
 * Fills in open colours of a level and then converts colour numbers to the palette. Bake seeds the
 * random generator, gives each open cell a first list of choices, and colours the cells in three
 * passes, asking the subclass's ColorGeneration at each step. MatchThreeColorBake avoids lines of
 * equal colours, while LazyColorBake looks at neighbours for the first list only. Conversion comes
 * last, since the choices and comparisons use the level's own numbers.
 */
using Nears = System.Collections.Generic.Dictionary<Zentro.Side, ZMatchThree.Core.ItemColorInfo>;

namespace ZMatchThree.Core;

/// <summary>
/// Chooses the colours that a level file leaves open; the same seed gives the same colours. Also replaces the level's own colour numbers by
/// those of the palette.
/// </summary>
public abstract class ColorBake
{
    public enum GenerationType
    {
        AllUnkonwn,
        EvenSlots,
        OddSlots,
        EvenFinal,
    }

    public ZRandom random = ZRandom.main;

    public void Bake(LiveContext context) => Bake(context.GetArgument<Level>()!, context.GetArgument<LevelColorSettings>()!);

    public void Bake(Level level, LevelColorSettings settings)
    {
        // Colours depend on the order of the draws as well as on the seed, so adding or moving a
        // draw changes existing levels.
        random = new ZRandom(level.randomSeed);
        var possible = settings.dictionary.Keys.ToArray();
        // ToDictionary throws on a repeated key, so just the first cell of each coordinate is
        // kept.
        var cells = level.slots.DistinctBy(cell => cell.coordinate).ToDictionary(cell => cell.coordinate);
        // ToArray finishes this query before the loop below sets colours. Run lazily, it would see
        // cells that are already coloured.
        var open = cells.Values
            .Where(cell => cell.GetCurrentColor().type == ItemColor.KnownRandom)
            .Select(cell => (cell, ColorGeneration(possible, NearColors(cells, cell), GenerationType.AllUnkonwn)))
            .ToArray();

        // The cells are split like the squares of a chessboard. The first half gets colours, then the second half. At last the first half
        // gets new ones, because the colours of its neighbours are known by then.
        for (var pass = 0; pass < 3; pass++)
            foreach (var (cell, firstChoice) in open)
            {
                // Cell (2, 1) has parity 1 and is coloured in passes 0 and 2. Cell (2, 2) has
                // parity 0 and is coloured in pass 1.
                var parity = (cell.coordinate.X + cell.coordinate.Y) % 2;
                if (parity == pass % 2)
                    continue;

                var nears = NearColors(cells, cell);
                var choice = pass == 2 ? ColorGeneration(possible, nears, GenerationType.EvenFinal) : firstChoice;
                var generation = parity == 0 ? GenerationType.EvenSlots : GenerationType.OddSlots;
                // If the list is null or empty, any possible colour is drawn, even one like a
                // neighbour's.
                cell.SetCurrentColorID(choice is { Length: > 0 } ? ColorGeneration(choice, nears, generation)![0] : Draw(possible));
            }

        var variables = level.slots.SelectMany(cell => cell.Content()).Select(content => content.GetVariable<ColoredVariable>());
        foreach (var variable in variables.OfType<ColoredVariable>())
        {
            // Contents draw without regard to neighbours. The next test is not an else, so that a
            // colour just drawn can be converted too.
            if (variable.info.type == ItemColor.KnownRandom)
                variable.info = ItemColorInfo.ByID(Draw(possible));
            if (variable.info.type == ItemColor.Known)
                variable.info = ItemColorInfo.ByID(settings.Convert(variable.info.ID));
        }
    }

    /// <summary>
    /// May return null or an empty array for AllUnkonwn and EvenFinal. For EvenSlots and OddSlots
    /// with colours to choose from, it must return at least one, as Bake takes the first without a
    /// check.
    /// </summary>
    public abstract int[]? ColorGeneration(int[] possibleColors, Nears nears, GenerationType generation);

    protected static bool Matches(Nears nears, Side side, int colorID) =>
        nears.TryGetValue(side, out var near) && near.IsMatchWith(colorID);

    /// <summary>
    /// With colours 1, 2 and 3, a 1 on the left and a 2 on top leave just 3. The result can be
    /// empty.
    /// </summary>
    protected static int[] UnlikeStraightNeighbours(int[] colors, Nears nears) =>
        [.. colors.Where(color => !Sides.straight.Any(side => Matches(nears, side, color)))];

    protected int Draw(int[] colors) => colors.GetRandom(random);

    static Nears NearColors(Dictionary<int2, SlotInfo> cells, SlotInfo cell)
    {
        var nears = new Nears();
        foreach (var side in Sides.all)
            if (cells.TryGetValue(cell.coordinate + side, out var near) && near.GetCurrentColor().IsMatchableColor())
                nears[side] = near.GetCurrentColor();
        return nears;
    }
}

public sealed class MatchThreeColorBake : ColorBake
{
    public override int[]? ColorGeneration(int[] possibleColors, Nears nears, GenerationType generation)
    {
        if (generation is GenerationType.AllUnkonwn or GenerationType.EvenFinal)
            return UnlikeStraightNeighbours(possibleColors, nears);

        // Rejects a colour that matches on two opposite sides, where this cell would complete
        // three in a row. With 2 on the left and right, 1 and 3 remain; with 2 on the left and
        // top, 2 is still allowed. If nothing remains, the full list is used.
        var acceptable = Array.FindAll(
            possibleColors, color => !Sides.straight.Any(side => Matches(nears, side, color) && Matches(nears, side.Mirror(), color)));
        return [Draw(acceptable.Length > 0 ? acceptable : possibleColors)];
    }
}

public sealed class LazyColorBake : ColorBake
{
    /// <summary>
    /// EvenFinal gives null, so in the last pass Bake draws from all possible colours.
    /// </summary>
    public override int[]? ColorGeneration(int[] possibleColors, Nears nears, GenerationType generation) => generation switch
    {
        GenerationType.AllUnkonwn => UnlikeStraightNeighbours(possibleColors, nears),
        GenerationType.EvenFinal => null,
        _ when possibleColors.Length > 0 => [Draw(possibleColors)],
        _ => nears.Values.Distinct().GetRandom(random) is { type: ItemColor.Known } near ? [near.ID] : null,
    };
}
