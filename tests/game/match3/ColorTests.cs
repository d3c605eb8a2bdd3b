/*
 * Covers the colours of a level: which of them match, how settings map a colour index to an ID,
 * and how colours are baked into the slots. Prepare gives settings a palette and initializes them,
 * and both the conversion test and Bake rely on it. Bake fills a whole board from a seed and
 * returns the colour at each coordinate, so boards can be compared.
 */
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Game.Tests.Match3;

public sealed class ColorTests
{
    [Fact]
    public void Only_fixed_and_universal_colours_match()
    {
        ItemColorInfo[] colors =
            [ItemColorInfo.None, ItemColorInfo.Unknown, ItemColorInfo.ByID(0), ItemColorInfo.ByID(3), ItemColorInfo.Universal];

        var table = colors.Select(a => string.Concat(colors.Select(b => a.IsMatchWith(b) ? 'x' : '.')));

        // Rows and columns follow the order of the array above. The third row, for colour 0,
        // matches itself and the universal colour but not colour 3; None and Unknown do not even
        // match themselves.
        Assert.Equal([".....", ".....", "..x.x", "...xx", "..xxx"], table);
        Assert.All(colors, color => Assert.Equal(color, new ColoredVariable { info = color }.Clone()!.info));
    }

    /// <summary>
    /// The final -1 is the answer for the first index beyond the usable colours. Six colours with a
    /// palette of five leave five, and twelve stop at ten. For a preset the palette limits how many
    /// IDs are used, not their values: a palette of two keeps 3 and 1.
    /// </summary>
    [Theory]
    [InlineData(6, 5, new[] { 0, 1, 2, 3, 4, -1 })]
    [InlineData(12, 12, new[] { 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, -1 })]
    [InlineData(null, 8, new[] { 3, 1, 4, -1 })]
    [InlineData(null, 2, new[] { 3, 1, -1 })]
    public void A_level_gets_no_more_colours_than_its_palette_has(int? count, int paletteSize, int[] converted)
    {
        LevelColorSettings settings = count is { } size
            ? new FixedSizeColorSettings { count = size }
            : new PresetColorSettings { colorIDs = [3, 1, 4] };

        Prepare(settings, paletteSize);

        Assert.Equal(converted, Enumerable.Range(0, converted.Length).Select(settings.Convert));
    }

    [Fact]
    public void Baked_colours_differ_between_neighbours_and_follow_the_seed()
    {
        var baked = Bake(seed: 7);

        Assert.Equal([2, 3, 4, 5, 6], baked.Values.Distinct().Order());
        // A neighbour outside the board reads as -1, which equals no baked colour, so cells at the
        // edge need no special case.
        Assert.DoesNotContain(baked, cell => Sides.straight.Any(side => baked.GetValueOrDefault(cell.Key + side, -1) == cell.Value));
        Assert.Equal(baked, Bake(seed: 7));
        Assert.NotEqual(baked.Values, Bake(seed: 8).Values);
    }

    static Dictionary<int2, int> Bake(long seed)
    {
        var level = new Level { size = new int2(7, 9), randomSeed = seed };
        foreach (var coordinate in level.Area.GetPoints())
        {
            level.slots.Add(new SlotInfo(coordinate));
            // A baked colour needs content to hold it, so each slot gets a chip first.
            level.slots[^1].AddContent(new SimpleChip());
        }

        new MatchThreeColorBake().Bake(level, Prepare(new PresetColorSettings { colorIDs = [6, 5, 4, 3, 2] }, paletteSize: 8));
        return level.slots.ToDictionary(cell => cell.coordinate, cell => cell.GetCurrentColor().ID);
    }

    static LevelColorSettings Prepare(LevelColorSettings settings, int paletteSize)
    {
        // The palette is set before Initialize because its size limits the colours that Convert
        // can return.
        settings.colorPalette = new ItemColorPalette { colors = [.. Enumerable.Repeat(Color.White, paletteSize)] };
        settings.Initialize();
        return settings;
    }
}
