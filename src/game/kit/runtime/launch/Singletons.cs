namespace Zentro;

/// <summary>A service made on first use, and set up on its first use from the main thread.</summary>
public abstract class SingletonObject<T> where T : SingletonObject<T>, new()
{
    static T? _instance;
    static bool _initializing;

    protected bool isInitialized;

    public static T Instance
    {
        get
        {
            var instance = _instance ??= new T();
            if (instance.isInitialized || _initializing || !MainThread.IsCurrent)
                return instance;

            // An override may read Instance before it has called its base.
            _initializing = true;
            try
            {
                instance.Initialize();
            }
            finally
            {
                _initializing = false;
            }
            return instance;
        }
    }

    public virtual void Initialize() => isInitialized = true;

    public bool IsInitialized() => isInitialized;
}

/// <summary>Lets work through the first time its key is asked for in this process.</summary>
public static class OnceAccess
{
    static readonly HashSet<string> keys = [];

    public static bool GetAccess(string key) => keys.Add(key);
}
