namespace Vexo.App;

/// <summary>Scales a picture that is made of several layers until it covers its parent.</summary>
public sealed class CoverParent : Component
{
    /// <summary>
    /// If the picture is higher than the parent: which share of the rest lies below the parent's lower edge, from 0 to 1.
    /// </summary>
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
