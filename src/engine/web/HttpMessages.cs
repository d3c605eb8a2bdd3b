/*
 * Models one HTTP exchange as plain data. Callers fill in a request, ToMessage turns it into an
 * HttpRequestMessage, and the answer is wrapped together with a body that has already been read
 * into bytes. The response merges its headers into one case-insensitive table, and its typed
 * properties are worked out from that table and the body.
 */
using System.Globalization;
using System.Text;

namespace Gemtide.Engine;

public sealed class HttpRequest(string url)
{
    public string Url => url;
    public HttpMethod Method { get; init; } = HttpMethod.Get;
    public Dictionary<string, string> Headers { get; } = [];
    public byte[]? Body { get; init; }

    /// <summary>The fields of a form. If there are any, they are sent instead of <see cref="Body"/>.</summary>
    public List<KeyValuePair<string, string>> Form { get; } = [];
    public bool NoCache { get; init; }

    /// <summary>If false, a redirect is returned as the answer.</summary>
    public bool FollowsRedirects { get; init; } = true;

    /// <summary>The time-out in seconds.</summary>
    public float TimeOut { get; init; } = 20;

    /// <summary>
    /// Builds a new message on each call, because HttpClient refuses to send the same one twice.
    /// TimeOut and FollowsRedirects have no place in the message, so the sender must read them from
    /// this object.
    /// </summary>
    internal HttpRequestMessage ToMessage()
    {
        var message = new HttpRequestMessage(Method, new Uri(url));
        if (Form.Count > 0)
            message.Content = new FormUrlEncodedContent(Form);
        else if (Body is not null)
            message.Content = new ByteArrayContent(Body);

        if (NoCache)
            message.Headers.TryAddWithoutValidation("Cache-Control", "no-cache");
        // The message refuses content headers such as Content-Type, so these go to the content
        // instead. Without a form or body there is no content, and they are dropped.
        foreach (var (name, value) in Headers)
            if (!message.Headers.TryAddWithoutValidation(name, value))
                message.Content?.Headers.TryAddWithoutValidation(name, value);
        return message;
    }
}

public sealed class HttpResponse
{
    readonly Dictionary<string, string[]> _headers = new(StringComparer.OrdinalIgnoreCase);

    internal HttpResponse(HttpResponseMessage message, byte[] body)
    {
        (Status, Reason, Body) = ((int)message.StatusCode, message.ReasonPhrase ?? "", body);
        foreach (var (name, values) in message.Headers.NonValidated)
            _headers[name] = [.. values];
        // .NET keeps content headers such as Content-Length apart. If a name is in both
        // collections, these values win.
        foreach (var (name, values) in message.Content.Headers.NonValidated)
            _headers[name] = [.. values];
    }

    public int Status { get; }
    public string Reason { get; }
    public byte[] Body { get; }
    /// <summary>
    /// Decoded once, on first use. GetString keeps a byte order mark as a character, which would
    /// upset a parser.
    /// </summary>
    public string Text => field ??= Encoding.UTF8.GetString(Body).TrimStart('\uFEFF');
    public bool IsSuccess => Status is >= 200 and < 300 or 304;
    public long? ContentLength => long.TryParse(Header("Content-Length"), CultureInfo.InvariantCulture, out var length) ? length : null;

    /// <summary>The server's time in UTC; null if the answer doesn't have exactly one readable date.</summary>
    public DateTime? Date =>
        Headers("Date") is [var one] && DateTimeOffset.TryParse(one, CultureInfo.InvariantCulture, out var at) ? at.UtcDateTime : null;

    public string[] Headers(string name) => _headers.GetValueOrDefault(name, []);

    public string? Header(string name) => Headers(name).FirstOrDefault();
}
