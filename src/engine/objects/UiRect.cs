namespace Gemtide.Engine;

/// <summary>
/// A transform with a rectangle. Its anchors are points in the parent's rectangle: (0, 0) is the lower left corner, (1, 1) the upper right.
/// </summary>
public sealed class UiRect : Transform
{
    static readonly Vector2 Middle = new(0.5f);

    Vector2 _anchorMin = Middle;
    Vector2 _anchorMax = Middle;
    Vector2 _pivot = Middle;
    Vector2 _anchoredPosition;
    Vector2 _sizeDelta;

    internal UiRect(SceneObject owner) : base(owner) { }

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>The pivot's position relative to the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => IsAnchored ? _anchoredPosition : LocalPosition.XY - AnchorPoint;
        set => Set(ref _anchoredPosition, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Set(ref _sizeDelta, value);
    }

    public Vector2 OffsetMin
    {
        get => AnchoredPosition - _sizeDelta * _pivot;
        set => SetOffsets(value, OffsetMax);
    }

    public Vector2 OffsetMax
    {
        get => AnchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set => SetOffsets(OffsetMin, value);
    }

    public Vector2 Size
    {
        get => Area.Size;
        set => SizeDelta = value - AnchorSpan;
    }

    /// <summary>The rectangle in the object's own coordinates, in which the pivot is at 0.</summary>
    public Rect Area { get; private set; }

    public Vector3 WorldCenter => ToWorld(Area.Center.XYZ);

    public Rect WorldArea => Rect.Between(ToWorld(Area.Min.XYZ).XY, ToWorld(Area.Max.XYZ).XY);

    /// <summary>True once any part of the rectangle has been set. Until then, the object ignores its parent's size.</summary>
    internal bool IsAnchored { get; private set; }

    /// <summary>The position that an animation clip changes.</summary>
    internal Vector2 AnchoredOrLocal
    {
        get => IsAnchored ? _anchoredPosition : LocalPosition.XY;
        set
        {
            if (IsAnchored)
                AnchoredPosition = value;
            else
                LocalPosition = new Vector3(value, LocalPosition.Z);
        }
    }

    internal bool LayoutIsDirty { get; set; }

    /// <summary>The sizes that the object leaves to its layout group: bit 0 stands for the width, bit 1 for the height.</summary>
    internal int SizedByLayout { get; set; }

    Rect ParentArea => ((UiRect?)Parent)?.Area ?? default;
    Vector2 AnchorSpan => ParentArea.Size * (_anchorMax - _anchorMin);
    Vector2 AnchorPoint => ParentArea.Min + ParentArea.Size * _anchorMin + AnchorSpan * _pivot;

    public void Set(Vector2 anchorMin, Vector2 anchorMax, Vector2 anchoredPosition, Vector2 sizeDelta)
    {
        _anchorMin = anchorMin;
        _anchorMax = anchorMax;
        _anchoredPosition = anchoredPosition;
        _sizeDelta = sizeDelta;
        IsAnchored = true;
        Follow();
    }

    public void FillParent() => Set(Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);

    internal void CopyFrom(UiRect other)
    {
        (LocalPosition, LocalRotation, LocalScale) = (other.LocalPosition, other.LocalRotation, other.LocalScale);
        (_pivot, SizedByLayout) = (other._pivot, other.SizedByLayout);
        if (other.IsAnchored)
            Set(other._anchorMin, other._anchorMax, other._anchoredPosition, other._sizeDelta);
    }

    private protected override void OnPlaced()
    {
        if (IsAnchored)
            _anchoredPosition = LocalPosition.XY - AnchorPoint;
    }

    private protected override void OnParentChanged() => Follow();

    void SetOffsets(Vector2 min, Vector2 max) => Set(_anchorMin, _anchorMax, min + (max - min) * _pivot, max - min);

    void Set(ref Vector2 field, Vector2 value)
    {
        _anchoredPosition = AnchoredPosition;
        IsAnchored = true;
        field = value;
        Follow();
    }

    void Follow()
    {
        if (!IsAnchored)
            return;
        Place(new Vector3(AnchorPoint + _anchoredPosition, LocalPosition.Z));

        var size = AnchorSpan + _sizeDelta;
        var area = new Rect(-size * _pivot, size);
        if (area == Area)
            return;

        Area = area;
        for (var i = 0; i < ChildList.Count; i++)
            ((UiRect)ChildList[i]).Follow();
        Layout.Changed(this);
        foreach (var component in Object.Components)
            component.Tell(Callback.RectChanged);
    }
}
