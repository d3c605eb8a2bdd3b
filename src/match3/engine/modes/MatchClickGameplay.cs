using System.Collections;

namespace ZMatchThree.Core;

/// <summary>The mode in which the player taps a group of connected chips of one colour.</summary>
public sealed class MatchClickGameplay : GroupGameplay
{
    /// <summary>
    /// Says which bomb a group of a certain size leaves. vertCount and horizCount are one less than the rows and columns that the group
    /// needs.
    /// </summary>
    public sealed class Combination : GroupCombination
    {
        public int vertCount = 1;
        public int horizCount = 1;

        public override void Serialize(Writer writer)
        {
            base.Serialize(writer);
            writer.Write("vertCount", vertCount);
            writer.Write("horizCount", horizCount);
        }

        public override void Deserialize(Reader reader)
        {
            base.Deserialize(reader);
            reader.Read("vertCount", ref vertCount);
            reader.Read("horizCount", ref horizCount);
        }

        protected override bool HasShape(int2 size) => Spans(size - int2.one, vertCount, horizCount);
    }

    const float MixSeconds = 0.2f;
    const float GatherSeconds = 1 / 7f;

    public readonly ExplosionParameters clickBouncing = new();
    public readonly ExplosionParameters matchBouncing = new();
    public List<Combination> combinations = [];

    Slot? matchingSlot;
    bool _released;

    /// <summary>
    /// Adds the centre to <paramref name="all"/>, and every cell that is connected with it through neighbouring chips of matching colours.
    /// A universal chip matches all colours, so it can connect chips of different colours.
    /// </summary>
    public static List<Slot> Matcher(List<Slot> all, Slot center)
    {
        if (center.GetCurrentContent() is not IColored)
            return all;

        all.Add(center);
        foreach (var neighbour in MatchingNeighbours(center).Where(neighbour => !all.Contains(neighbour)))
            Matcher(all, neighbour);
        return all;
    }

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        events.onStartTask += OnStartTask;
    }

    public override void OnRemoveFromSpace(Space space)
    {
        events.onStartTask -= OnStartTask;
        base.OnRemoveFromSpace(space);
    }

    public override void SetupControl(TouchControl control)
    {
        control.onTouch += OnTouch;
        control.onTouchEnd += OnTouchEnd;
    }

    public override void ClearControl(TouchControl control)
    {
        control.onTouch -= OnTouch;
        control.onTouchEnd -= OnTouchEnd;
    }

    public override bool IsThereAnyPotentialTurns() =>
        base.IsThereAnyPotentialTurns() || slots.all.Values.Any(slot => slot.GetCurrentContent() is BombChipBase);

    /// <summary>The groups of at least two connected cells of the same colour. A tap on any of these groups is a move.</summary>
    public List<List<Slot>> FindMoves()
    {
        List<List<Slot>> groups = [];
        foreach (var slot in slots.all.Values)
        {
            if (!groups.Exists(group => group.Contains(slot)) && Matcher([], slot) is { Count: >= 2 } found)
                groups.Add(found);
        }

        return groups;
    }

    public override IEnumerator Matching()
    {
        if (!_released || matchingSlot is not { } pressed)
            yield break;

        var isBomb = pressed.GetCurrentContent() is BombChipBase;
        var partner = pressed.StraightNeighbours().Where(neighbour => isBomb && GetMixRecipe(pressed, neighbour) is not null)
            .MinBy(neighbour => mixes.IndexOf(GetMixRecipe(pressed, neighbour)!));
        if (partner is not null)
        {
            OnNextTurn();
            yield return Mixing(partner, pressed, GetMixRecipe(pressed, partner)!, MixSeconds);
            yield break;
        }

        var group = Matcher([], pressed) is [_, ..] colored ? colored : [pressed];
        if (group.Count >= 2 || isBomb)
            yield return Bursting(group, pressed);
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("clickBouncing", clickBouncing);
        writer.Write("matchBouncing", matchBouncing);
        writer.Write("combinations", combinations);
        writer.Write("mixes", mixes);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        reader.Deserialize("clickBouncing", clickBouncing);
        reader.Deserialize("matchBouncing", matchBouncing);
        combinations = [.. reader.ReadCollection<Combination>("combinations").NotNull()];
        mixes = [.. reader.ReadCollection<ChipMixRecipe>("mixes").NotNull()];
    }

    string? BombFor(List<Slot> group) => combinations.Find(rule => rule.IsSuitable(group))?.bomb;

    void OnStartTask(Task task)
    {
        HideOverelay();
        if (task is WaitTask)
            ShowOverlay();
        if (task is not MatchingTask)
            (matchingSlot, _released) = (null, false);
    }

    void ShowOverlay()
    {
        foreach (var group in FindMoves())
            group.ForEach(slot => Preview(slot, BombFor(group)));
    }

    void HideOverelay()
    {
        foreach (var slot in slots.all.Values)
            Preview(slot, null);
    }

    void OnTouch(TouchData touch)
    {
        if (touch.IsOverUI || !IsReadyForMove || GetSlot(touch.currentWorldPosition) is not { } slot || slot == matchingSlot)
            return;

        matchingSlot = slot;
        field.Explode(slot.position, clickBouncing);
    }

    void OnTouchEnd(TouchData touch)
    {
        if (touch.IsCanceled && !_released)
            matchingSlot = null;
        if (touch.IsOverUI || !IsReadyForMove || matchingSlot is null || GetSlot(touch.currentWorldPosition) != matchingSlot)
            return;

        _released = true;
        NextTask<MatchingTask>();
    }

    IEnumerator Bursting(List<Slot> group, Slot pressed)
    {
        // A hit spares what was made since matchDate last changed. Creating the HitContext already hits the obstacles beside the group. So
        // that none of them is spared, matchDate changes first.
        matchDate++;
        var hit = new HitContext(context, group, HitReason.Matching);
        var plain = group.FindAll(slot => slot.HasPlainChip());
        var chips = plain.ConvertAll(slot => slot.GetCurrentContent()!);
        var center = plain.MinBy(slot => slot.coordinate.FourSideDistanceTo(pressed.coordinate)) ?? pressed;
        var color = ColorOf(center);

        field.Explode(center.position, matchBouncing);
        yield return Animate(GatherSeconds, t =>
        {
            foreach (var (chip, slot) in chips.Zip(plain))
                chip.position = Vector2.Lerp(slot.position, center.position, t);
        });

        var points = group.Sum(slot => slot.Hit(hit));
        score.AddScore(points);
        if (points > 0)
            center.ShowScoreEffect(points, color);
        if (plain.Count > 0)
            LeaveBomb(GetItem<Chip>(BombFor(group)), center, color);
        OnNextTurn();
    }
}
