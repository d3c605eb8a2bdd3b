namespace Vexo.App;

/// <summary>A service that is a component of the scene.</summary>
public abstract class VexoMonoton<T> : Component where T : VexoMonoton<T>
{
    static T? _instance;

    bool _isInitialized;

    /// <summary>Null if the scene has no such component.</summary>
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
