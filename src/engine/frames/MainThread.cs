/*
 * Carries work from other threads to the main one through a queue that Frame.Step empties by
 * RunQueue. Claim must be called on the main thread, whose id it stores for IsCurrent. It also
 * installs a context there, so that awaits resume through the same queue.
 */
using System.Collections.Concurrent;

namespace Gemtide.Engine;

public static class MainThread
{
    static readonly ConcurrentQueue<Action> Queue = [];
    static readonly Context Resumer = new();
    static int _id = -1;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == _id;

    /// <summary>Runs the action on the main thread, at the start of the next frame. Thread-safe.</summary>
    public static void Post(Action action) => Queue.Enqueue(action);

    internal static void Claim()
    {
        _id = Environment.CurrentManagedThreadId;
        SynchronizationContext.SetSynchronizationContext(Resumer);
    }

    internal static void Clear() => Queue.Clear();

    internal static void RunQueue()
    {
        // The count is taken once, so an action that posts itself again runs next frame instead of
        // keeping this loop going.
        for (var left = Queue.Count; left > 0 && Queue.TryDequeue(out var action); left--)
            Guarded.Each(action);
    }

    sealed class Context : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => MainThread.Post(() => callback(state));

        public override SynchronizationContext CreateCopy() => this;
    }
}
