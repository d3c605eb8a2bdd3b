namespace Gemtide.Engine;

/// <summary>The picture's size in pixels; positions on it count from the lower left.</summary>
public static class Screen
{
    const float Inches = 6;
    const float WidestMiddle = 3 / 4f;

    public static event Action? SizeChanged;

    public static int Width { get; private set; } = 1080;
    public static int Height { get; private set; } = 1920;
    public static Vector2 Size => new(Width, Height);

    /// <summary>The part that canvases fill, with all that can be pressed. In a wider window only scenery goes on beside it.</summary>
    public static Vector2 Middle => new(Math.Min(Width, Height * WidestMiddle), Height);

    internal static bool IsWide => Width > Middle.X;

    public static float Dpi => Size.Length() / Inches;

    /// <summary>Art at half its size is sharp enough, and shimmers less.</summary>
    internal static bool IsSmall => Math.Min(Width / 1080f, Height / 1920f) <= 0.56f;

    /// <summary>Has another size during the work, without telling anyone.</summary>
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

        // What the finger holds moves away under it, which is no drag.
        Input.Cancel();
        (Width, Height) = (width, height);
        Canvas.FitAll();
        Guarded.Each(SizeChanged);
    }
}
