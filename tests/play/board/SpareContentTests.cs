/*
 * Builds rarely used content by hand, puts it on the field of a started game and drives it without
 * a full player's turn. Tests that hit something advance matchDate and open a matching themselves,
 * then let time pass until the content is gone. Put places content in a cell, and Case makes a
 * weighted entry for the generators.
 */
using Zentro;
using Zentro.Effects;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

/// <summary>Tests kinds of content that levels may use, although the game's own boards and levels don't.</summary>
public sealed class SpareContentTests
{
    /// <summary>
    /// The two mixed pieces are not counted. Three other chips have the partner's colour, hence 3.
    /// With a line special each of these three also clears the other six cells of its own row, 3 +
    /// 18 = 21. With a second colour bomb the whole board goes, 7 * 9 - 2 = 61.
    /// </summary>
    [Theory]
    [InlineData("r", 3)]
    [InlineData("-", 3 + 3 * 6)]
    [InlineData("*", 61)]
    public void A_colour_bomb_mixes_with_a_chip_a_special_or_another_colour_bomb(string partner, int destroyed) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("'generatedSymbolsByColumn' is empty", "No definition of mix");
        game.SetBoard("r", "..r", "....r", "o" + partner);
        var field = game.Field;
        var (own, other) = (field.slots.all[int2.zero], field.slots.all[int2.right]);
        // The drawn piece makes way for the NodeBomb before the counter is attached, so its end
        // doesn't add to the total.
        own.GetContent<Chip>()!.Kill();
        var bomb = new NodeBomb { symbolType = Vexo.Play.SymbolsType.DiscoBall, MixPriority = -1 };
        field.FillSlot(own, bomb);
        var second = other.GetContent<Chip>()!;
        // Gives the partner the colour of the three lone chips, since a special drawn on the board
        // doesn't bring the one this test needs.
        second.colorInfo = ItemColorInfo.ByID(2);
        var mix = new MixableChipMix { slot = other };
        mix.SetChips(second, bomb);
        var gone = 0;
        field.events.onSlotContentDestroyed += _ => gone++;

        game.Gameplay.NextTask<MatchingTask>();
        field.AddContent(mix);
        // Stops at the start of gravity, so that only the mix itself is counted and no match made
        // by falling chips.
        game.Until(() => game.Gameplay.GetCurrentTask() is GravityTask);

