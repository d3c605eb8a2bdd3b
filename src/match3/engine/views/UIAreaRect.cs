namespace ZMatchThree.Core;

/// <summary>An area that the interface keeps free, for example for the board.</summary>
public sealed class UIAreaRect : UIBehaviour, IOnAnimateHandler
{
    public const string FieldRect = "FieldRect";

    public bool hideImage = true;
    public FloatRange camSizeRange = new(0.1f, 100);
    public readonly Signal onChanged = new();

    Rect _announced;

    /// <summary>The position on the canvas, in the canvas's own units.</summary>
    public Vector2 position { get; private set; }

    public Vector2 size { get; private set; }

    public Vector2 screenSize { get; private set; }

    public override void OnRegister()
    {
        base.OnRegister();
        if (hideImage)
            Object.Get<Graphic>()?.Enabled = false;
    }

    protected override void OnEnabled() => UpdateParameters();

    protected override void OnRectChanged() => OnChange();

    // The area also moves in the world when its canvas is scaled or follows the camera, and no event reports that.
    protected override void OnLateUpdate()
    {
        if (Rect.WorldArea != _announced)
            OnChange();
    }

    public void OnAnimate() => OnChange();

    public void UpdateParameters()
    {
        size = Rect.Size;
        if (Object.GetInParent<Canvas>() is not { } canvas)
            return;

        position = canvas.Transform.ToLocal(Transform.Position).XY;
        screenSize = canvas.Rect.Size;
    }

    void OnChange()
    {
        if (!IsActiveAndEnabled)
            return;

        _announced = Rect.WorldArea;
        onChanged.Invoke();
    }
}
