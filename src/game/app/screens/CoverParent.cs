namespace Vexo.App;

/// <summary>Scales a picture that is made of several layers until it covers its parent.</summary>
public sealed class CoverParent : Component
{
    /// <summary>Where a picture that is taller than its parent is cut off: 0 cuts it only at the top, 1 only at the bottom.</summary>
    float _shareBelow;

    protected override void OnLateUpdate()
    {
        var area = Transform.Parent!.Object.Rect.Size;
        var scale = Math.Max(area.X / Rect.Size.X, area.Y / Rect.Size.Y);
        if (Transform.LocalScale.X == scale)
            return;

        Transform.LocalScale = new Vector3(scale);
        Rect.AnchoredPosition = new Vector2(0, _shareBelow * (area.Y - Rect.Size.Y * scale));
    }
}
