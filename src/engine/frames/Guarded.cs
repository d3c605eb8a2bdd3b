namespace Gemtide.Engine;

/// <summary>Calls listeners and other code. An exception is logged and ends only the call that threw it.</summary>
public static class Guarded
{
    public static void Each(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Run(listener, static call => call());
    }

    public static void Each<T>(Action<T>? listeners, T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
            Run(value, listener);
    }

    public static bool Run<T>(T state, Action<T> action)
    {
        try
        {
            action(state);
            return true;
        }
        catch (Exception failure)
        {
            Log.Exception(failure);
            return false;
        }
    }
}
