namespace Vexo.App;

/// <summary>A service that is created on first use and lives until the program ends.</summary>
public abstract class VexoSingleton<T> where T : VexoSingleton<T>, new()
{
    static T? _instance;

    public static T Instance => _instance ??= Create();

    static T Create()
    {
        var instance = new T();
        if (instance is IResetable resetable)
            VexoSingletonSystem.Resetables.Add(resetable);
        return instance;
    }
}

/// <summary>
/// A service in the list of <see cref="VexoSingletonSystem"/>. Nothing calls ResetAppLogic. A service that must forget a player's data at a
/// relogin listens to ForceReloginEvent instead.
/// </summary>
public interface IResetable
{
    void ResetAppLogic();
}

public static class VexoSingletonSystem
{
    public static List<IResetable> Resetables { get; } = [];
}
