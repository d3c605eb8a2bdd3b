namespace Pelagon;

public static class ThreadUtility
{
    public static bool IsMainThread => MainThread.IsCurrent;

    /// <summary>Runs the callback on the main thread: at once if the caller is on it, or else at the start of the next frame.</summary>
    public static void ExecuteOnMainThread(Action? callback)
    {
        if (callback is null)
            return;
        if (IsMainThread)
            callback();
        else
            MainThread.Post(callback);
    }

    /// <summary>
    /// Runs the method on a new thread and logs its exceptions. The callback then runs on that thread too, even after an exception.
    /// </summary>
    public static Thread RunMethodInThread(Action? targetMethod, Action? callback = null) =>
        Start(targetMethod?.Method.Name, targetMethod, callback);

    public static Thread RunMethodInThreadAsync(Func<Task>? targetMethod, Action? callback = null) =>
        Start(targetMethod?.Method.Name, targetMethod is null ? null : () => targetMethod().GetAwaiter().GetResult(), callback);

    static Thread Start(string? name, Action? method, Action? callback)
    {
        var thread = new Thread(() => Run(method, callback)) { Name = name, IsBackground = true };
        thread.Start();
        return thread;
    }

    static void Run(Action? method, Action? callback)
    {
        if (method is null)
        {
            Log.Error("Target method passed to the thread is null");
            return;
        }
        var (name, result) = (Thread.CurrentThread.Name, "Success");
        Log.Info($"[Thread / {name}] Started");
        try
        {
            method();
        }
        catch (OperationCanceledException)
        {
            result = "Async task cancelled.";
        }
        catch (Exception failure)
        {
            Log.Error($"Exception while executing thread:\n{failure}");
            result = "Unexpected error";
        }
        Log.Info($"[Thread / {name}] Result: {result}");
        Guarded.Each(callback);
    }
}
