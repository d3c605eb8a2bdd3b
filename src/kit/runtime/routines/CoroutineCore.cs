using System.Collections;
using System.Collections.Concurrent;

namespace Zentro;

/// <summary>
/// Runs routines in steps. Each call of <see cref="Update"/> runs one step of every routine of the given loop. Routines with a lower order
/// run first.
/// </summary>
public sealed partial class CoroutineCore
{
    public enum Loop
    {
        Update,
        FixedUpdate,
        LateUpdate,
    }

    readonly record struct Change(IEnumerator Target, bool IsStart);

    readonly List<Routine> routines = [];
    readonly Queue<Change> _deferred = new();
    readonly ConcurrentQueue<Action> singleCallEvents = new();
    bool inUpdate;

    public bool Enable { get; set; } = true;

    public IReadOnlyList<Routine> Routines() => routines;

    public Routine Run(IEnumerator logic, CoroutineOptions options = CoroutineOptions.Default, Loop loop = Loop.Update, int order = 0)
    {
        // With CoroutineOptions.Immediate, the constructor already runs the first step.
        var routine = new Routine(logic, options, loop) { order = order };
        if (inUpdate)
            _deferred.Enqueue(new Change(routine, IsStart: true));
        else
            Add(routine);
        return routine;
    }

    public Routine RunConsistently(params IEnumerator[] logics) => Run(logics.CoroutineConsistently());

    public Routine RunParallel(params IEnumerator[] logics) => Run(logics.Parallel());

    /// <summary>
    /// Stops a routine, given as its handle or as its enumerator. If this is called during an update, the routine may still run its step in
    /// that update.
    /// </summary>
    public void Stop(IEnumerator logic)
    {
        if (inUpdate)
            _deferred.Enqueue(new Change(logic, IsStart: false));
        else
            StopAll(logic);
    }

    public void StopAll(IEnumerator logic) => RemoveRoutines(routine => routine == logic || routine.logic == logic);

    public void RemoveRoutines(Predicate<Routine> match)
    {
        foreach (var routine in routines.FindAll(match))
        {
            if (!inUpdate)
                routines.Remove(routine);
            routine.Stop();
        }
    }

    /// <summary>
    /// Runs the action at the start of the next update. Unlike all other methods here, this one may be called from any thread.
    /// </summary>
    public void SingleCall(Action action) => singleCallEvents.Enqueue(action);

    public void Update(Loop loop = Loop.Update)
    {
        if (!Enable || inUpdate)
            return;

        while (singleCallEvents.TryDequeue(out var call))
            Guarded.Each(call);

        inUpdate = true;
        var anyEnded = false;
        for (var i = 0; i < routines.Count; i++)
        {
            var routine = routines[i];
            if (routine.loop != loop)
                continue;
            if (!routine.isStopped)
                routine.Update();
            anyEnded |= routine.isComplete || routine.isStopped;
        }
        inUpdate = false;

        if (anyEnded)
            routines.RemoveAll(static routine => routine.isComplete || routine.isStopped);

        while (_deferred.TryDequeue(out var change))
        {
            if (change.IsStart)
                Add((Routine)change.Target);
            else
                StopAll(change.Target);
        }
    }

    public void Clear()
    {
        // The lists are cleared first. The clean-up of a destroyed routine may start a new routine, which must not be removed.
        Routine[] ended = [.. routines, .. _deferred.Where(change => change.IsStart).Select(change => (Routine)change.Target)];
        routines.Clear();
        _deferred.Clear();
        singleCallEvents.Clear();
        foreach (var routine in ended)
            routine.Destroy();
    }

    void Add(Routine routine)
    {
        var index = routines.Count;
        while (index > 0 && routines[index - 1].order > routine.order)
            index--;
        routines.Insert(index, routine);
    }
}
