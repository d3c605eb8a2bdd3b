/*
 * Fits the board into a UI area and moves it there, at once or smoothly. GetTransform computes the
 * fit, OnUIRectChanged applies it directly, and Move animates towards it. The animate flag keeps
 * the two apart: while a move runs, changes of the area don't touch the board, and a second move
 * waits. Showing subscribes to the areas and starts the chips' entrance, and RectClear ends the
 * subscription.
 */
using System.Collections;

namespace ZMatchThree.Core;

public readonly record struct FieldTransform(Vector2 position, float scale)
{
    public static FieldTransform Of(Transform transform) => new(transform.Position.XY, transform.LocalScale.X);

    public void Apply(Transform transform)
    {
        transform.Position = position.XYZ;
        transform.LocalScale = new Vector3(scale, scale, 1);
    }

    public bool IsNear(FieldTransform other) => Vector2.Distance(position, other.position) + MathF.Abs(scale - other.scale) < 1e-4f;
}

public sealed partial class Field
{
    const float areaShare = 0.98f;
    const float chipGrowSeconds = 0.22f;
    const float chipGrowStagger = 0.012f;

    public bool animate;

    UIAreaRect[] uiAreaRects = [];

    /// <summary>
    /// Computes the position and scale at which the board fits into the area. Returns false while there is no board or no area.
    /// </summary>
    public bool GetTransform(out FieldTransform result, UIAreaRect? area = null)
    {
        result = default;
        // MaxBy ranks true above false, so an active area is preferred, and an inactive one serves
        // if there is no other.
        if (area == null || !area.IsActiveAndEnabled)
            area = Behaviour.GetAllByID<UIAreaRect>(UIAreaRect.FieldRect).MaxBy(room => room.IsActiveAndEnabled);
        if (!slots || area == null)
            return false;

        var room = area.Rect.WorldArea;
        var board = slots.edge;
        // The tighter side decides. A room of 8 by 10 and a board of 4 by 4 give min(2, 2.5) = 2,
        // and 1.96 after areaShare if 2 is within camSizeRange.
        var scale = area.camSizeRange.Clamp(MathF.Min(room.Width / board.Width, room.Height / board.Height)) * areaShare;
        result = new FieldTransform(room.Center - board.Center * scale, scale);
        return true;
    }

    public void OnUIRectChanged()
    {
        if (!animate && root && GetTransform(out var fitted))
            fitted.Apply(root);
    }

    public IEnumerator Move(FieldTransform target, float duration, EasingFunctions.Easing easing)
    {
        while (animate || Page.IsAnimating)
            yield return null;

        // The start is read after the wait, because another move may have changed it.
        var from = FieldTransform.Of(root);
        if (from.IsNear(target))
            yield break;

        using var pageAnimation = Page.NewActiveAnimation();
        animate = true;
        try
        {
            for (var t = 0f; t < 1; t += space.time.Delta / duration)
            {
                var share = Math.Clamp(easing.Evaluate(t), 0, 1);
                var position = Vector2.Lerp(from.position, target.position, share);
                new FieldTransform(position, float.Lerp(from.scale, target.scale, share)).Apply(root);
                yield return null;
            }
            // The last step can carry t past 1, so the exact target is set here.
            target.Apply(root);
        }
        finally
        {
            animate = false;
        }
    }

    public IEnumerator RefreshPositionSmooth()
    {
        FieldTransform fitted;
        while (!GetTransform(out fitted))
            yield return null;
        yield return Move(fitted, 1, EasingFunctions.Easing.InOutQuad);
    }

    public IEnumerator Showing()
    {
        while (Page.IsAnimating || !GetTransform(out _))
            yield return null;

        OnUIRectChanged();
        // Clearing first keeps an area from being subscribed twice if Showing runs again. The
        // array is kept so that the same areas are unsubscribed later.
        RectClear();
        uiAreaRects = [.. Behaviour.GetAllByID<UIAreaRect>(UIAreaRect.FieldRect)];
        foreach (var area in uiAreaRects)
            area.onChanged.Add(OnUIRectChanged);
        Enter();
    }

    // The animation changes only how the chips are drawn, so the player can make a move before it ends.
    void Enter()
    {
        slots.ShowBody();
        if (!simulation.AllowAnimations())
            return;

        foreach (var chip in fieldContext.GetAll<Chip>())
        {
            chip.size = 0;
            // The chips appear in a diagonal wave from the lower left: a chip two cells right and
            // three up of another starts 5 * 0.012 = 0.06 seconds later.
            Tween.Value(0f, 1f, chipGrowSeconds, size => chip.size = size, root)
                .WithEase(Ease.OutBack)
                .WithDelay(FieldAfterimage.ChipSeconds / 2 + (chip.position.X + chip.position.Y) / Slot.Offset * chipGrowStagger);
        }
    }

    public IEnumerator Hiding()
    {
        yield return Page.WaitAnimation();
        RectClear();
    }

    public void RectClear()
    {
        foreach (var area in uiAreaRects)
            area.onChanged.Remove(OnUIRectChanged);
        uiAreaRects = [];
    }
}
