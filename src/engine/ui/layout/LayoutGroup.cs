/*
 * Gives layout groups the shared steps for one axis at a time, where 0 is horizontal and 1 is
 * vertical. A subclass collects its children with Members, finds the start of the content with
 * Begin and positions each child with Place.
 */
namespace Gemtide.Engine;

public abstract class LayoutGroup : LayoutComponent
{
    readonly List<UiRect> _members = [];

    public Edges Padding { get; set => Set(ref field, value); }
    public Align Align { get; set => Set(ref field, value); } = Align.Center;

    internal abstract float Measure(int axis);

    internal abstract void Arrange(int axis);

    private protected List<UiRect> Members()
    {
        // The same list is refilled and returned at each call, so don't call this while looping
        // over an earlier result.
        _members.Clear();
        foreach (var child in Transform.ChildList)
            if (child.Object.ActiveSelf && Layout.Active<LayoutElement>(child) is not { Ignored: true })
                _members.Add((UiRect)child);
        return _members;
    }

    private protected float Room(int axis) => Rect.Size[axis] - Padding.Total[axis];

    /// <summary>The distance from the group's left or top edge at which content of this size begins.</summary>
    private protected float Begin(int axis, float size) =>
        (axis == 0 ? Padding.Left : Padding.Top) + (Room(axis) - size) * Align.Share()[axis];

    private protected static void Place(UiRect child, int axis, float begin, float size)
    {
        // The child is anchored to the left or top edge, and y points up. Begin 10, size 40 and a
        // centred pivot give 30 for x and -30 for y.
        var position = axis == 0 ? begin + size * child.Pivot.X : -begin - size * (1 - child.Pivot.Y);
        child.Set(
            child.AnchorMin.WithElement(axis, axis), child.AnchorMax.WithElement(axis, axis),
            child.AnchoredPosition.WithElement(axis, position), child.SizeDelta.WithElement(axis, size));
    }
}
