/*
 * Runs web requests and reports failures as values instead of exceptions. Send and Download both
 * go through Exchange, which owns the time-out, calls Handler and passes the response to their
 * reading callback. The default Handler, Network, does the transfer in the background and learns
 * from two request options whether to leave the body unread and whether to follow redirects.
 * Download then copies the body to a file in the background and posts its progress to the main
 * thread, where the time-out is restarted.
 */
using System.Net;

namespace Gemtide.Engine;

/// <summary>
/// Sends requests that the main thread can await. If no complete answer came, for example because of a time-out, the result is null and the
/// callback <c>failed</c> gets the reason. A cancelled request ends as a cancelled task.
/// </summary>
public static class Http
{
    static readonly HttpRequestOptionsKey<bool> Streamed = new(nameof(Streamed));
    static readonly HttpRequestOptionsKey<bool> Unfollowed = new(nameof(Unfollowed));

    /// <summary>Called on the main thread for every request. Tests replace it, for example to make requests fail.</summary>
    public static HttpMessageHandler Handler { get; set; } = new Network();

    /// <summary>
    /// The time-out isn't restarted here, so it covers the whole exchange, including the body.
    /// </summary>
    public static Task<HttpResponse?> Send(
        HttpRequest request, CancellationToken cancellation = default, Action<Exception>? failed = null) =>
        Exchange(request, streamed: false, cancellation, failed, async (response, _, token) =>
            new HttpResponse(response, await response.Content.ReadAsByteArrayAsync(token)));

    /// <summary>
    /// Writes the body of a successful answer to a file, which appears only when it is complete. The callback <c>progress</c> gets the
    /// number of bytes so far and, if known, the total. The time-out starts again whenever bytes arrive.
    /// </summary>
    public static Task<HttpResponse?> Download(
        string url, string path, Action<long, long?>? progress = null, CancellationToken cancellation = default, float timeOut = 30,
        Action<Exception>? failed = null) =>
        Exchange(new HttpRequest(url) { TimeOut = timeOut }, streamed: true, cancellation, failed, async (response, stillAlive, token) =>
        {
            var answer = new HttpResponse(response, []);
            // An answer such as 404 still counts as an answer: the caller gets it with an empty
            // body, no file is written and failed isn't called.
            if (!response.IsSuccessStatusCode)
                return answer;

            return await Background.RunAsync(async () =>
            {
                // The copy runs in the background, so the timer and the caller's callback are
                // reached through a post to the main thread.
                await CopyToFile(response.Content, path, token, done => MainThread.Post(() =>
                {
                    stillAlive();
                    progress?.Invoke(done, answer.ContentLength);
                }));
                return answer;
            });
        });

    static async Task<HttpResponse?> Exchange(
        HttpRequest request, bool streamed, CancellationToken cancellation, Action<Exception>? failed,
        Func<HttpResponseMessage, Action, CancellationToken, Task<HttpResponse>> read)
    {
        var askedIn = Time.Frame;
        // Cancelled by the caller or by the timer, so one token stops the request for either
        // reason.
        using var ended = CancellationTokenSource.CreateLinkedTokenSource(cancellation);
        var timeOut = Jobs.After(request.TimeOut, ended.Cancel);
        try
        {
            using var message = request.ToMessage();
            message.Options.Set(Streamed, streamed);
            message.Options.Set(Unfollowed, !request.FollowsRedirects);
            // The handler is shared between requests and must outlive this invoker. The response
            // is disposed when this block ends, so the callback has to finish reading before it
            // returns.
            using var response = await new HttpMessageInvoker(Handler, disposeHandler: false).SendAsync(message, ended.Token);
            return await read(response, StillAlive, ended.Token);
        }
        catch (Exception failure) when (failure is HttpRequestException or IOException or UnauthorizedAccessException
            or OperationCanceledException)
        {
            // The caller's cancellation is checked first and leaves as an exception. After that, a
            // cancelled source can only mean that the time ran out.
            cancellation.ThrowIfCancellationRequested();
            failed?.Invoke(ended.IsCancellationRequested ? new TimeoutException("The time ran out.", failure) : failure);
            return null;
        }
        catch (Exception failure) when (failure is UriFormatException or NotSupportedException)
        {
            Log.Error($"No request can go to that address: {failure.Message}");
            failed?.Invoke(failure);
            return null;
        }
        finally
        {
            // The timer must stop before the source is disposed, or it would later cancel a
            // disposed object.
            timeOut.Kill();
            // A request that ends in the frame it began waits for the next one, so callers never
            // get a result in the same frame, even from a handler that answers at once. The wait
            // ignores cancellation so that it holds then too.
            if (Time.Frame == askedIn)
                await Until.NextFrame(CancellationToken.None);
        }

        void StillAlive()
        {
            // A progress report can arrive after the timer has fired or the exchange has ended.
            // Starting a new timer then would touch a finished request.
            if (!timeOut.IsScheduled)
                return;
            timeOut.Kill();
            timeOut = Jobs.After(request.TimeOut, ended.Cancel);
        }
    }