        Assert.Equal(destroyed, gone);
        Assert.False(bomb.IsAlive() || second.IsAlive() || mix.IsAlive());
    });

    [Fact]
    public void A_weighted_generator_draws_by_weight_until_a_limiter_stops_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        // Weights 0, 1 and 3 add up to 4: "Rainbow" never comes, and "SimpleBomb" comes in a
        // quarter of the draws, about 250 of 1000. The range of 180 to 320 below is some five
        // standard deviations wide on either side.
        var generator = new ExtendedChipGenerator { cases = [Case("Rainbow", 0), Case("SimpleBomb", 1), Case("Chip", 3)] };
        game.Field.AddContent(generator);
        game.Field.AddContent(new ChipLimiter { chipID = "SimpleBomb", count = 1 });
        int Drawn(string id) => Enumerable.Range(0, 1000).Count(_ => generator.GetNextChipInfo()!.ID == id);

        Assert.Equal(0, Drawn("Rainbow"));
        Assert.InRange(Drawn("SimpleBomb"), 180, 320);

        // Reports one generated bomb by hand, which uses up the limit of 1. With "Rainbow" at
        // weight 0, only "Chip" is left to draw.
        game.Field.events.onGenerate(LevelContent.GetItem<Bomb>()!);
        Assert.Equal(1000, Drawn("Chip"));
    });

    [Fact]
    public void A_neighbour_bomb_in_a_corner_takes_the_chips_around_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var bomb = Put(game, new SimpleBomb { bodyName = "Bomb", hit = { nodeEffect = "RainbowRay" } }, int2.zero);
        Put(game, new BlockChip { bodyName = "Bomb" }, int2.right);

        // The hit comes straight from the test and not from a turn, so matchDate is advanced and a
        // matching is held open around it here.
        game.Gameplay.matchDate++;
        using var matching = MatchingPool.Get(bomb.context).Open();
        bomb.HitAndScore(new HitContext(bomb.context, bomb.slotModule.Slots(), HitReason.Player));
        game.Until(() => !bomb.IsAlive());

        // The pattern also matches a slot without a chip, so a cell counts as emptied whether its
        // chip is gone or still being destroyed. From the corner, a reach of one cell leaves four
        // cells on the board, the block chip's among them.
        var emptied = game.Field.slots.all.Values.Where(slot => slot.GetContent<Chip>() is not { destroying: false });
        Assert.Equal([(0, 0), (0, 1), (1, 0), (1, 1)], emptied.Select(slot => (slot.coordinate.X, slot.coordinate.Y)).Order());
    });

    [Fact]
    public void A_block_chip_stops_a_rocket_and_breaks_beside_a_match() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.SetBoard("-");
        var block = Put(game, new BlockChip { bodyName = "Bomb", breakLines = true }, new int2(3, 0));
        var coconut = Put(game, new CoconutCandy { bodyName = "Bomb", colorInfo = ItemColorInfo.ByID(1) }, new int2(3, 1));
        // The colour given above doesn't stick: the coconut reports the universal one.
        Assert.Equal(ItemColorInfo.Universal, coconut.colorInfo);

        var rocket = game.Field.fieldContext.Get<LinedBomb>()!;
        rocket.OnStartDestroying();
        var lines = rocket.hit.GetDestroyingEffectCallbacks().OfType<LinedExplosionLogicProvider.Callback>().Single().lines;
        // The rocket stands in column 0 and the block in column 3, so the line has size 3 instead
        // of running along the whole row.
        Assert.Equal(3, Assert.Single(lines).size);

        game.Gameplay.matchDate++;
        using var matching = MatchingPool.Get(block.context).Open();
        // The reason matters: it makes this hit count as a match next to the block, which lies one
        // cell below the coconut.
        coconut.GetParent()!.HitAndScore(new HitContext(block.context, coconut.slotModule.Slots(), HitReason.Matching));
        game.Until(() => !block.slotModule.HasSlot(), 1);
        Assert.True(block.IsAlive(), "Its cell is free while its clip still plays.");
        game.Until(() => !block.IsAlive() && !coconut.IsAlive(), 1);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void A_generator_shows_its_unusual_chips_and_a_charge_runs_out() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        var template = AssetManager.GetPrefab("Bomb")!;
        // Removed at once, so that the prefab has just the generator's body when content is
        // created from it.
        template.Get<SlotContentBody>()!.DestroyNow();
        template.Add<ChipGeneratorBody>();
        var icons = new SceneObject("Icons", template.Transform);
        for (var i = 0; i < 3; i++)
            new SceneObject("icon", icons.Transform).Add<SpriteRenderer>();
        LevelContent.GetItem<Chip>("Rainbow")!.miniIcon = "special-rainbow";
        LevelContent.GetItem<Chip>("SimpleBomb")!.miniIcon = "special-bomb";
        var top = new int2(0, Boards.Rows - 1);

        var generator = new ExtendedChipGenerator { bodyName = "Bomb" };
        generator.cases = [Case("SimpleBomb", 1), Case("Chip", 9), Case("Rainbow", 2)];
        Put(game, generator, top);
        var shown = generator.body!.Transform.Find("Icons").GetAllInChildren<SpriteRenderer>().Where(icon => icon.Object.ActiveSelf);
        // The plain chip gets no icon in spite of its weight of 9, so one of the three renderers
        // stays inactive. "Rainbow" with weight 2 stands before "SimpleBomb" with 1, and the two
        // are spread to the anchors 0 and 1.
        Assert.Equal([("special-rainbow", 0f), ("special-bomb", 1f)], shown.Select(icon => (icon.Sprite!.Name, icon.Rect.AnchorMin.X)));

        var charge = new ChipGeneratorCharge { chips = [Case("Rainbow", 1).info] };
        Put(game, charge, top);
        Assert.Equal("Rainbow", charge.GetNext()!.ID);
        // The charge holds a single chip. After the second request has come back empty, the charge
        // must be dead and its slot free of modifiers.
        Assert.Null(charge.GetNext());
        Assert.False(charge.IsAlive() || game.Field.slots.all[top].HasBaseContent<SlotModifier>());
        Assert.Empty(game.Errors);
    });

    /// <summary>
    /// Joins the content to the field first and to the cell's slot second. Returns the same
    /// instance, so that a test can go on watching it.
    /// </summary>
    static T Put<T>(PlayedGame game, T content, int2 cell) where T : SlotContent
    {
        game.Field.AddContent(content);
        game.Field.slots.all[cell].AddContent(content);
        return content;
    }

    static ExtendedChipGenerator.ECGCase Case(string id, float weight) =>
        new() { info = new ContentInfo(LevelContent.GetItem<Chip>(id)!), weight = weight };
}
