namespace Zentro;

/// <summary>A service with one instance, which is loaded from the built-in asset that has the name of its class.</summary>
public abstract class SingletonDataAsset<T> : DataAsset where T : SingletonDataAsset<T>, new()
{
    static T? _instance;

    public static T Instance
    {
        get
        {
            if (_instance == null)
                _instance = Resources.Load<T>(typeof(T).FullName!) ?? Temporary();
            if (!_instance.IsInitialized && MainThread.IsCurrent)
            {
                _instance.IsInitialized = true;
                _instance.Initialize();
            }
            return _instance;
        }
    }

    public bool IsInitialized { get; private set; }

    protected virtual void Initialize() { }

    static T Temporary()
    {
        Log.Error($"{typeof(T).Name} resource is not found. The new empty temporary instance was created!");
        return new T();
    }
}
