/*
 * Turns the window's reports of size, focus and minimising into calls on Screen and Lifetime,
 * dropping sizes too small to draw in and repeated reports of focus or minimising.
 */
namespace Gemtide.Engine;

/// <summary>Tells the game how large the window is, and whether it has the focus or is minimised.</summary>
sealed class WindowState
{
    const int SmallestSide = 64;

    bool _tiny;

    public bool IsVisible => !Display.IsMinimized && !_tiny;

    public void Resize(int width, int height)
    {
        // The shorter side decides: 900 by 63 is tiny, 64 by 64 isn't. Screen isn't told of a tiny
        // size, and the message appears only on the way from usable to tiny.
        var tiny = Math.Min(width, height) < SmallestSide;
        if (tiny && !_tiny)
            Log.Info("The window is too small to draw in; the game goes on.");
        _tiny = tiny;
        if (!tiny)
            Screen.Resize(width, height);
    }

    public void Apply(Sdl.Change change)
    {
        if (change is Sdl.Change.FocusGained or Sdl.Change.FocusLost)
            SetFocus(change == Sdl.Change.FocusGained);
        // Maximized and Restored both mean that the window is no longer minimised.
        if (change is Sdl.Change.Minimized or Sdl.Change.Maximized or Sdl.Change.Restored)
            SetMinimized(change == Sdl.Change.Minimized);
    }

    static void SetFocus(bool focused)
    {
        if (Display.IsFocused == focused)
            return;
        if (!focused)
            Log.Info("The window has lost the focus; the game goes on.");
        Lifetime.Focus(focused);
    }

    static void SetMinimized(bool minimized)
    {
        if (Display.IsMinimized == minimized)
            return;
        if (minimized)
            Log.Info("The window is minimised; the game goes on without drawing.");
        Lifetime.Pause(minimized);
    }
}
