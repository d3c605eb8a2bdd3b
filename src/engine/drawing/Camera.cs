namespace Gemtide.Engine;

/// <summary>
/// A view of the world, without perspective. If several cameras are enabled, the screen shows the view of the one that was enabled first.
/// </summary>
public sealed class Camera : Component
{
    static readonly List<Camera> Active = [];

    public static Camera? Main => Active.Count > 0 ? Active[0] : null;

    public float HalfHeight { get; set; } = 5;
    public Color Background { get; set; } = Color.Parse("#1d1147");

    /// <summary>The width of the part of the screen that canvases fill, divided by the height of that part.</summary>
    public float Aspect => Screen.Middle.X / Screen.Middle.Y;

    internal Matrix3x2 WorldToScreenMatrix =>
        Matrix3x2.CreateTranslation(-Transform.Position.XY)
        * Matrix3x2.CreateRotation(-float.DegreesToRadians(Transform.Angle))
        * Matrix3x2.CreateScale(Screen.Height / (2 * HalfHeight))
        * Matrix3x2.CreateTranslation(Screen.Size / 2);

    public Vector3 ScreenToWorld(Vector2 pixel) =>
        Matrix3x2.Invert(WorldToScreenMatrix, out var inverse) ? Vector2.Transform(pixel, inverse).XYZ : Vector3.Zero;

    public Vector2 WorldToScreen(Vector3 point) => Vector2.Transform(point.XY, WorldToScreenMatrix);

    public Vector2 WorldToViewport(Vector3 point) => WorldToScreen(point) / Screen.Size;

    /// <summary>Returns a picture of what the camera sees now. It always shows the camera's whole height.</summary>
    public Pixels TakePicture(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        var (painter, pixels) = (new Painter(), new Pixels(width, height, new byte[width * height * 4]));
        Screen.Pretend(width, height, () =>
        {
            painter.PaintScene(this);
            Gpu.Use(gpu => gpu.ReadPixels(painter, pixels));
        });
        return pixels;
    }

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnDisabled() => Active.Remove(this);
}
