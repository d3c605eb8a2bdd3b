namespace Pelagon.Engine;

/// <summary>Lets a routine wait for an operation, and reports the operation's progress.</summary>
public class AsyncOperationYieldInstruction : IWait
{
    readonly Operation? _asyncOperation;
    float _lastCheckedProgress;

    public AsyncOperationYieldInstruction(Operation? asyncOperation)
    {
        _asyncOperation = asyncOperation;
        if (asyncOperation is null)
            Log.Error("AsyncOperation that is assigned in the constructor is null. This is not supported.");
    }

    public event Action<float>? ProgressChangedTo;

    public bool IsDone
    {
        get
        {
            if (_asyncOperation is null)
                Log.Error("AsyncOperation has to be set in the constructor of the AsyncOperationYieldInstruction.");
            else if (Math.Abs(_asyncOperation.Progress - _lastCheckedProgress) >= 1e-6f)
                Guarded.Each(ProgressChangedTo, _lastCheckedProgress = _asyncOperation.Progress);
            return _asyncOperation?.IsDone ?? true;
        }
    }

    private protected static Operation Refused(string request)
    {
        Log.Error($"Can't {request}: the engine has only one scene.");
        var operation = new Operation();
        operation.Complete();
        return operation;
    }
}

public sealed class WaitForSceneLoad(string scene) : AsyncOperationYieldInstruction(Refused($"load the scene {scene}"));

public sealed class WaitForSceneUnload(string scene) : AsyncOperationYieldInstruction(Refused($"unload the scene {scene}"));

/// <summary>Shows a window, and lets a routine wait until it is visible.</summary>
public sealed class WaitForWindowShow : IWait
{
    readonly IWindow? _window;

    public WaitForWindowShow(IWindow? window) => (_window = window)?.Show();

    public WaitForWindowShow(string key) : this(Core.UI?.GetWindow(key)) { }

    public bool IsDone => _window is not { IsVisible: false, IsShowing: true };
}

/// <summary>Hides a window, and lets a routine wait until it is hidden.</summary>
public sealed class WaitForWindowHide : IWait
{
    readonly IWindow? _window;

    public WaitForWindowHide(IWindow? window) => (_window = window)?.Hide();

    public WaitForWindowHide(string key) : this(Core.UI?.GetWindow(key)) { }

    public bool IsDone => _window is not { IsHidden: false, IsHiding: true };
}
