namespace Vexo.App;

/// <summary>Scales a picture of several layers, as one, until it covers its parent. It hangs at the lower edge by its own.</summary>
public sealed class CoverParent : Component
{
    /// <summary>How much of what is too high lies below that edge.</summary>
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
