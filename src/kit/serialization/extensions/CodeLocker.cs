namespace Zentro;

/// <summary>A busy flag. Unlike a lock it also refuses the thread that holds it, and anyone may free it.</summary>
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
