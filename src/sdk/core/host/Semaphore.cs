using Pelagon.Diagnostics;

namespace Pelagon;

/// <summary>
/// A counter that is locked while Raise has been called more often than Release. It never blocks a thread, and may only be used on the main
/// thread.
/// </summary>
public sealed class Semaphore
{
    public event Action? Locked;
    public event Action? Unlocked;

    public int Value { get; private set; }
    public bool IsLocked => Value != 0;
    public bool IsUnlocked => Value == 0;

    public void Raise()
    {
        if (Value++ == 0)
            Locked?.Invoke();
    }

    public void Release()
    {
        if (Value == 0)
            Exceptions.Throw(new InvalidOperationException("Semaphore exception: Value is 0 when trying to release"));
        else if (--Value == 0)
            Unlocked?.Invoke();
    }
}
