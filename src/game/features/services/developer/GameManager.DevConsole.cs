using Vexo.UI;

namespace Vexo.App;

public sealed partial class GameManager
{
    public static event Action<bool>? DevConsoleVisibilityChangedEvent;

    /// <summary>Lets the console's key work. It is never switched off again, but asks each time whether a developer is playing.</summary>
    public static void ToggleDevConsole(bool state)
    {
        if (state)
            DevConsole.EnableTrigger();
    }

    internal static void DevConsoleVisibilityChanged(bool visible) => DevConsoleVisibilityChangedEvent?.Invoke(visible);
}
