namespace Zentro;

/// <summary>A service with one instance. It is created on first use, and initialized on first use from the main thread.</summary>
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

/// <summary>Lets code run only once: the first call with a key returns true, and all later ones return false.</summary>
public static class OnceAccess
{
    static readonly HashSet<string> keys = [];

    public static bool GetAccess(string key) => keys.Add(key);
}
