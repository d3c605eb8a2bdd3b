using Vexo.UI;

namespace Vexo.App;

public sealed partial class GameManager
{
    public static event Action<bool>? DevConsoleVisibilityChangedEvent;

    /// <summary>
    /// Switches on the key that opens the developer console. Nothing switches it off again, but at each press it is checked whether the
    /// player is a developer.
    /// </summary>
    public static void ToggleDevConsole(bool state)
    {
        if (state)
            DevConsole.EnableTrigger();
    }

    internal static void DevConsoleVisibilityChanged(bool visible) => DevConsoleVisibilityChangedEvent?.Invoke(visible);
}
