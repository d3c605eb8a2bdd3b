namespace Gemtide.Engine;

/// <summary>
/// Most keys are named after the character that they type, not after their place on the keyboard. So Key.Z is always the key that types a
/// z.
/// </summary>
public enum Key
{
    None = 0, Backspace = '\b', Tab = '\t', Return = '\r', Escape = '\e', Space = ' ', Minus = '-', Equals = '=',
    Digit0 = '0', Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Right = 1 << 30 | 79, Left, Down, Up,
}

/// <summary>Tells which keys are held, and which went down or up in this frame. Typed text comes from <see cref="Input.Typed"/>.</summary>
public static class Keyboard
{
    static readonly Queue<(Key Key, bool Down)> Changes = [];
    static readonly List<Key> Held = [];
    static readonly List<Key> Released = [];

    /// <summary>The keys that went down in this frame.</summary>
    internal static List<Key> Pressed { get; } = [];

    public static bool IsHeld(Key key) => Held.Contains(key);

    public static bool WentDown(Key key) => Pressed.Contains(key);

    public static bool WentUp(Key key) => Released.Contains(key);

    internal static void Change(Key key, bool down) => Changes.Enqueue((key, down));

    internal static void Deliver()
    {
        Pressed.Clear();
        Released.Clear();
        while (Changes.TryDequeue(out var change))
        {
            // The system reports a held key again and again. Only the first report counts.
            if (change.Down && !Held.Contains(change.Key))
            {
                Held.Add(change.Key);
                Pressed.Add(change.Key);
            }
            else if (!change.Down && Held.Remove(change.Key))
                Released.Add(change.Key);
        }
    }

    internal static void Clear()
    {
        Changes.Clear();
        Held.Clear();
    }
}
