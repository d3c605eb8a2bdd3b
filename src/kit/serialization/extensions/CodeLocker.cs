namespace Zentro;

/// <summary>
/// A lock that belongs to no thread: any thread can unlock it. While it is locked, even the thread that locked it can't lock it again.
/// </summary>
public sealed class CodeLocker : IDisposable
{
    const int RetryMilliseconds = 10;

    bool locked;

    public CodeLocker Lock()
    {
        while (!TryLock())
            Thread.Sleep(RetryMilliseconds);
        return this;
    }

    public bool TryLock() => !Interlocked.Exchange(ref locked, true);

    public void Unlock() => Volatile.Write(ref locked, false);

    public void Dispose() => Unlock();
}
