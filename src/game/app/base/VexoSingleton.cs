namespace Vexo.App;

/// <summary>A plain service that is made on first use and lives for the whole run.</summary>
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

/// <summary>Only listed: nothing resets them. A service that has something to forget listens for a relogin itself.</summary>
public interface IResetable
{
    void ResetAppLogic();
}

public static class VexoSingletonSystem
{
    public static List<IResetable> Resetables { get; } = [];
}
