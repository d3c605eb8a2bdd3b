using System.Diagnostics.CodeAnalysis;

namespace Pelagon.CrossPromo;

/// <summary>
/// Opens the addresses in adverts, but only web pages. Adverts come from outside, and other kinds of address could start a program.
/// </summary>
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
