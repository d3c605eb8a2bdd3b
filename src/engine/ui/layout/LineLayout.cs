/*
 * Lines children up along one axis and aligns or stretches them across the other. Measure and both
 * arranging methods get each child's size from SizeOf, which also records in SizedByLayout whether
 * the layout has to supply that size. Arrange then sends the axis to ArrangeAlong or
 * ArrangeAcross.
 */
namespace Gemtide.Engine;

public sealed class RowLayout() : LineLayout(along: 0);

public sealed class ColumnLayout() : LineLayout(along: 1);

/// <summary>Places its children in a row or a column. A child without a size of its own gets one from the layout.</summary>
public abstract class LineLayout : LayoutGroup
{
    readonly int _along;

    private protected LineLayout(int along) => _along = along;

    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>If true, every child is as wide as its column, or as high as its row.</summary>
    public bool Stretch { get; set => Set(ref field, value); }

    internal override float Measure(int axis)
    {
        var members = Members();
        var size = axis == _along ? Spacing * Math.Max(members.Count - 1, 0) : 0;
        foreach (var child in members)
            size = axis == _along ? size + SizeOf(child, axis) : Math.Max(size, SizeOf(child, axis));
        return size + Padding.Total[axis];
    }

    internal override void Arrange(int axis)
    {
        if (axis == _along)
            ArrangeAlong();
        else
            ArrangeAcross(axis);
    }

    static float FlexibilityOf(UiRect child, int axis) => Layout.Active<LayoutElement>(child)?.Flexible(axis) ?? 0;

    static bool IsAsked(UiRect child, int axis) =>
        Layout.Active<LayoutElement>(child)?.Preferred(axis) >= 0 || Layout.Active<SizeFitter>(child)?.Fits(axis) == true;

    static float SizeOf(UiRect child, int axis)
    {
        // Place overwrites the anchors and SizeDelta that are tested here, so the finding is kept
        // in a bit: 1 for the width, 2 for the height. Without it, the next pass would take the
        // size that the layout gave for the child's own.
        if (child.AnchorMin[axis] != child.AnchorMax[axis] || child.SizeDelta[axis] == 0 || FlexibilityOf(child, axis) > 0)
            child.SizedByLayout |= 1 << axis;
        if (IsUnsized(child, axis) || IsAsked(child, axis))
            return Layout.Measure(child, axis);
        return Math.Max(child.SizeDelta[axis], Layout.Active<LayoutElement>(child)?.Min(axis) ?? 0);
    }

    static bool IsUnsized(UiRect child, int axis) => (child.SizedByLayout & 1 << axis) != 0;

    void ArrangeAlong()
    {
        var needed = Measure(_along) - Padding.Total[_along];
        var members = Members();
        var flexibility = 0f;
        foreach (var child in members)
            flexibility += FlexibilityOf(child, _along);

        // With room for 310, two children of 50 and a spacing of 10, 200 is spare. Shares of 1 and
        // 3 make the children 100 and 200 wide. If room is short, spare is negative and flexible
        // children shrink, but not below 0.
        var spare = flexibility > 0 ? Room(_along) - needed : 0;
        var at = Begin(_along, needed + spare);
        foreach (var child in members)
        {
            // The test for 0 also avoids dividing by zero when no child is flexible.
            var size = Math.Max(SizeOf(child, _along) + (spare == 0 ? 0 : spare * FlexibilityOf(child, _along) / flexibility), 0);
            Place(child, _along, at, size);
            at += size + Spacing;
        }
    }

    void ArrangeAcross(int axis)
    {
        foreach (var child in Members())
        {
            var size = SizeOf(child, axis);
            // A child that has no size of its own and requests none fills the line, just as a
            // flexible one does.
            if (Stretch || FlexibilityOf(child, axis) > 0 || (IsUnsized(child, axis) && !IsAsked(child, axis)))
                size = Room(axis);
            Place(child, axis, Begin(axis, size), size);
        }
    }
}
