namespace Vexo.App;

/// <summary>
/// One login of the player. Work that waits for something remembers the current session and stops if that session is over, because the next
/// login may bring another player.
/// </summary>
public sealed class LoginSession
{
    public static LoginSession Current => VexoEventSystem.AppEvents.Session;

    public bool IsOver => this != Current;

    /// <summary>Wraps the action so that it does nothing once this login is over.</summary>
    public Action Guard(Action action) => () =>
    {
        if (!IsOver)
            action();
    };
}
