namespace Pelagon;

public interface IAsyncCoreService : ICoreService
{
    event Action? WillInitialize;
    event Action? InitializationSucceeded;
    event Action? InitializationFailed;
    event Action? WillDeinitialize;
    event Action? Deinitialized;
}

/// <summary>
/// A service that takes some time to start or stop. The SDK waits for it without a time-out, so
/// Initialize and Deinitialize must call their callback exactly once.
/// </summary>
public abstract class AsyncCoreService : IAsyncCoreService
{
    public event Action? WillInitialize;
    public event Action? InitializationSucceeded;
    public event Action? InitializationFailed;
    public event Action? WillDeinitialize;
    public event Action? Deinitialized;

    public bool IsInitialized { get; private set; }

    void ICoreServiceBase.Initialize()
    {
        if (!CoreService.MayStart(this))
            return;
        Guarded.Each(WillInitialize);
        Initialize(succeeded =>
        {
            IsInitialized = succeeded;
            Guarded.Each(succeeded ? InitializationSucceeded : InitializationFailed);
        });
    }

    void ICoreServiceBase.Deinitialize()
    {
        if (!CoreService.MayStop(this))
        {
            Stopped();
            return;
        }
        Guarded.Each(WillDeinitialize);
        Deinitialize(Stopped);
    }

    protected abstract void Initialize(Action<bool> callback);

    protected abstract void Deinitialize(Action callback);

    void Stopped()
    {
        IsInitialized = false;
        Guarded.Each(Deinitialized);
    }
}

public abstract class AsyncCoreModule : AsyncCoreService;
