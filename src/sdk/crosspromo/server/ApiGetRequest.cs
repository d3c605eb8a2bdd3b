/*
 * Sends a GET request to a URL built from a base address and a route, and keeps its outcome. Send
 * starts SendAsync in the background and then calls back; SendAsync stores the response, marks the
 * request as done and lets RequestSucceeded judge and log it. JsonApiGetRequest adds the parsed
 * body on top. An instance holds the state of a single request, so each new request needs a new
 * instance.
 */
using System.Text.RegularExpressions;

namespace Pelagon.CrossPromo.WaterfallSource;

/// <param name="Parameters">The values of the placeholders in the pattern. The keys include the braces, as in "{productId}".</param>
public sealed partial record Route(string Pattern, Dictionary<string, string> Parameters)
{
    public Route(string pattern) : this(pattern, []) { }

    /// <summary>
    /// For example, "games/{productId}" with the parameter "{productId}" = "42" gives "games/42". A
    /// placeholder without a parameter throws a KeyNotFoundException.
    /// </summary>
    public string Build() => Placeholder().Replace(Pattern, match => Parameters[match.Value]);

    public override string ToString() => Build();

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Placeholder();
}

/// <summary>An HTTP GET request. It can be sent once, and isn't retried.</summary>
public class ApiGetRequest(string url, Route route)
{
    const string Prefix = "[ApiConnector]";

    protected HttpResponse? response;

    public Dictionary<string, string> RequestHeaders { get; } = [];
    public bool IsSent { get; private set; }
    public bool IsDone { get; private set; }
    public bool HasSucceeded { get; private set; }
    public long ResponseCode => response?.Status ?? 0;
    public string? Error { get; private set; }

    /// <summary>The time-out in seconds; 0 means the default.</summary>
    public int Timeout
    {
        get;
        set => field = value >= 0 ? value : throw new ArgumentOutOfRangeException(nameof(value));
    }

    public void Send(Action<ApiGetRequest> requestCallback)
    {
        ArgumentNullException.ThrowIfNull(requestCallback, "Cannot be null:requestCallback");
        // If an earlier call is still waiting for the server, SendAsync returns at once with
        // IsDone false, and this callback isn't called. If the request has already finished, the
        // callback gets the existing result.
        SendAndCall().Forget();

        async Task SendAndCall()
        {
            await SendAsync();
            if (IsDone)
                requestCallback(this);
        }
    }

    public async Task SendAsync()
    {
        if (IsSent)
        {
            Log.Warning($"{Prefix} Request has already been sent. To see if the request has been finished check IsDone property.");
            return;
        }
        // Set before the first await, so that a second call made during the download is turned
        // away.
        IsSent = true;
        // TimeOut is assigned only if it is positive, because 0 stands for the default of
        // HttpRequest.
        var request = Timeout > 0 ? new HttpRequest($"{url}/{route}") { TimeOut = Timeout } : new HttpRequest($"{url}/{route}");
        foreach (var (name, value) in RequestHeaders)
            request.Headers[name] = value;
        response = await Http.Send(request, failed: failure => Error = failure.Message);
        // Must come before RequestSucceeded, which would otherwise report that the request hasn't
        // finished.
        IsDone = true;
        if (response is { IsSuccess: false })
            Error = response.Reason;
        HasSucceeded = RequestSucceeded();
        if (HasSucceeded)
            Log.Info($"{Prefix} Api get request succeeded with code {ResponseCode}. Full Url: {url}/{route}.");
    }

    public bool RequestSucceeded()
    {
        if (response is { IsSuccess: true })
            return true;
        Log.Error((IsDone, response) switch
        {
            (false, _) => $"{Prefix} Request has not finished yet.",
            (_, null) => $"{Prefix} A connection error occured during a network call. Error: {Error}",
            _ => $"{Prefix} The request succeeded in communicating with the server, "
                + $"but received an error defined by connection protocol. Error: {Error}.",
        });
        return false;
    }
}

public sealed class JsonApiGetRequest<T> : ApiGetRequest
{
    public JsonApiGetRequest(string url, Route route, Dictionary<string, string>? additionalRequestHeaders = null) : base(url, route)
    {
        RequestHeaders["accept"] = "application/json";
        foreach (var (name, value) in additionalRequestHeaders ?? [])
            RequestHeaders[name] = value;
    }

    /// <summary>
    /// The body is parsed again on every read, so keep the result if it is needed more than once.
    /// HasSucceeded implies that there is a response.
    /// </summary>
    public T? Data => HasSucceeded ? Json.DeserializeFromString<T>(response!.Text) : default;

    public void Send(Action<T?> callback)
    {
        ArgumentNullException.ThrowIfNull(callback, "Cannot be null:callback");
        base.Send(_ => callback(Data));
    }

    /// <summary>
    /// Hides the base method instead of overriding it: a call through an ApiGetRequest variable
    /// sends the same request but returns no data.
    /// </summary>
    public new async Task<T?> SendAsync()
    {
        await base.SendAsync();
        return Data;
    }
}
