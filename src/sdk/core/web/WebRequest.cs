/*
 * Sends one HTTP request and turns every outcome into a WebResponse. Send starts Complete, which
 * awaits Exchange to resolve the address, send the request and read the answer. Complete stores
 * the response first, then raises Succeeded or Failed, then Executed, and runs the callback last.
 * The properties and headers must be set before Send, because Exchange reads them while it runs.
 */
using System.IO.Compression;

namespace Pelagon.Web;

public sealed class WebResponse
{
    /// <summary>The reason why the request failed.</summary>
    public string? message;
    /// <summary>
    /// Stays 0 when there was no HTTP answer, for example after an exception.
    /// </summary>
    public int code;
    public bool success;

    public string? Text { get; init; }
}

/// <summary>An HTTP request that can be sent once. It must be sent from the main thread, and raises its events there.</summary>
public sealed class WebRequest(string url, IWebRequestPayload payload)
{
    readonly Dictionary<string, string> _customHeaders = new(StringComparer.OrdinalIgnoreCase);
    readonly CancellationTokenSource _abort = new();
    /// <summary>
    /// Kept so that response headers can be read later. Until an answer arrives, GetResponseHeader
    /// returns null.
    /// </summary>
    HttpResponse? _answer;

    public WebRequest(string url) : this(url, new UrlEncodedPayload()) { }

    public event Action? Succeeded;
    public event Action? Failed;
    public event Action? Executed;

    public string Url => url;
    public IWebRequestPayload Payload => payload;
    public string FullUrl => payload.AttachToUri ? url + payload.Payload : url;
    public string Method { get; set; } = payload.DefaultMethod;
    public string ContentType { get; set; } = payload.ContentType;

    /// <summary>The time-out in milliseconds.</summary>
    public int Timeout { get; set; } = 10000;
    public string? Authorization { get; set; }
    public bool AutomaticDecompression { get; set; }
    public bool Sent { get; private set; }
    public WebResponse? Response { get; private set; }
    public bool HasResponse => Response != null;

    /// <summary>
    /// Names are compared without regard to case, so setting "content-type" here also keeps
    /// Exchange from adding its own Content-Type.
    /// </summary>
    public void SetRequestHeader(string name, string value) => _customHeaders[name] = value;

    public string? GetResponseHeader(string name) => _answer?.Header(name);

    public void Send(Action? callback = null)
    {
        Sent = true;
        Complete(callback).Forget();
    }

    public void Abort() => _abort.Cancel();

    async Task Complete(Action? callback)
    {
        try
        {
            Response = await Exchange();
        }
        catch (Exception failure)
        {
            // A cancelled request is an expected end, so it isn't logged as an error, but it still
            // gives a failed response.
            if (failure is not OperationCanceledException)
                Log.Error($"Unhandled exception with request ({failure.GetType()})\n{failure.Message}");
            Response = new WebResponse { message = failure.Message };
        }
        Guarded.Each(Response.success ? Succeeded : Failed);
        Guarded.Each(Executed);
        callback?.Invoke();
    }

    async Task<WebResponse> Exchange()
    {
        // Timeout is converted from milliseconds to seconds, so 2500 becomes 2.5.
        var request = new HttpRequest(await ContentHost.Resolve(FullUrl, _abort.Token))
        {
            Method = new HttpMethod(Method),
            Body = payload.BinaryData,
            TimeOut = Timeout / 1000f,
        };
        // TryAdd keeps a value that the caller has set with SetRequestHeader. The Authorization
        // property below does the opposite and replaces such a value.
        _customHeaders.TryAdd("Content-Type", ContentType);
        if (AutomaticDecompression)
            _customHeaders.TryAdd("Accept-Encoding", "gzip, deflate");
        if (Authorization != null)
            _customHeaders["Authorization"] = Authorization;
        foreach (var (name, value) in _customHeaders)
            request.Headers[name] = value;

        string? reason = null;
        // A null answer means that no status was received, so the message comes from the failure
        // callback.
        if ((_answer = await Http.Send(request, _abort.Token, failure => reason = failure.Message)) is not { } answer)
            return new WebResponse { message = reason };
        var success = answer.Status is >= 200 and < 300;
        return new WebResponse { success = success, code = answer.Status, message = success ? null : answer.Reason, Text = TextOf(answer) };
    }

    string TextOf(HttpResponse answer)
    {
        // The body is unpacked only if decompression was requested and the server names exactly
        // one of these two encodings. Otherwise the text is used as it came.
        if (!AutomaticDecompression || answer.Header("Content-Encoding") is not (("gzip" or "deflate") and var encoding))
            return answer.Text;
        var packed = new MemoryStream(answer.Body);
        // In HTTP, "deflate" means data in a zlib wrapper, so it needs ZLibStream and not
        // DeflateStream.
        using var reader = new StreamReader(
            encoding == "gzip" ? new GZipStream(packed, CompressionMode.Decompress) : new ZLibStream(packed, CompressionMode.Decompress));
        return reader.ReadToEnd();
    }
}
