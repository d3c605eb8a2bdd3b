using ZMatchThree.Seasons;

namespace ZMatchThree.Core;

/// <summary>The scenery behind the board: the section of the level map on which the level lies, as wide as the view.</summary>
public sealed class LevelBackground : LevelContent
{
    /// <param name="offset">The height within the section at which the view is centred, if possible.</param>
    public readonly record struct Info(string? name, float offset);

    public Info info;

    SpaceCamera? camera;

    public override Type BodyType => typeof(LevelMapLocationBody);

    public override Type GetContentBaseType() => typeof(LevelBackground);

    public override void OnAddToSpace(Space space)
    {
        bodyName = info.name ?? "";
        base.OnAddToSpace(space);
        if (body is not LevelMapLocationBody section)
            return;

        context.Catch<SpaceCamera>(caught =>
        {
            camera = caught;
            camera.onMove += OnCameraMove;
            camera.onZoom += OnCameraZoom;
            App.onScreenResize += Fit;
            Fit();
        });
        section.InitializeComponents(context);
    }

    public override void OnRemoveFromSpace(Space space)
    {
        App.onScreenResize -= Fit;
        camera?.onMove -= OnCameraMove;
        camera?.onZoom -= OnCameraZoom;
        base.OnRemoveFromSpace(space);
    }

    void OnCameraMove(Vector2 position) => Fit();

    void OnCameraZoom(float zoom) => Fit();

    // If the section is shorter than the view, it is aligned with the top of the view.
    void Fit()
    {
        if (!camera || body is not LevelMapLocationBody section)
            return;

        size = 2 * camera.viewSizeHorizontal / LevelMapLocationBody.Width;
        var height = MathF.Min(camera.position.Y - info.offset, camera.Bottom - section.bottom * size);
        position = new Vector2(camera.position.X, MathF.Max(height, camera.Top - section.top * size));
        ApplyTransform();
    }
}
