namespace ZMatchThree.Core;

/// <summary>
/// Sends a flying effect to each of its eight neighbours. The content with the ID "SimpleBomb" isn't of this class, but a
/// <see cref="Bomb"/>.
/// </summary>
public sealed class SimpleBomb : NodeBombBase
{
    public override IEnumerable<SlotContent> GetNodeTargets() => Sides.all
        .Select(side => field.slots.all.GetValueOrDefault(slotModule.Center + side)?.GetCurrentContent())
        .OfType<SlotContent>()
        .Where(content => !content.IsIndestructible);
}
