namespace Gemtide.Engine;

/// <summary>
/// Collects garbage. This stops all threads for some milliseconds, so the game does it while hardly anything moves on the screen.
/// </summary>
public static class Garbage
{
    // A collection is due after this many new bytes. That is well below 4 MB, after which the runtime may collect by itself.
    const long Due = 512 << 10;

    static long _allocatedAtLast;

    public static void CollectIfDue()
    {
        var allocated = GC.GetTotalAllocatedBytes();
        if (allocated - _allocatedAtLast < Due)
            return;
        _allocatedAtLast = allocated;
        GC.Collect(0);
    }
}
