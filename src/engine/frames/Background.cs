namespace Gemtide.Engine;

/// <summary>Runs work on other threads while the game goes on. Tests can wait until all of this work is done.</summary>
public static class Background
{
    static int _busy;

    /// <summary>Raised on the main thread when a task that was given to Forget has failed. The failure is already logged.</summary>
    public static event Action<Exception>? TaskFailed;

    internal static bool IsBusy => Volatile.Read(ref _busy) > 0;

    /// <summary>Starts work on another thread. Tests can replace this to run one task after another, always in the same order.</summary>
    internal static Func<Func<Task>, Task> Begin { get; set; } = Task.Run;

    /// <summary>Runs work on another thread. The operation completes on the main thread, in a later frame.</summary>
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

    /// <summary>Like Run, but for asynchronous work. The returned task completes on the main thread, in a later frame.</summary>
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

    /// <summary>Lets a task run without awaiting it. A failure is logged, a cancellation isn't.</summary>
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
