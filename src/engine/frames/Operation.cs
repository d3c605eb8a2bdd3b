namespace Gemtide.Engine;

/// <summary>Something that takes time, such as loading. A routine can wait for it with "yield return".</summary>
public class Operation : IWait
{
    Action? _completed;

    public bool IsDone { get; private set; }
    public float Progress { get; set; }
    public Exception? Failure { get; private set; }

    /// <summary>Runs the action when the operation ends, with or without success; immediately if it has already ended.</summary>
    public void OnDone(Action action)
    {
        if (IsDone)
            action();
        else
            _completed += action;
    }

    public void Complete()
    {
        if (IsDone)
            return;
        IsDone = true;
        Progress = 1;
        Guarded.Each(_completed);
        _completed = null;
    }

    public void Fail(Exception failure)
    {
        if (!IsDone)
            Failure = failure;
        Complete();
    }
}

public sealed class Operation<T> : Operation
{
    public T? Result { get; private set; }

    public void Complete(T? result)
    {
        if (!IsDone)
            Result = result;
        Complete();
    }
}
