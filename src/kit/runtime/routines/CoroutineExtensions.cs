/*
 * Helpers that start, chain and group routines, and that bring work from other threads to the main
 * thread. The combinators are lazy iterators: they do nothing until a scheduler steps them, and
 * they yield the inner routines for the scheduler to nest. Whatever takes a core falls back to the
 * global one when it is null, so Stop needs the same core as Run.
 */
using System.Collections;

namespace Zentro;

public static class CoroutineExtensions
{
    /// <summary>
    /// Starts the routine, on the global scheduler if <paramref name="core"/> is null. If another routine yields the returned handle, this
    /// routine runs two steps in each frame: one for the scheduler and one for the other routine.
    /// </summary>
    public static CoroutineCore.Routine Run(
        this IEnumerator logic,
        CoroutineCore? core = null,
        CoroutineOptions options = CoroutineOptions.Default,
        CoroutineCore.Loop loop = CoroutineCore.Loop.Update,
        int order = 0) => OrGlobal(core).Run(logic, options, loop, order);

    public static void Stop(this IEnumerator logic, CoroutineCore? core = null) => OrGlobal(core).Stop(logic);

    public static IEnumerator ContinueWith(this IEnumerator current, IEnumerator next)
    {
        yield return current;
        yield return next;
    }

    /// <summary>
    /// The action also runs if the current routine throws, because a nested routine logs its
    /// exception and then counts as complete.
    /// </summary>
    public static IEnumerator ContinueWith(this IEnumerator current, Action? action)
    {
        yield return current;
        action?.Invoke();
    }

    public static IEnumerable<IEnumerator> With(this IEnumerator current, params IEnumerator[] next) => next.Prepend(current);

    public static IEnumerator CoroutineConsistently(this IEnumerable<IEnumerator> logics)
    {
        foreach (var logic in logics)
            yield return logic;
    }

    public static IEnumerator Parallel(this IEnumerable<IEnumerator> logics)
    {
        List<CoroutineCore.Routine> members = [];
        try
        {
            // The constructor already runs each member's first step, and the loop below adds a
            // second one before the first yield.
            foreach (var logic in logics)
                members.Add(new CoroutineCore.Routine(logic));

            while (members.Count > 0)
            {
                members.RemoveAll(static member => member.isComplete);
                foreach (var member in members)
                    member.Update();
                yield return null;
            }
        }
        finally
        {
            // Members are left here only if the group ends early; destroying them runs their own
            // finally blocks.
            foreach (var member in members)
                member.Destroy();
        }
    }

    public static void RunInMainThread(this Action action, CoroutineCore? core = null, bool wait = false)
    {
        if (MainThread.IsCurrent)
        {
            action();
            return;
        }

        var done = new TaskCompletionSource();
        OrGlobal(core).SingleCall(() =>
        {
            Guarded.Each(action);
            done.SetResult();
        });
        // Blocks until the core's next update has run the action.
        if (wait)
            done.Task.Wait();
    }

    /// <summary>Runs the routine to its end on the main thread, and blocks the calling thread until then.</summary>
    public static void RunInMainThread(this IEnumerator logic, CoroutineCore? core = null, bool skipFrames = false)
    {
        var options = skipFrames ? CoroutineOptions.Complete | CoroutineOptions.SkipFrames : CoroutineOptions.Complete;
        if (MainThread.IsCurrent)
        {
            // Waiting here would block the thread that runs the updates, so the routine is only
            // scheduled, and the call returns before its first step.
            Log.Error("It is already the main thread");
            logic.Run(core, options);
            return;
        }

        var done = new TaskCompletionSource();
        // SetResult runs after the routine, even if that failed with an exception, so the waiting
        // thread is released.
        OrGlobal(core).SingleCall(() => logic.ContinueWith(done.SetResult).Run(core, options));
        done.Task.Wait();
    }

    static CoroutineCore OrGlobal(CoroutineCore? core) => core ?? GlobalCoroutine.Instance.core;
}
