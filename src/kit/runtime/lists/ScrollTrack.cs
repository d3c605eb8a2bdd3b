using System.Collections;

namespace Zentro;

/// <summary>
/// Moves a scrolling list: by dragging, by the wheel, by inertia, or to centre an item. Subclasses show the items that are in view.
/// </summary>
public abstract class ScrollTrack : Behaviour, IDragBegin, IDrag, IDragEnd, IWheel
{
    public enum Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

    [Flags]
    public enum Options { AllowUserToScroll = 1, BreakPositionOnEnable = 2 }

    const float Spring = 10;
    const float WheelNotch = 120;
    const float FlingSeconds = 0.1f;

    /// <summary>
    /// How quickly the list slows down after a drag. At 0 or less, it stops at once and can't be dragged beyond its ends.
    /// </summary>
    public float friction;

    public Direction orientation;
    public Options options = Options.AllowUserToScroll;
    public float spacing;
    public Edges padding;

    bool drag;
    float velocity;
    float _lastDragAt;
    CoroutineCore.Routine? _motion;

    public float position { get; private set; }

    public float totalSize { get; private set; }

    protected bool IsHorizontal => orientation is Direction.LeftToRight or Direction.RightToLeft;

    float Sign => orientation is Direction.LeftToRight or Direction.BottomToTop ? -1 : 1;

    bool CanScroll => options.HasFlag(Options.AllowUserToScroll) && ClampPosition(float.MaxValue) > 0;

    public float GetViewSize() => IsHorizontal ? Rect.Size.X : Rect.Size.Y;

    public float GetPaddingSize() => IsHorizontal ? padding.Left + padding.Right : padding.Top + padding.Bottom;

    public float GetStartPadding() => orientation switch
    {
        Direction.LeftToRight => padding.Left,
        Direction.RightToLeft => padding.Right,
        Direction.BottomToTop => padding.Bottom,
        _ => padding.Top,
    };

    public float ClampPosition(float p) => Math.Clamp(p, 0, MathF.Max(0, totalSize - GetViewSize() + GetPaddingSize()));

    public void Move(float delta)
    {
        position = friction > 0 ? position + delta : ClampPosition(position + delta);
        if (delta != 0)
            Rebuild();
    }

    public void OnDragBegin(PointerEvent pointer)
    {
        drag = CanScroll;
        if (drag)
            Glide(null);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!drag)
            return;

        var way = pointer.In(Transform) - (pointer with { Position = pointer.Position - pointer.Delta }).In(Transform);
        var delta = Sign * (IsHorizontal ? way.X : way.Y);
        velocity = Time.UnscaledDelta > 0 ? delta / Time.UnscaledDelta : 0;
        _lastDragAt = Time.Real;
        Move(delta);
    }

    public void OnDragEnd(PointerEvent pointer)
    {
        // If the finger rested before it was lifted, the list must not go on moving.
        if (Time.Real - _lastDragAt > FlingSeconds)
            velocity = 0;
        if (drag && friction > 0)
            Glide(Inertia());
        drag = false;
    }

    public void OnWheel(float notches)
    {
        if (!CanScroll || drag)
            return;

        Glide(null);
        var onward = orientation == Direction.BottomToTop ? notches : -notches;
        Move(ClampPosition(position + onward * WheelNotch) - position);
    }

    /// <returns>The length of all items together, with the gaps between them.</returns>
    protected abstract float Measure();

    protected abstract void RebuildWindow();

    protected void Recompute()
    {
        totalSize = Measure();
        position = ClampPosition(position);
        Rebuild();
    }

    protected void CenterOn(float start, float size, float duration)
    {
        var target = ClampPosition(GetStartPadding() + start + size / 2 - GetViewSize() / 2);
        Glide(duration > 0 ? Centering(target, duration) : null);
        if (duration <= 0)
            Move(target - position);
    }

    protected bool IsInWindow(float start, float size) =>
        GetStartPadding() + start + size >= position && GetStartPadding() + start <= position + GetViewSize();

    protected void Align(UiRect view, float start, float size)
    {
        if (view.Parent != Transform)
        {
            view.SetParent(Transform, keepWorld: false);
            view.Reset();
        }

        var (edge, offset) = (Sign > 0 ? 1 : 0, (position - GetStartPadding() - start) * Sign);
        view.Pivot = IsHorizontal ? new(edge, 0) : new(0, edge);
        if (IsHorizontal)
            view.Set(new(edge, 0), new(edge, 1), new(offset, padding.Bottom), new(size, -padding.Top - padding.Bottom));
        else
            view.Set(new(0, edge), new(1, edge), new(padding.Left, offset), new(-padding.Left - padding.Right, size));
    }

    protected override void OnEnabled()
    {
        if (options.HasFlag(Options.BreakPositionOnEnable))
            position = 0;
        Recompute();
    }

    protected override void OnDisabled()
    {
        drag = false;
        Glide(null);
    }

    protected override void OnRectChanged() => Recompute();

    void Rebuild()
    {
        if (IsActiveAndEnabled)
            RebuildWindow();
    }

    void Glide(IEnumerator? motion)
    {
        _motion?.Destroy();
        _motion = IsActiveAndEnabled ? motion?.Run() : null;
    }

    IEnumerator Inertia()
    {
        for (var outside = 1f; outside != 0 || MathF.Abs(velocity) >= 1;)
        {
            yield return null;
            var seconds = Time.UnscaledDelta;
            outside = position - ClampPosition(position);
            velocity *= Math.Clamp(1 - (outside == 0 ? friction : 2 * Spring) * seconds, 0, 1);

            // A list that was pulled beyond its first or last item springs back. It jumps the last bit, because very small steps could be
            // lost in rounding.
            var pull = outside * MathF.Min(Spring * seconds, 1);
            Move(velocity * seconds - (MathF.Abs(outside) < 1 || (pull != 0 && position - pull == position) ? outside : pull));
        }
    }

    IEnumerator Centering(float target, float duration)
    {
        var start = position;
        for (var t = 0f; t < 1; t += Time.UnscaledDelta / duration)
        {
            Move(ClampPosition(float.Lerp(start, target, EasingFunctions.InOutCubic(t))) - position);
            yield return null;
        }

        Move(ClampPosition(target) - position);
    }
}
