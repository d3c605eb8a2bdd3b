namespace Vexo.App;

/// <summary>Scales a picture of several layers, as one, until it covers its parent; it sticks out away from its pivot.</summary>
public sealed class CoverParent : Component
{
    protected override void OnLateUpdate()
    {
        var ratio = Transform.Parent!.Object.Rect.Size / Rect.Size;
        var scale = new Vector3(Math.Max(ratio.X, ratio.Y));
        if (Transform.LocalScale != scale)
            Transform.LocalScale = scale;
    }
}
