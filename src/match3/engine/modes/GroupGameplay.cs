using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Base of the modes in which the player picks a group of chips instead of swapping two.</summary>
public abstract class GroupGameplay : LevelGameplay
{
    public List<ChipMixRecipe> mixes = [];

    public override ColorBake GetColorBake() => new LazyColorBake();

    public override bool IsThereAnySolutions() => false;

    public override bool IsThereAnyPotentialTurns() => slots.all.Values.Any(slot => MatchingNeighbours(slot).Any());

    public Slot? GetSlot(Vector2 worldPosition) => space.clickables.Cast<Slot>(worldPosition, Slot.Offset);

    public ChipMixRecipe? GetMixRecipe(Slot? a, Slot? b) =>
        a?.GetCurrentContent() is { } first && b?.GetCurrentContent() is { } second
            ? mixes.Find(recipe => recipe.Equals(first.ID, second.ID))
            : null;

    protected static ItemColorInfo ColorOf(Slot slot) => (slot.GetCurrentContent() as IColored)?.colorInfo ?? ItemColorInfo.None;

    protected static IEnumerable<Slot> MatchingNeighbours(Slot slot) =>
        slot.StraightNeighbours().Where(neighbour => ColorOf(neighbour).IsMatchWith(ColorOf(slot)));

    /// <summary>Shows on a chip the bomb that it would become; null removes the picture.</summary>
    protected static void Preview(Slot? slot, string? bombID) =>
        (slot?.GetCurrentContent() as IContentWithOverlay)
            ?.SetOverlay(AssetManager.GetAsset<Sprite>(GetItem<BombChipBase>(bombID)?.overlayID));

    /// <summary>Slides one special chip onto the other, and plays the blast that the two make together.</summary>
    protected IEnumerator Mixing(Slot from, Slot onto, ChipMixRecipe recipe, float seconds)
    {
        if (from.GetCurrentContent() is not Chip moving || onto.GetCurrentContent() is not Chip center)
            yield break;

        if (GetItem<ChipMix>(recipe.mix)?.Clone() is not { } mix)
            yield break;

        yield return Animate(seconds, t => moving.position = Vector2.Lerp(from.position, onto.position, EasingFunctions.InOutQuad(t)));
        (mix.position, mix.slot) = (onto.position, onto);
        mix.SetChips(center, moving);
        matchDate++;
        HideHint();
        field.AddContent(mix);
        while (mix.IsAlive())
            yield return null;
    }
}
