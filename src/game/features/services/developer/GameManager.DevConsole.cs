using Vexo.UI;

namespace Vexo.App;

public sealed partial class GameManager
{
    public static event Action<bool>? DevConsoleVisibilityChangedEvent;

    /// <summary>
    /// If <paramref name="state"/> is true, switches on the key that opens the developer console. False does nothing: the key needn't be
    /// switched off, because it works only for developers.
    /// </summary>
    public static void ToggleDevConsole(bool state)
    {
        if (state)
            DevConsole.EnableTrigger();
    }

    internal static void DevConsoleVisibilityChanged(bool visible) => DevConsoleVisibilityChangedEvent?.Invoke(visible);
}
