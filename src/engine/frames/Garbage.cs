namespace Gemtide.Engine;

/// <summary>A collection stops every thread for some milliseconds, so the game chooses moments for it when little moves.</summary>
public static class Garbage
{
    // The runtime may collect by itself after as little as 4 MB.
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
