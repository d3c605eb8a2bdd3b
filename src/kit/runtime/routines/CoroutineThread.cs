/*
 * Steps the routine at the head of a queue on each MoveNext and goes on to the next when it
 * completes; it returns true even when idle, so that its scheduler keeps it.
 */
using System.Collections;

namespace Zentro;

/// <summary>An endless routine that works through a queue of routines, one at a time.</summary>
public sealed class CoroutineThread(string name = "") : WaitObject
{
    readonly Queue<CoroutineCore.Routine> queue = new();
    CoroutineCore.Routine? current;

    public string name { get; } = name;

    /// <summary>
    /// The default option lacks Immediate, which would run the first step already while queueing.
    /// </summary>
    public void AddInQueue(IEnumerator logic, CoroutineOptions options = CoroutineOptions.Run) =>
        queue.Enqueue(new CoroutineCore.Routine(logic, options));

    public int Count() => queue.Count;

    public void Clear()
    {
        current?.Destroy();
        current = null;
        while (queue.TryDequeue(out var waiting))
            waiting.Destroy();
    }

    public override bool MoveNext()
    {
        if (current is null && !queue.TryDequeue(out current))
            return true;

        current.Update();
        if (current is { isComplete: true })
            current = null;
        return true;
    }
}
