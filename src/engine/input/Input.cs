namespace Gemtide.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

/// <param name="Position">The position in pixels from the window's lower left corner.</param>
public readonly record struct Touch(int FingerId, TouchPhase Phase, Vector2 Position, Vector2 Delta);

/// <summary>The mouse, which the game sees as one finger, and typed text.</summary>
public static class Input
{
    const int LongestPaste = 1000;

    static readonly Queue<(TouchPhase Phase, Vector2 Position)> Changes = [];
    static readonly Queue<char> Keys = [];
    static Touch _touch;
    static bool _touching;
    static bool _held;
    static Vector2 _position;
    static float _notches;

    /// <summary>While the mouse button is held, there is one touch in each frame, even if the mouse rests.</summary>
    public static ReadOnlySpan<Touch> Touches => _touching ? new ReadOnlySpan<Touch>(in _touch) : default;

    /// <summary>How many notches the wheel was turned in this frame, wherever the pointer is. Up is positive.</summary>
    public static float Wheel { get; private set; }

    public static event Action<char>? Typed;

    internal static void Press(Vector2 position)
    {
        if (_held)
            return;
        (_held, _position) = (true, position);
        Changes.Enqueue((TouchPhase.Began, position));
    }

    internal static void Move(Vector2 position) => _position = position;

    internal static void Release() => Lift(TouchPhase.Ended);

    internal static void Cancel() => Lift(TouchPhase.Canceled);

    /// <summary>Clicks at this position, wherever the mouse is, but not while its button is held.</summary>
    internal static void Click(Vector2 position)
    {
        if (_held)
            return;
        Changes.Enqueue((TouchPhase.Began, position));
        Changes.Enqueue((TouchPhase.Ended, position));
    }

    internal static void TurnWheel(float notches) => _notches += notches;

    internal static void Type(char key) => Keys.Enqueue(key);

    /// <summary>Types a text, with spaces instead of line breaks.</summary>
    internal static void Paste(string text)
    {
        foreach (var sign in text.Trim().Take(LongestPaste))
            Type(char.IsControl(sign) ? ' ' : sign);
    }

    /// <summary>
    /// Passes the input on to the game, but at most one press or release of the mouse button in each frame. If a press and its release came
    /// in the same frame, the game could miss the click.
    /// </summary>
    internal static void Deliver()
    {
        Keyboard.Deliver();

        // Hotkeys are handled before typed text. Otherwise, a Return that ends the typing in a text field would also count as a hotkey.
        foreach (var key in Keyboard.Pressed)
            if (!TextField.HasKeyboard && Pointer.FindHotkey(key) is { } pixel)
                Click(pixel);
        while (Keys.TryDequeue(out var key))
            Guarded.Run(key, static typed => Typed?.Invoke(typed));

        if (_notches != 0 && !_held)
            Pointer.TurnWheel(_position, _notches);
        (Wheel, _notches) = (_notches, 0);

        _touching = Changes.Count > 0 || _held;
        if (!_touching)
            return;

        var resting = _position == _touch.Position;
        var (phase, position) = Changes.Count > 0 ? Changes.Dequeue() : (resting ? TouchPhase.Stationary : TouchPhase.Moved, _position);
        _touch = new Touch(0, phase, position, phase == TouchPhase.Began ? Vector2.Zero : position - _touch.Position);
        Pointer.Deliver(_touch);
    }

    internal static void Clear()
    {
        Changes.Clear();
        _touching = _held = false;
        _touch = default;
        Pointer.Clear();
        Keyboard.Clear();
    }

    static void Lift(TouchPhase phase)
    {
        if (_held)
            Changes.Enqueue((phase, _position));
        _held = false;
    }
}
