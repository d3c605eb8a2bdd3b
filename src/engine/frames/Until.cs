namespace Gemtide.Engine;

/// <summary>Tasks to await on the main thread. They end in the next frame at the earliest, or immediately when cancelled.</summary>
public static class Until
{
    public static Task NextFrame(CancellationToken cancellation = default) => Passed(0, cancellation);

    public static Task Passed(double milliseconds, CancellationToken cancellation = default)
    {
        var due = Time.Exact + milliseconds / 1000;
        return True(() => Time.HasReached(due), cancellation);
    }

    /// <summary>Ends when the condition is true. The condition is checked once a frame.</summary>
    public static Task True(Func<bool> condition, CancellationToken cancellation = default)
    {
        var done = new TaskCompletionSource();
        var registration = cancellation.Register(() => done.TrySetCanceled(cancellation));
        JobHandle job = null!;
        job = Jobs.Repeat(0, 0, Jobs.Endless, Ask);
        return done.Task;

        void Ask()
        {
            try
            {
                if (!done.Task.IsCompleted && !condition())
                    return;
                done.TrySetResult();
            }
            catch (Exception failure)
            {
                done.TrySetException(failure);
            }
            registration.Dispose();
            job.Kill();
        }
    }
}
