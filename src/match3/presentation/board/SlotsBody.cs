/*
 * Draws a list of cells as outlines, tiles and a frame, and plays the clips that bring the board
 * in and out. Changes to the cells go through Rebuild, also those from AddPoints and Rollout. The
 * animate flag ties the parts together: while Show or Hide runs, Rebuild only stores its latest
 * request, and a second Show or Hide ends at once.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>The board under the chips: the cells' outline, their chequered tiles and the frame around them.</summary>
public sealed class SlotsBody : SpaceObject, IReserved
{
    const string showClip = "Show";
    const string hideClip = "Hide";

    public SlotRenderer? slotRenderer;
    /// <summary>More outlines, around the same cells as <see cref="slotRenderer"/>.</summary>
    public SlotRenderer[] rims = [];

    public SpriteRenderer? slotBackground;
    public Color oddSlotColor = new(0.23f, 0.38f, 1);
    public Color evenSlotColor = new(0.23f, 0.32f, 0.55f);

    /// <summary>A nine-slice sprite, stretched around all cells.</summary>
    public SpriteRenderer? frame;

    public float frameWidth;

    /// <summary>
    /// A pool that only grows. The tile at an index serves the cell at that index of the last drawn
    /// list, and surplus tiles are switched off and kept for later.
    /// </summary>
    readonly List<SpriteRenderer> slots = [];
    ContentAnimator? animator;
    bool animate;
    int2[]? rebuildRequest;

    public override void Initialize()
    {
        base.Initialize();
        animator = Object.Get<ContentAnimator>();
    }

    public void Rollout()
    {
        foreach (var slot in slots)
            slot.Get<ContentAnimator>()?.Stop();
        animator?.Stop();
        // This must come before Rebuild, which would otherwise store the empty list and leave the
        // old cells standing.
        animate = false;
        Rebuild([]);
    }

    public void AddPoints(IEnumerable<int2> points) => Rebuild([.. (slotRenderer?.GetSlots() ?? []).Union(points)]);

    /// <summary>
    /// Draws exactly these cells. During an animation it only remembers them, and they are drawn when <see cref="Show"/> ends.
    /// </summary>
    public void Rebuild(int2[] points)
    {
        // A direct drawing also drops an older request, so that Show can't bring outdated cells
        // back at its end.
        rebuildRequest = animate ? points : null;
        if (animate)
            return;

        slotRenderer?.RebuildImmediate(points);
        foreach (var rim in rims)
            rim.RebuildImmediate(points);
        PlaceFrame(points);
        if (slotBackground is null)
            return;

        foreach (var unused in slots.Skip(points.Length))
            unused.Object.SetActive(false);
        foreach (var (index, point) in points.Index())
        {
            var slot = EmitSlot(slotBackground, index);
            slot.Name = $"Slot_({point.X},{point.Y})";
            slot.Color = int.IsEvenInteger(point.X + point.Y) ? evenSlotColor : oddSlotColor;
            slot.Transform.LocalPosition = Slot.CenterOf(point).XYZ;
        }
    }

    SpriteRenderer EmitSlot(SpriteRenderer template, int index)
    {
        // Rebuild asks for indices in ascending order, so a missing tile is always the next one to
        // append. The template itself serves as tile 0, and the others are copies beside it.
        if (index == slots.Count)
            slots.Add(index == 0 ? template : template.Instantiate(template.Transform.Parent));

        var slot = slots[index];
        slot.Object.SetActive(true);
        // A reused tile may still be turned or scaled, for example by a clip that Rollout stopped
        // halfway.
        slot.Transform.LocalRotation = Quaternion.Identity;
        slot.Transform.LocalScale = Vector3.One;
        return slot;
    }

    void PlaceFrame(int2[] points)
    {
        frame?.Object.SetActive(points.Length > 0);
        if (frame is null || points.Length == 0)
            return;

        var cells = new area(points);
        var size = cells.size.ToVector2() * Slot.Offset;
        frame.Transform.LocalPosition = (cells.position.ToVector2() * Slot.Offset + size / 2).XYZ;
        // The width counts once on each side, so it is doubled here and the centre stays where it
        // is.
        frame.Size = size + new Vector2(2 * frameWidth);
    }

    public IEnumerator Show()
    {
        if (animate)
            yield break;

        animate = true;
        try
        {
            // The tiles play only after the body's own clip. Rewinding them first keeps them from
            // standing there in their final state until then.
            foreach (var cell in CellAnimators())
                cell.Rewind(showClip);
            yield return animator?.PlayAndWait(showClip);
            yield return PlaySlots(showClip);
        }
        finally
        {
            // Being in a finally block, this also runs if the coroutine is disposed or fails. A
            // flag left set would block each later Show and Hide, and Rebuild would stop drawing.
            animate = false;
        }

        // The flag is already cleared here, so Rebuild draws the request instead of storing it
        // again.
        if (rebuildRequest is not null)
            Rebuild(rebuildRequest);
    }

    public IEnumerator Hide()
    {
        if (animate)
            yield break;

        animate = true;
        try
        {
            // The reverse of Show: the tiles leave first, and the body follows.
            yield return PlaySlots(hideClip);
            yield return animator?.PlayAndWait(hideClip);
        }
        finally
        {
            animate = false;
        }
    }

    // All cells start the same clip in the same frame, so it is enough to wait for one of them.
    IEnumerator? PlaySlots(string clip)
    {
        var cells = CellAnimators();
        foreach (var cell in cells)
            cell.Play(clip);
        // Null if no tile can animate, so there is no clip to wait for.
        return cells.LastOrDefault()?.WaitPlaying();
    }

    /// <summary>
    /// Pooled tiles that are switched off stay out, because PlaySlots waits for the last one in
    /// this list.
    /// </summary>
    ContentAnimator[] CellAnimators() =>
    [
        .. slots.Where(slot => slot.Object.ActiveSelf).Select(slot => slot.Get<ContentAnimator>())
            .OfType<ContentAnimator>().Where(cell => cell.HasClip(showClip)),
    ];
}
