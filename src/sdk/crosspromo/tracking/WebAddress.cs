using System.Diagnostics.CodeAnalysis;

namespace Pelagon.CrossPromo;

/// <summary>An advert's addresses come from outside. Any other kind than these could start a program.</summary>
static class WebAddress
{
    public static bool IsValid([NotNullWhen(true)] string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";

    public static bool TryOpen(string? address)
    {
        if (IsValid(address))
            Device.OpenAddress(address);
        return IsValid(address);
    }
}
