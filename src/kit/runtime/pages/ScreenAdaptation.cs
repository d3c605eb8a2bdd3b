namespace Zentro;

/// <summary>
/// Keeps its rectangle inside the part of the screen that no notch covers. The parent's rectangle must cover the whole screen.
/// </summary>
public sealed class UISafeArea : Component
{
    public void ApplySafeArea()
    {
        var margins = App.safeOffset;
        Rect.AnchorMin = new Vector2(margins.Left, margins.Bottom) / Screen.Size;
        Rect.AnchorMax = Vector2.One - new Vector2(margins.Right, margins.Top) / Screen.Size;
        Rect.OffsetMin = Rect.OffsetMax = Vector2.Zero;
    }

    protected override void OnEnabled()
    {
        App.onScreenResize += ApplySafeArea;
        ApplySafeArea();
    }

    protected override void OnDisabled() => App.onScreenResize -= ApplySafeArea;
}

/// <summary>Base class of components that are told when the screen's size changes, even while their object is inactive.</summary>
public abstract class UIOrientationBase : Behaviour
{
    [Flags]
    public enum Orientation { Landscape = 2, Portrait = 4, Phone = 8, Tablet = 16 }

    public static Orientation GetCurrentOrientation() =>
        (Screen.Width >= Screen.Height ? Orientation.Landscape : Orientation.Portrait)
        | (App.isTablet ? Orientation.Tablet : Orientation.Phone);

    public abstract void OnScreenResize();

    public override void Initialize() => App.onScreenResize += OnScreenResize;

    public override void OnKill()
    {
        base.OnKill();
        App.onScreenResize -= OnScreenResize;
    }

    protected override void OnEnabled() => OnScreenResize();
}

/// <summary>Shows its object only on screens that match all flags of <see cref="orientation"/>.</summary>
public sealed class UIOrientation : UIOrientationBase
{
    public Orientation orientation;

    public override void OnScreenResize() => active = GetCurrentOrientation().HasFlag(orientation);
}

/// <summary>
/// Applies the first of <see cref="rects"/> that matches both the screen's orientation and the kind of device, or else the first that
/// matches one of the two.
/// </summary>
public sealed class UIOrientationRect : UIOrientationBase
{
    public new sealed class Rect
    {
        public Orientation orientation = Orientation.Landscape;
        public Vector2 pivot = new(0.5f);
        public Vector2 anchorMin;
        public Vector2 anchorMax = Vector2.One;
        public Vector2 offsetMin;
        public Vector2 offsetMax;
        public Quaternion rotation = Quaternion.Identity;
        public Vector3 localScale = Vector3.One;

        public void Apply(UiRect uiRect)
        {
            uiRect.Pivot = pivot;
            uiRect.AnchorMin = anchorMin;
            uiRect.AnchorMax = anchorMax;
            uiRect.OffsetMin = offsetMin;
            uiRect.OffsetMax = offsetMax;
            uiRect.LocalRotation = rotation;
            uiRect.LocalScale = localScale;
        }

        public void Write(UiRect uiRect)
        {
            pivot = uiRect.Pivot;
            anchorMin = uiRect.AnchorMin;
            anchorMax = uiRect.AnchorMax;
            offsetMin = uiRect.OffsetMin;
            offsetMax = uiRect.OffsetMax;
            rotation = uiRect.LocalRotation;
            localScale = uiRect.LocalScale;
        }
    }

    public List<Rect> rects = [];

    public override void OnScreenResize()
    {
        var now = GetCurrentOrientation();
        if (IsActiveAndEnabled)
            rects.FirstOrDefaultFiltered(rect => rect.orientation.HasFlag(now), rect => (rect.orientation & now) != 0)?.Apply(uiRect);
    }
}
