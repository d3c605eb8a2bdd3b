namespace Gemtide.Engine;

/// <summary>The size of the game's picture in pixels. Positions on the screen count from the lower left.</summary>
public static class Screen
{
    const float Inches = 6;
    const float WidestMiddle = 3 / 4f;

    public static event Action? SizeChanged;

    public static int Width { get; private set; } = 1080;
    public static int Height { get; private set; } = 1920;
    public static Vector2 Size => new(Width, Height);

    /// <summary>
    /// The size of the middle part of the screen, in which all canvases lie. A wide window shows only scenery to the left and right of it.
    /// </summary>
    public static Vector2 Middle => new(Math.Min(Width, Height * WidestMiddle), Height);

    internal static bool IsWide => Width > Middle.X;

    public static float Dpi => Size.Length() / Inches;

    /// <summary>
    /// True if the screen is so small that half-size pictures are sharp enough on it. They also shimmer less than full-size ones.
    /// </summary>
    internal static bool IsSmall => Math.Min(Width / 1080f, Height / 1920f) <= 0.56f;

    /// <summary>Changes the size while the work runs, without raising SizeChanged.</summary>
    internal static void Pretend(int width, int height, Action work)
    {
        var real = (Width, Height);
        (Width, Height) = (width, height);
        try
        {
            work();
        }
        finally
        {
            (Width, Height) = real;
        }
    }

    internal static void Resize(int width, int height)
    {
        (width, height) = (Math.Max(width, 1), Math.Max(height, 1));
        if (width == Width && height == Height)
            return;

        // Ends the current press. The pressed object moves when the size changes, which would look like a drag.
        Input.Cancel();
        (Width, Height) = (width, height);
        Canvas.FitAll();
        Guarded.Each(SizeChanged);
    }
}
