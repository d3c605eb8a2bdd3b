/*
 * Checks what a level keeps when it is written as text and read back, and that tickets of a
 * MatchingPool count only for the period in which they were issued.
 */
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Game.Tests.Match3;

public sealed class LevelRecordTests
{
    [Fact]
    public void A_stored_level_keeps_its_cells_in_layers_and_drops_what_cannot_be_built() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var cell = new SlotInfo(new int2(2, 3));
        foreach (var id in new[] { "ChipGenerator", "SimpleBomb", "Chip" })
            cell.AddContent(LevelContent.GetItem<SlotContent>(id));
        cell.SetCurrentColorID(3);
        // One slot repeats a coordinate and the other lies outside the level. Reading drops both,
        // and the layer loses its reference to the latter.
        var (twin, outside) = (new SlotInfo(new int2(2, 3)), new SlotInfo(new int2(6, 0)));
        var layer = new SlotLayer();
        layer.SetSelection([cell, outside]);

        var text = Serializator.ToTextData(new Level { slots = [cell, twin, outside], layers = [layer] });
        var level = Serializator.FromTextData<Level>(text)!;

        var read = Assert.Single(level.slots);
        // The chip and the bomb cannot share a slot, so only the chip added last remains beside
        // the generator.
        Assert.Equal(["Chip", "ChipGenerator"], read.Content().Select(info => info.ID));
        Assert.Equal(ItemColorInfo.ByID(3), read.GetCurrentColor());
        Assert.Equal([read], level.layers[0].GetSlots(level));
        // Content with an unknown ID is skipped and the rest of the slot is kept.
        Assert.Single(Serializator.FromTextData<Level>(text.Replace("\"Chip\"", "\"Gone\""))!.slots[0].Content());
    });

    [Fact]
    public void A_ticket_that_is_returned_twice_or_too_late_returns_no_other()
    {
        var pool = new MatchingPool().Open();
        var (returned, forgotten) = (pool.Use(), pool.Use());
        returned.Dispose();
        pool.Dispose();
        Assert.Throws<InvalidOperationException>(() => pool.Use());

        Assert.False(pool.Open().IsDirty());
        pool.Use();
        // Both tickets come from before the pool was closed, so neither may release the one just
        // taken.
        returned.Dispose();
        forgotten.Dispose();

        Assert.False(pool.IsEmpty());
    }
}
