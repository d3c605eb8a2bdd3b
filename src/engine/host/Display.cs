namespace Gemtide.Engine;

/// <summary>The game's window and monitor. Without a window, as in tests, AskForAttention and ComeForward do nothing.</summary>
public static class Display
{
    /// <summary>The size of the whole monitor in pixels.</summary>
    public static Vector2 Size { get; internal set; } = new(3840, 2160);

    /// <summary>1 shows a frame at every refresh of the monitor, 2 at every second refresh, and 0 doesn't wait for the monitor.</summary>
    public static int VSyncCount
    {
        get;
        set
        {
            field = value;
            VSyncChanged?.Invoke();
        }
    } = 1;

    /// <summary>True if the player may be looking: the window has the focus and isn't minimised.</summary>
    public static bool IsInSight => IsFocused && !IsMinimized;

    internal static bool IsFocused { get; set; } = true;
    internal static bool IsMinimized { get; set; }
    internal static Action AttentionSeeker { get; set; } = () => { };
    internal static Action Raiser { get; set; } = () => { };
    internal static Action? VSyncChanged { get; set; }
    internal static Action<int, int> Resizer { get; set; } = Screen.Resize;

    /// <summary>Makes the window blink in the taskbar until the player turns to it.</summary>
    public static void AskForAttention() => AttentionSeeker();

    public static void ComeForward() => Raiser();

    public static void ResizeWindow(int width, int height) => Resizer(width, height);
}
