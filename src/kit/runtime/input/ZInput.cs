using System.Collections;

namespace Zentro;

/// <summary>
/// Calls handlers when keys go down, are held or go up. If a handler adds or removes buttons, the change takes effect in the next frame.
/// </summary>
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

        /// <summary>The engine has no keys for gamepads, so a button made with this constructor never reacts.</summary>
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

    // A change replaces the whole array, so that it can't disturb the loop in Watching.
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
