using System.Collections;

namespace Zentro;

/// <summary>Binds handlers to keys. Changes that a handler makes count from the next frame.</summary>
public static class ZInput
{
    [Flags]
    public enum ButtonState { Down = 2, Hold = 4, Up = 8 }

    public enum GamepadButton { A, B, X, Y, LeftBumper, RightBumper, LeftStick, RightStick, Select, Start }

    public sealed class Button(Key key, ButtonState state)
    {
        static readonly int[] GamepadNumbers = [0, 1, 2, 3, 4, 5, 8, 9, 6, 7];

        public readonly Key key = key;
        public Action<ButtonState>? onClick;
        public bool enabled = true;

        /// <summary>Gamepad 0 is any. The engine names no key of a gamepad yet, so such a button is never down.</summary>
        public Button(GamepadButton gamepadButton, int gamepadNumber, ButtonState state)
            : this(KeyOf(gamepadButton, gamepadNumber), state) { }

        internal void Watch()
        {
            var happened = state & (
                (Keyboard.WentDown(key) ? ButtonState.Down : 0)
                | (Keyboard.IsHeld(key) ? ButtonState.Hold : 0)
                | (Keyboard.WentUp(key) ? ButtonState.Up : 0));
            if (enabled && key != Key.None && happened != 0)
                Guarded.Each(onClick, happened);
        }

        static Key KeyOf(GamepadButton button, int gamepad) => Enum.IsDefined(button)
            && Enum.TryParse($"Joystick{Math.Clamp(gamepad, 0, 8):#}Button{GamepadNumbers[(int)button]}", out Key key) ? key : Key.None;
    }

    // Replaced, not changed, so that a walk over it is never disturbed.
    static Button[] buttons = [];
    static CoroutineCore.Routine? logic;

    public static void AddButton(Button button)
    {
        buttons = [.. buttons.Union([button])];
        if (logic is not { isComplete: false })
            logic = Watching().Run(options: CoroutineOptions.Run);
    }

    public static void RemoveButton(Button button) => buttons = Array.FindAll(buttons, other => other != button);

    public static void ClearButton(Key key) => buttons = Array.FindAll(buttons, button => button.key != key);

    static IEnumerator Watching()
    {
        while (buttons.Length > 0)
        {
            foreach (var button in buttons)
                button.Watch();
            yield return null;
        }
    }
}
