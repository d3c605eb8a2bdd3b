namespace Pelagon.Web;

/// <summary>
/// The address of the app's own server. The port is different in each run, so the configuration contains only paths on this server.
/// </summary>
public static class ContentHost
{
    /// <summary>Set by the app. The task ends when the server is running, with the server's address as its result.</summary>
    public static Task<Uri> Address { get; set; } = new TaskCompletionSource<Uri>().Task;

    /// <summary>
    /// Returns an absolute URL unchanged. A relative or empty URL is appended to the server's address, once the server is running.
    /// </summary>
    public static async Task<string> Resolve(string? url, CancellationToken cancellation = default) =>
        Uri.TryCreate(url, UriKind.Absolute, out var whole) && url!.StartsWith(whole.Scheme, StringComparison.OrdinalIgnoreCase)
            ? url
            : $"{(await Address.WaitAsync(cancellation)).AbsoluteUri.TrimEnd('/')}/{url?.TrimStart('/')}";
}
