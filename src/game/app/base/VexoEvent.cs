/*
 * Implements parameterless events as structs around a list of listeners, with operators that let
 * them be used much like C# events. Invoke calls the listeners in the order in which they were
 * added and logs what they throw. VexoOnceEvent wraps a VexoEvent and empties it after raising it.
 * Because copies share the list, a change made through one copy shows in the others.
 */
namespace Vexo.App;

/// <summary>A named list of listeners. Copies of this struct share the list. A listener that throws doesn't stop the others.</summary>
public struct VexoEvent(string name)
{
    /// <summary>
    /// Null only in a default struct, which skips the constructor. The first use of Actions then
    /// creates the list, and copies made before that don't share it.
    /// </summary>
    List<Action>? actions = [];

    public List<Action> Actions => actions ??= [];

    public void AddListener(Action? action)
    {
        if (action != null)
            Actions.Add(action);
    }

    /// <summary>
    /// Removes each equal listener before adding this one, so it is called once per Invoke and
    /// moves to the end.
    /// </summary>
    public void AddSingle(Action? action)
    {
        RemoveListener(action);
        AddListener(action);
    }

    public void AddOnce(Action? action)
    {
        if (action == null)
            return;

        var listeners = Actions;
        listeners.Add(Once);

        void Once()
        {
            // Removed before the call, so an action that raises the event again doesn't run twice.
            // RemoveListener can't find the action itself, because the list holds this wrapper.
            if (listeners.Remove(Once))
                action();
        }
    }

    public readonly void RemoveListener(Action? action) => actions?.RemoveAll(listener => listener == action);

    public readonly void RemoveAllListeners() => actions?.Clear();

    public readonly void Invoke()
    {
        // The copy lets listeners add or remove others during the loop. Such changes count from
        // the next Invoke.
        foreach (var listener in actions?.ToArray() ?? [])
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                VexoLog.LogException($"Failed to invoke {name} callback {listener.Method} in event {exception}", exception);
            }
        }
    }

    /// <summary>
    /// Changes the shared list, so the left operand gets the listener as well.
    /// </summary>
    public static VexoEvent operator +(VexoEvent vexoEvent, Action? action)
    {
        vexoEvent.AddListener(action);
        return vexoEvent;
    }

    public static VexoEvent operator -(VexoEvent vexoEvent, Action? action)
    {
        vexoEvent.RemoveListener(action);
        return vexoEvent;
    }

    /// <summary>
    /// The delegate holds a copy that shares the list, so it also reaches listeners added later.
    /// </summary>
    public static implicit operator Action(VexoEvent vexoEvent) => vexoEvent.Invoke;

    public static implicit operator VexoEvent(Action? action) => new VexoEvent("Implicit Action Event") + action;
}

/// <summary>A <see cref="VexoEvent"/> that removes its listeners after each <see cref="Invoke"/>.</summary>
public struct VexoOnceEvent
{
    VexoEvent _event;

    public VexoOnceEvent(string name) => _event = new VexoEvent(name);

    public List<Action> Actions => _event.Actions;

    public void AddListener(Action? action) => _event.AddListener(action);

    public readonly void RemoveListener(Action? action) => _event.RemoveListener(action);

    public readonly void RemoveAllListeners() => _event.RemoveAllListeners();

    public readonly void Invoke()
    {
        _event.Invoke();
        _event.RemoveAllListeners();
    }

    public static VexoOnceEvent operator +(VexoOnceEvent once, Action? action) => new() { _event = once._event + action };

    public static VexoOnceEvent operator -(VexoOnceEvent once, Action? action) => new() { _event = once._event - action };

    public static implicit operator Action(VexoOnceEvent once) => once.Invoke;

    public static implicit operator VexoOnceEvent(Action? action) => new() { _event = action };
}
