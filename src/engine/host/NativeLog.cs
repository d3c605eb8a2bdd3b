using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Without a sound card or a display, Linux's own libraries print their troubles, which the game tells in its own words.</summary>
static unsafe class NativeLog
{
    /// <param name="setter">The library's function that takes a handler for its messages.</param>
    public static void Hush(string library, string setter)
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad(library, out var handle)
            && NativeLibrary.TryGetExport(handle, setter, out var setHandler))
            ((delegate* unmanaged<delegate* unmanaged<void>, void>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly]
    static void Ignore()
    { }
}
