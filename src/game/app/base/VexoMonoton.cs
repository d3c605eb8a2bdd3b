namespace Vexo.App;

/// <summary>A service that lives on an object of the scene; it is found and initialised on first use.</summary>
public abstract class VexoMonoton<T> : Component where T : VexoMonoton<T>
{
    static T? _instance;

    protected bool isInitialized;

    /// <summary>Null where the scene holds no such object.</summary>
    public static T Instance
    {
        get
        {
            if (_instance == null)
                _instance = Scene.Find<T>();
            if (_instance is { isInitialized: false } && MainThread.IsCurrent)
                _instance.Initialize();
            return _instance!;
        }
    }

    public bool IsInitialized() => isInitialized;

    public virtual void Initialize() => isInitialized = true;

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance, this))
            _instance = null;
    }
}
