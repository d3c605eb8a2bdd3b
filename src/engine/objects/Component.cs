/*
 * Carries a component through its life, from Create through Settle and Start to Sleep, End and
 * Bury. _created and _awake record which callbacks it has already had, so that OnDisabled follows
 * only on OnEnabled, and OnDestroyed only on OnCreated. Changes of Enabled go through Settle,
 * which compares the wanted state with _awake. Destroy marks the component and hands it to Scene,
 * whereas DestroyNow runs the teardown at once. The callbacks pass through Call, which logs their
 * exceptions instead of letting them stop the caller.
 */
using System.Collections;

namespace Gemtide.Engine;

public abstract class Component : EngineObject, IInScene
{
    bool _enabled = true;
    bool _created;
    bool _awake;
    bool _started;
    bool _doomed;

    public SceneObject Object { get; internal set; } = null!;
    public Transform Transform => Object.Transform;
    public UiRect Rect => Object.Rect;

    public sealed override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            Settle();
        }
    }

    public bool IsActiveAndEnabled => _enabled && Object.ActiveInHierarchy;

    /// <summary>
    /// Like <see cref="IsActiveAndEnabled"/>, but false as soon as the component, its object or a parent is marked for destruction.
    /// </summary>
    internal bool IsRunning => _awake && !_doomed && Object.IsRunning;

    internal bool IsDoomed => _doomed;
    internal bool IsStarted => _started;
    internal Callback Listed { get; set; }

    /// <summary>Members that the component's template has set. A copy of the component gets their values.</summary>
    internal Member[] Written { get; set; } = [];

    public Routine StartRoutine(IEnumerator steps) => Routine.Start(this, steps);

    public void StopAllRoutines() => Routine.StopAllOf(this);

    public sealed override void Destroy()
    {
        if (_doomed || IsDestroyed)
            return;
        // IsRunning turns false here, before OnDisabled is called. A second call returns early, so
        // Scene gets the component only once.
        _doomed = true;
        Scene.DestroyLater(this);
    }

    public sealed override void DestroyNow()
    {
        if (IsDestroyed)
            return;
        // Both callbacks run while IsDestroyed is still false and the component still belongs to
        // its object. Only IsDestroyed is tested above, so this also works after Destroy.
        Sleep();
        End();
        Bury();
        Object.Remove(this);
    }

    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    protected virtual void OnStart() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnDestroyed() { }
    protected virtual void OnRectChanged() { }

    /// <summary>Called when an animation clip has changed fields of this component.</summary>
    protected virtual void OnFieldsChanged() { }

    protected virtual void OnAppFocus(bool focused) { }
    protected virtual void OnAppPause(bool paused) { }
    protected virtual void OnAppQuit() { }

    internal void Create()
    {
        // _enabled isn't asked: a disabled component on an active object still gets OnCreated,
        // while an inactive object delays it.
        if (_created || _doomed || !Object.ActiveInHierarchy)
            return;
        _created = true;
        Call(Callback.Created);
    }

    /// <summary>Calls OnEnabled or OnDisabled if <see cref="IsActiveAndEnabled"/> has changed.</summary>
    internal void Settle()
    {
        var awake = _created && IsActiveAndEnabled;
        // A doomed component may still fall asleep but never wakes again.
        if (awake == _awake || (awake && _doomed))
            return;
        // Set before the call, because the callback may change Enabled. If OnEnabled sets it to
        // false, the nested Settle finds _awake true and calls OnDisabled at once.
        _awake = awake;
        if (awake)
            Updates.Join(this);
        Call(awake ? Callback.Enabled : Callback.Disabled);
    }

    internal void Start()
    {
        // _started is never reset, so switching the component off and on doesn't repeat OnStart.
        if (_started || !IsRunning)
            return;
        _started = true;
        Call(Callback.Start);
    }

    internal void Sleep()
    {
        // Set even if the component isn't awake, so that Settle can't wake it before End.
        _doomed = true;
        if (!_awake)
            return;
        _awake = false;
        Call(Callback.Disabled);
    }

    internal void End()
    {
        if (!_created)
            return;
        // Cleared first, so Tell is already silent while OnDestroyed runs.
        _created = false;
        Call(Callback.Destroyed);
    }

    internal void Bury() => IsDestroyed = true;

    /// <summary>Calls the callback's method, but only between OnCreated and OnDestroyed.</summary>
    internal void Tell(Callback callback, bool flag = false)
    {
        if (_created)
            Call(callback, flag);
    }

    /// <summary>
    /// Takes one callback at a time, since a combined value matches no case. Only AppFocus and
    /// AppPause use the flag.
    /// </summary>
    internal void Call(Callback callback, bool flag = false)
    {
        try
        {
            switch (callback)
            {
                case Callback.Update:
                    OnUpdate();
                    break;
                case Callback.LateUpdate:
                    OnLateUpdate();
                    break;
                case Callback.Created:
                    OnCreated();
                    break;
                case Callback.Enabled:
                    OnEnabled();
                    break;
                case Callback.Start:
                    OnStart();
                    break;
                case Callback.Disabled:
                    OnDisabled();
                    break;
                case Callback.Destroyed:
                    OnDestroyed();
                    break;
                case Callback.RectChanged:
                    OnRectChanged();
                    break;
                case Callback.FieldsChanged:
                    OnFieldsChanged();
                    break;
                case Callback.AppFocus:
                    OnAppFocus(flag);
                    break;
                case Callback.AppPause:
                    OnAppPause(flag);
                    break;
                case Callback.AppQuit:
                    OnAppQuit();
                    break;
            }
        }
        catch (Exception failure)
        {
            Log.Exception(failure, $"{callback} of {this}");
        }
    }
}

/// <summary>
/// Separate bits let one value hold several callbacks: Update and LateUpdate together are 24.
/// </summary>
[Flags]
enum Callback
{
    None = 0, Created = 1, Enabled = 2, Start = 4, Update = 8, LateUpdate = 16, Disabled = 32, Destroyed = 64,
    RectChanged = 128, FieldsChanged = 256, AppFocus = 512, AppPause = 1024, AppQuit = 2048,
}
