using System.Collections;
using Pelagon.FilteredLoggerConfigurator;

namespace Pelagon.Engine;

/// <summary>
/// Lets services, which are not components, use frame events, routines and delayed calls. All of these end when the SDK stops.
/// </summary>
[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "sceneComponentHostServiceType", "Pelagon.Engine.SceneComponentHostService")]
[ServiceInitializationConfiguration(true)]
public interface ISceneComponentHostService : ICoreService
{
    event Action? Update;
    event Action? LateUpdate;
    event Action<bool>? ApplicationPause;
    event Action<bool>? ApplicationFocus;
    event Action? ApplicationQuit;
    event Action? Disable;

    void InvokeAfterRealtime(Action? callback, float seconds);

    /// <summary>Counts the seconds in scaled game time, unlike InvokeAfterRealtime. The callback never runs in the current frame.</summary>
    void InvokeAfter(Action? callback, float seconds);

    void CancelInvokeAfter(Action callback);

    /// <summary>Returns null if the service isn't running.</summary>
    Routine? StartCoroutine(IEnumerator routine, Action<IEnumerator>? completed = null);

    void StopCoroutine(IEnumerator routine);
}

[RequiredServices, InitializeAfterServices(typeof(ILoggerConfiguratorService)), FormerlyKnownAs("Pelagon.Engine.SceneComponentHost")]
public sealed class SceneComponentHostService : CoreService, ISceneComponentHostService
{
    // A tolerance in seconds for the rounding errors in the sum of the frame times.
    const double Slack = 1e-4;

    readonly Dictionary<IEnumerator, Routine> _callbackCoroutinesMap = [];
    readonly Dictionary<Action, JobHandle> _invokeAfterCallbackMap = [];
    HostSceneComponent? _behaviour;

    public event Action? Update;
    public event Action? LateUpdate;
    public event Action<bool>? ApplicationPause;
    public event Action<bool>? ApplicationFocus;
    public event Action? ApplicationQuit;
    public event Action? Disable;

    public void InvokeAfterRealtime(Action? callback, float seconds)
    {
        if (callback != null && _behaviour)
            _invokeAfterCallbackMap[callback] = Jobs.After(seconds, () => Invoke(callback), _behaviour);
    }

    public void InvokeAfter(Action? callback, float seconds)
    {
        if (callback is null || !_behaviour)
            return;
        var passed = 0.0;
        JobHandle job = null!;
        _invokeAfterCallbackMap[callback] = job = Jobs.Repeat(0, 0, Jobs.Endless, () =>
        {
            passed += Time.Delta;
            if (passed + Slack < seconds)
                return;
            job.Kill();
            Invoke(callback);
        }, _behaviour);
    }

    public void CancelInvokeAfter(Action callback)
    {
        if (_invokeAfterCallbackMap.Remove(callback, out var job))
            job.Kill();
        else
            Log.Warning("Could not find delegate. Impossible to cancel invokation.");
    }

    public Routine? StartCoroutine(IEnumerator routine, Action<IEnumerator>? completed = null)
    {
        var running = _behaviour?.StartRoutine(Run(routine, completed));
        if (running is { IsDone: false })
            _callbackCoroutinesMap[routine] = running;
        return running;
    }

    public void StopCoroutine(IEnumerator routine) => _callbackCoroutinesMap.GetValueOrDefault(routine)?.Stop();

    protected override void Initialize() => (_behaviour = new SceneObject("SceneComponentHost").Add<HostSceneComponent>()).Service = this;

    protected override void Deinitialize()
    {
        _behaviour?.StopAllRoutines();
        _behaviour?.Object.DestroyNow();
        _behaviour = null;
        _invokeAfterCallbackMap.Clear();
    }

    void Invoke(Action callback)
    {
        _invokeAfterCallbackMap.Remove(callback);
        callback();
    }

    IEnumerator Run(IEnumerator routine, Action<IEnumerator>? completed)
    {
        try
        {
            while (routine.MoveNext())
                yield return routine.Current;
        }
        finally
        {
            _callbackCoroutinesMap.Remove(routine);
            (routine as IDisposable)?.Dispose();
        }
        completed?.Invoke(routine);
    }

    sealed class HostSceneComponent : Component
    {
        public SceneComponentHostService Service { get; set; } = null!;

        protected override void OnUpdate() => Guarded.Each(Service.Update);

        protected override void OnLateUpdate() => Guarded.Each(Service.LateUpdate);

        protected override void OnAppPause(bool paused) => Guarded.Each(Service.ApplicationPause, paused);

        protected override void OnAppFocus(bool focused) => Guarded.Each(Service.ApplicationFocus, focused);

        protected override void OnAppQuit() => Guarded.Each(Service.ApplicationQuit);

        protected override void OnDisabled() => Guarded.Each(Service.Disable);
    }
}
