namespace Pelagon.Web;

/// <summary>The app's own server. Its port changes from start to start, so the configuration names only paths on it.</summary>
public static class ContentHost
{
    /// <summary>The app hands it over; it ends once the server listens.</summary>
    public static Task<Uri> Address { get; set; } = new TaskCompletionSource<Uri>().Task;

    /// <summary>A whole address stays as it is. An empty or relative one waits for the server.</summary>
    public static async Task<string> Resolve(string? url, CancellationToken cancellation = default) =>
        Uri.TryCreate(url, UriKind.Absolute, out var whole) && url!.StartsWith(whole.Scheme, StringComparison.OrdinalIgnoreCase)
            ? url
            : $"{(await Address.WaitAsync(cancellation)).AbsoluteUri.TrimEnd('/')}/{url?.TrimStart('/')}";
}
