namespace Vexo.App;

/// <summary>A service that lives on an object of the scene; it is found and set up on its first use.</summary>
public abstract class VexoMonoton<T> : Component where T : VexoMonoton<T>
{
    static T? _instance;

    bool _isInitialized;

    /// <summary>Null where the scene holds no such object.</summary>
    public static T Instance
    {
        get
        {
            if (_instance == null)
                _instance = Scene.Find<T>();
            if (_instance is { _isInitialized: false } && MainThread.IsCurrent)
            {
                _instance._isInitialized = true;
                _instance.Initialize();
            }
            return _instance!;
        }
    }

    public bool IsInitialized() => _isInitialized;

    protected virtual void Initialize() { }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this))
            _instance = null;
    }
}
