namespace Pelagon;

public interface ICoreServiceBase
{
    bool IsInitialized { get; }
    void Initialize();
    void Deinitialize();
}

/// <summary>
/// The SDK creates and starts the classes that implement this interface. If a service's interface is marked with ServiceTypeKey, only one
/// class is used for it: the one that the configuration names, or else the attribute's DefaultType.
/// </summary>
public interface ICoreService : ICoreServiceBase;

public abstract class CoreService : ICoreService
{
    public bool IsInitialized { get; private set; }

    void ICoreServiceBase.Initialize()
    {
        if (!MayStart(this))
            return;
        Initialize();
        IsInitialized = true;
    }

    void ICoreServiceBase.Deinitialize()
    {
        if (!MayStop(this))
            return;
        Deinitialize();
        IsInitialized = false;
    }

    protected abstract void Initialize();

    protected abstract void Deinitialize();

    internal static bool MayStart(ICoreService service)
    {
        if (service.IsInitialized)
            Log.Warning($"Cannot initialize service of type '{service.GetType().FullName}'. It's already initialized.");
        return !service.IsInitialized;
    }

    internal static bool MayStop(ICoreService service)
    {
        if (!service.IsInitialized)
            Log.Warning($"Cannot deinitialize service of type '{service.GetType().FullName}'. It is not initialized.");
        return service.IsInitialized;
    }
}

public abstract class CoreModule : CoreService;