    static async Task CopyToFile(HttpContent content, string path, CancellationToken token, Action<long> progress)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        // The unique name keeps two downloads to the same path from writing into one file. It lies
        // beside the target, so the final move stays within the folder.
        var part = $"{path}.{Guid.NewGuid():N}.part";
        try
        {
            await using (var file = File.Create(part))
            {
                var body = await content.ReadAsStreamAsync(token);
                var buffer = new byte[64 * 1024];
                for (int count; (count = await body.ReadAsync(buffer, token)) > 0; progress(file.Position))
                    file.Write(buffer, 0, count);
                // If the server announced no length, the comparison with null is false and the
                // check is skipped. The exception is an IOException, so Exchange turns it into
                // null.
                if (file.Length < content.Headers.ContentLength)
                    throw new HttpIOException(HttpRequestError.ResponseEnded, "The body is shorter than announced.");
                file.Flush(flushToDisk: true);
            }
            // The file has to be closed before it is moved, hence the inner block.
            File.Move(part, path, overwrite: true);
        }
        finally
        {
            // After a successful move nothing is left under this name, and deleting a missing file
            // does nothing. After a failure this removes the partial file.
            File.Delete(part);
        }
    }

    sealed class Network : HttpMessageHandler
    {
        /// <summary>
        /// A handler's redirect setting can't change once it has sent a request, so there is one
        /// for each case. Both are kept, so that connections can be reused.
        /// </summary>
        static readonly Lazy<HttpMessageInvoker> Following = new(() => Connect(followsRedirects: true));
        static readonly Lazy<HttpMessageInvoker> NotFollowing = new(() => Connect(followsRedirects: false));

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token) =>
            Background.RunAsync(async () =>
            {
                var sockets = request.Options.TryGetValue(Unfollowed, out var unfollowed) && unfollowed ? NotFollowing : Following;
                var response = await sockets.Value.SendAsync(request, token);
                // An invoker, unlike HttpClient, doesn't buffer the body itself. Loading it here
                // keeps that work off the main thread; a streamed body is left for CopyToFile.
                if (!request.Options.TryGetValue(Streamed, out var streamed) || !streamed)
                    await response.Content.LoadIntoBufferAsync(token);
                return response;
            });

        static HttpMessageInvoker Connect(bool followsRedirects)
        {
            // The default proxy applies to the whole process. Connect can run for each of the two
            // handlers, and the check stops the second run from wrapping the wrapper.
            if (HttpClient.DefaultProxy is not DirectToThisMachine)
                HttpClient.DefaultProxy = new DirectToThisMachine(HttpClient.DefaultProxy);
            return new HttpMessageInvoker(new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = followsRedirects });
        }
    }

    /// <summary>Uses no proxy for requests to this machine, because a proxy couldn't reach the built-in server.</summary>
    sealed class DirectToThisMachine(IWebProxy system) : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => system.Credentials;
            set => system.Credentials = value;
        }

        /// <summary>
        /// Null means a direct connection.
        /// </summary>
        public Uri? GetProxy(Uri destination) => destination.IsLoopback ? null : system.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || system.IsBypassed(host);
    }
}
