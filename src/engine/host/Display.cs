namespace Gemtide.Engine;

/// <summary>What code may ask of the window. Without one, only the picture changes its size.</summary>
public static class Display
{
    /// <summary>The whole monitor, in pixels.</summary>
    public static Vector2 Size { get; internal set; } = new(3840, 2160);

    /// <summary>A frame is shown at every first or second refresh of the monitor; 0 doesn't wait for it.</summary>
    public static int VSyncCount
    {
        get;
        set
        {
            field = value;
            VSyncChanged?.Invoke();
        }
    } = 1;

    /// <summary>Somebody may be looking: the window is neither minimised nor behind another program's.</summary>
    public static bool IsInSight => IsFocused && !IsMinimized;

    internal static bool IsFocused { get; set; } = true;
    internal static bool IsMinimized { get; set; }
    internal static Action AttentionSeeker { get; set; } = () => { };
    internal static Action Raiser { get; set; } = () => { };
    internal static Action? VSyncChanged { get; set; }
    internal static Action<int, int> Resizer { get; set; } = Screen.Resize;

    /// <summary>The taskbar points at the window until the player turns to it.</summary>
    public static void AskForAttention() => AttentionSeeker();

    public static void ComeForward() => Raiser();

    public static void ResizeWindow(int width, int height) => Resizer(width, height);
}
