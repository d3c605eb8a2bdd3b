namespace Zentro;

/// <summary>A service that is made on first use, and set up once, on its first use from the main thread.</summary>
public abstract class SingletonObject<T> where T : SingletonObject<T>, new()
{
    static T? _instance;

    bool _isInitialized;

    public static T Instance
    {
        get
        {
            var instance = _instance ??= new T();
            if (!instance._isInitialized && MainThread.IsCurrent)
            {
                instance._isInitialized = true;
                instance.Initialize();
            }
            return instance;
        }
    }

    public bool IsInitialized() => _isInitialized;

    protected virtual void Initialize() { }
}

/// <summary>Lets work through the first time its key is asked for in this process.</summary>
public static class OnceAccess
{
    static readonly HashSet<string> keys = [];

    public static bool GetAccess(string key) => keys.Add(key);
}
