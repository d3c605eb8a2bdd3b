/*
 * Keeps a queue of components to start, and one list each for OnUpdate and OnLateUpdate. Join
 * enters a component and notes its lists in Listed, so that it isn't added twice. Run makes the
 * calls and drops components that are destroyed or no longer active, which then have to join
 * again.
 */
using System.Reflection;

namespace Gemtide.Engine;

/// <summary>
/// Calls OnStart, OnUpdate and OnLateUpdate. Components that override neither OnUpdate nor OnLateUpdate take no time in a frame.
/// </summary>
static class Updates
{
    static readonly Dictionary<Type, Callback> Overridden = [];
    static readonly Queue<Component> Unstarted = [];
    static readonly List<Component> Updated = [];
    static readonly List<Component> LateUpdated = [];

    public static void Join(Component component)
    {
        if (!component.IsStarted)
            Unstarted.Enqueue(component);

        var missing = CallbacksOf(component.GetType()) & ~component.Listed;
        if ((missing & Callback.Update) != 0)
            Updated.Add(component);
        if ((missing & Callback.LateUpdate) != 0)
            LateUpdated.Add(component);
        component.Listed |= missing;
    }

    public static void RunStarts()
    {
        // A component that joins during this loop is started in the same call.
        while (Unstarted.TryDequeue(out var component))
            component.Start();
    }

    public static void RunUpdates() => Run(Updated, Callback.Update);

    public static void RunLateUpdates() => Run(LateUpdated, Callback.LateUpdate);

    public static void Clear()
    {
        Unstarted.Clear();
        Updated.Clear();
        LateUpdated.Clear();
    }

    static void Run(List<Component> list, Callback callback)
    {
        // Closes gaps as it goes: if B in [A, B, C] is disabled, C moves to index 1 and the last
        // slot is cut off at the end. Components that join meanwhile are appended and still
        // reached.
        var kept = 0;
        for (var i = 0; i < list.Count; i++)
        {
            var component = list[i];
            if (component.IsDestroyed || !component.IsActiveAndEnabled)
            {
                component.Listed &= ~callback;
                continue;
            }
            if (kept != i)
                list[kept] = component;
            kept++;
            // A component that hasn't started or isn't running keeps its place but gets no call.
            if (component.IsStarted && component.IsRunning)
                component.Call(callback);
        }
        list.RemoveRange(kept, list.Count - kept);
    }

    static Callback CallbacksOf(Type type)
    {
        if (Overridden.TryGetValue(type, out var callbacks))
            return callbacks;
        return Overridden[type] = IfOverridden("OnUpdate", Callback.Update) | IfOverridden("OnLateUpdate", Callback.LateUpdate);

        // If the method found is still the one that Component declares, the type doesn't override
        // it.
        Callback IfOverridden(string method, Callback callback) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, [])?.DeclaringType == typeof(Component) ? 0 : callback;
    }
}
