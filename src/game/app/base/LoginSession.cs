namespace Vexo.App;

/// <summary>One login. Work that waits notes the current one: the next brings its own totals, perhaps another player's.</summary>
public sealed class LoginSession
{
    public static LoginSession Current => VexoEventSystem.AppEvents.Session;

    public bool IsOver => this != Current;

    /// <summary>The action, made to do nothing once this login is over.</summary>
    public Action Guard(Action action) => () =>
    {
        if (!IsOver)
            action();
    };
}
