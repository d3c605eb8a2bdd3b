using System.Runtime.InteropServices;

namespace Gemtide.Engine;

/// <summary>Silences Linux libraries that complain about a missing sound card or display. The game reports that itself.</summary>
static unsafe class NativeLog
{
    /// <param name="setter">The name of the library's function that sets a handler for its messages.</param>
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
