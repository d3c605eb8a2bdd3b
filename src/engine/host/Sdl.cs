using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Calls SDL, MonoGame's window library, for what MonoGame doesn't offer, such as clicks that are shorter than a frame.</summary>
static unsafe class Sdl
{
    const int WindowEvent = 0x200, MouseMotion = 0x400, MouseDown = 0x401, MouseUp = 0x402, MouseWheel = 0x403;
    const int KeyDown = 0x300, KeyUp = 0x301;
    const int F11 = 1 << 30 | 68, KeypadEnter = 1 << 30 | 88;
    const byte LeftButton = 1;

    // A text is pasted with V and a control key, or on a Mac with V and a command key.
    const int PasteModifiers = 0x0cc0;
    const int AltModifiers = 0x0300;

    static readonly nint Library = NativeLibrary.Load(
        OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib" : "libSDL2-2.0.so.0",
        typeof(Sdl).Assembly, null);

    public enum Change { Moved = 4, Resized = 6, Minimized = 7, Maximized = 8, Restored = 9, FocusGained = 12, FocusLost = 13 }

    /// <summary>
    /// Raised with the pointer's position, counted from the upper left. The flag is true if the left button went down, false if it went up,
    /// and null if the mouse only moved.
    /// </summary>
    public static event Action<Vector2, bool?>? Mouse;

    /// <summary>
    /// Raised with the number of notches by which the wheel was turned, negative if towards the user. A touch pad gives fractions.
    /// </summary>
    public static event Action<float>? Wheel;

    /// <summary>Raised with a key, and with true if it went down or false if it went up.</summary>
    public static event Action<Key, bool>? KeyChanged;

    /// <summary>Raised when the player presses the keys for pasting a text.</summary>
    public static event Action? PasteWanted;

    public static event Action? FullScreenWanted;

    /// <summary>While Alt is held, Return switches full screen and isn't typed into a text.</summary>
    public static bool IsAltHeld { get; private set; }

    public static event Action<Change>? WindowChanged;

    public static string? VideoDriver => Marshal.PtrToStringUTF8(((delegate* unmanaged<nint>)Export("SDL_GetCurrentVideoDriver"))());

    public static void Watch() =>
        ((delegate* unmanaged<delegate* unmanaged<nint, int*, int>, nint, void>)Export("SDL_AddEventWatch"))(&OnEvent, 0);

    public static void SetHint(ReadOnlySpan<byte> name, ReadOnlySpan<byte> value)
    {
        fixed (byte* namePointer = name, valuePointer = value)
            ((delegate* unmanaged<byte*, byte*, int>)Export("SDL_SetHint"))(namePointer, valuePointer);
    }

    /// <summary>Sets how many refreshes of the monitor each frame waits for.</summary>
    public static void ShowEvery(int refreshes) => ((delegate* unmanaged<int, int>)Export("SDL_GL_SetSwapInterval"))(refreshes);

    /// <summary>
    /// On Linux, makes the graphics driver read the window's size again. Before the first frame is shown, the driver does so only when it
    /// is switched to the window, so this method switches it to another window and back.
    /// </summary>
    public static void Rebind(nint window)
    {
        if (!OperatingSystem.IsLinux())
            return;

        const uint forDrawing = 0x2, hidden = 0x8;
        byte untitled = 0;
        var other = ((delegate* unmanaged<byte*, int, int, int, int, uint, nint>)Export("SDL_CreateWindow"))(
            &untitled, 0, 0, 1, 1, forDrawing | hidden);
        var context = ((delegate* unmanaged<nint>)Export("SDL_GL_GetCurrentContext"))();
        var bind = (delegate* unmanaged<nint, nint, int>)Export("SDL_GL_MakeCurrent");
        bind(other, context);
        bind(window, context);
        ((delegate* unmanaged<nint, void>)Export("SDL_DestroyWindow"))(other);
    }

    /// <summary>Shows a message box, and returns when the player has closed it.</summary>
    public static void ShowError(string title, string text)
    {
        const uint error = 0x10;
        fixed (byte* titlePointer = ToUtf8(title), textPointer = ToUtf8(text))
            ((delegate* unmanaged<uint, byte*, byte*, nint, int>)Export("SDL_ShowSimpleMessageBox"))(error, titlePointer, textPointer, 0);
    }

    public static void SetClipboard(string text)
    {
        fixed (byte* pointer = ToUtf8(text))
        {
            if (((delegate* unmanaged<byte*, int>)Export("SDL_SetClipboardText"))(pointer) != 0)
                Log.Warning("The system's clipboard did not take the text.");
        }
    }

    public static string GetClipboard()
    {
        var text = ((delegate* unmanaged<nint>)Export("SDL_GetClipboardText"))();
        var copy = Marshal.PtrToStringUTF8(text) ?? "";
        ((delegate* unmanaged<nint, void>)Export("SDL_free"))(text);
        return copy;
    }

    public static nint Export(string name) => NativeLibrary.GetExport(Library, name);

    static byte[] ToUtf8(string text) => System.Text.Encoding.UTF8.GetBytes(text + '\0');

    [UnmanagedCallersOnly]
    static int OnEvent(nint _, int* fields)
    {
        var (kind, position) = (fields[0], new Vector2(fields[5], fields[6]));
        if (kind == WindowEvent)
            WindowChanged?.Invoke((Change)(byte)fields[3]);
        if (kind == MouseMotion)
            Mouse?.Invoke(position, null);
        if (kind is MouseDown or MouseUp && (byte)fields[4] == LeftButton)
            Mouse?.Invoke(position, kind == MouseDown);
        if (kind == MouseWheel)
            Wheel?.Invoke(((float*)fields)[8]);
        if (kind is KeyDown or KeyUp)
            OnKey(fields[5] == KeypadEnter ? Key.Return : (Key)fields[5], kind == KeyDown, (byte)(fields[3] >> 8) != 0, fields[6]);
        return 0;
    }

    static void OnKey(Key key, bool down, bool repeats, int modifiers)
    {
        IsAltHeld = (modifiers & AltModifiers) != 0;
        var isForWindow = down && ((int)key == F11 || (key == Key.Return && IsAltHeld));
        if (!isForWindow)
            KeyChanged?.Invoke(key, down);
        else if (!repeats)
            FullScreenWanted?.Invoke();
        if (down && key == Key.V && (modifiers & PasteModifiers) != 0)
            PasteWanted?.Invoke();
    }
}
