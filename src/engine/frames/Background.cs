namespace Gemtide.Engine;

/// <summary>Work beside the frame. All real input and output goes through here, so that a hand-stepped test can wait for it.</summary>
public static class Background
{
    static int _busy;

    /// <summary>A task that nobody awaits has failed; raised on the main thread, after the failure is logged.</summary>
    public static event Action<Exception>? TaskFailed;

    internal static bool IsBusy => Volatile.Read(ref _busy) > 0;

    /// <summary>How work leaves the main thread. A test that has to repeat itself lets each wait for the one before it.</summary>
    internal static Func<Func<Task>, Task> Begin { get; set; } = Task.Run;

    /// <summary>The operation ends on the main thread, in a later frame.</summary>
    public static Operation<T> Run<T>(Func<T> work)
    {
        var operation = new Operation<T>();
        Track(Begin(() =>
        {
            try
            {
                var result = work();
                MainThread.Post(() => operation.Complete(result));
            }
            catch (Exception failure)
            {
                MainThread.Post(() => operation.Fail(failure));
            }
            return Task.CompletedTask;
        }));
        return operation;
    }

    /// <summary>For work that waits itself; the task ends on the main thread, in a later frame.</summary>
    public static Task<T> RunAsync<T>(Func<Task<T>> work)
    {
        var done = new TaskCompletionSource<T>();
        Track(Begin(() => Task.Run(work).ContinueWith(ended => MainThread.Post(() => done.SetFromTask(ended)), TaskScheduler.Default)));
        return done.Task;
    }

    public static T Track<T>(T task) where T : Task
    {
        Interlocked.Increment(ref _busy);
        task.ContinueWith(_ => Interlocked.Decrement(ref _busy), TaskScheduler.Default);
        return task;
    }

    /// <summary>Lets a task run on by itself. Its failure is logged; its cancellation is none.</summary>
    public static void Forget(this Task task) => task.ContinueWith(
        failed => MainThread.Post(() => Report(failed.Exception!.GetBaseException())),
        CancellationToken.None, TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously,
        TaskScheduler.Default);

    static void Report(Exception failure)
    {
        Log.Exception(failure);
        TaskFailed?.Invoke(failure);
    }
}
