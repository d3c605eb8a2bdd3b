namespace ZMatchThree.Core;

/// <summary>Sends nodes to its eight neighbours. The catalogue's "SimpleBomb" is a <see cref="Bomb"/>, not this.</summary>
public sealed class SimpleBomb : NodeBombBase
{
    public override IEnumerable<SlotContent> GetNodeTargets() => Sides.all
        .Select(side => field.slots.all.GetValueOrDefault(slotModule.Center + side)?.GetCurrentContent())
        .OfType<SlotContent>()
        .Where(content => !content.IsIndestructible);
}
