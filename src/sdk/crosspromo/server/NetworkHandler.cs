/*
 * Sends JSON by POST and tracking links by GET, and decides from the status code whether another
 * attempt makes sense. SendWithRetries does the repeating: it works in rounds of attempts with
 * doubling pauses and rests between rounds, while its callers supply the total time and the test
 * for a final answer. CancelRequests ends this loop through a shared flag, but has no influence on
 * SendJsonPostAsyncNoRetries. Use a separate instance for requests that must be cancelled
 * separately.
 */
using System.Text;

namespace Pelagon.CrossPromo.WaterfallSource;

/// <summary>Sends HTTP requests, with or without retries.</summary>
public sealed class NetworkHandler
{
    // All times are in seconds.
    const float FirstRetryDelay = 0.5f;
    const float RetryWindow = 30;
    /// <summary>
    /// The pause between two rounds, not between two attempts.
    /// </summary>
    const float CoolOff = 30;
    /// <summary>
    /// Serves both as the length of a round after a server error and as the total patience of
    /// SendGetAsync.
    /// </summary>
    const float LongRetryWindow = 1800;

    /// <summary>
    /// Stays true once set, so a cancelled instance sends nothing more through SendWithRetries.
    /// </summary>
    bool _stopDownload;

    /// <summary>Prevents further attempts. A request that has already been sent is not interrupted.</summary>
    public void CancelRequests() => _stopDownload = true;

    /// <summary>Returns the answer's text, or null if the request failed or the answer has no content.</summary>
    public async Task<string?> SendJsonPostAsync(string serverUrl, string apiRoute, object payload, string logPrefix)
    {
        // The route replaces any path in serverUrl, and it may be written with or without a
        // leading slash.
        var (url, json) = (new UriBuilder(serverUrl) { Path = apiRoute }.Uri.AbsoluteUri, Json.SerializeToString(payload));
        Log.Info($"{logPrefix} Sent at {serverUrl}, payload -> {json}.");
        // With infinite patience, a missing connection is retried until the server answers or the
        // request is cancelled.
        var answer = await SendWithRetries(Post(url, json), logPrefix, float.PositiveInfinity, IsFinal);
        if (answer is { Status: 204 })
            Log.Info($"{logPrefix} Queue request was successful, but no content has been received.");
        // Also covers the null answer of a cancelled or abandoned request, and the 4xx answers
        // that IsFinal accepts as final.
        if (answer is not { Status: < 300 and not 204 })
            return null;
        Log.Info($"{logPrefix} JSON RESPONSE {answer.Text}");
        return answer.Text;

        bool IsFinal(HttpResponse response, int attempt, float delay)
        {
            var failed = $"{logPrefix} Request failed with status code {response.Status}.";
            var exchange = $"Request sent:{json}. Response received:{response.Text}";
            var code = $"Http return code: {response.Status}.";
            var waiting = $"Waiting {delay} seconds to retry.";
            if (response.Status >= 500)
                Log.Error($"{failed} This failure is eligible for retry attempts. {exchange}. {waiting}");
            else if (response.Status >= 400)
                Log.Error($"{failed} No retry attempts will be made. {exchange}");
            else if (response.Status >= 300)
                Log.Warning($"{logPrefix} Could not fetch data from server on attempt {attempt}. {code} {waiting}");
            // The division drops the last two digits: 204 gives 2 and 404 gives 4, which are
            // final, while 302 gives 3 and 503 gives 5, which are sent again.
            return response.Status / 100 is 2 or 4;
        }
    }

    /// <summary>
    /// Makes a single attempt. An answer below 300 is returned as it is, including the text of a
    /// 204, which SendJsonPostAsync turns into null.
    /// </summary>
    public async Task<string?> SendJsonPostAsyncNoRetries(string serverUrl, string apiRoute, object payload, string logPrefix)
    {
        var url = new UriBuilder(serverUrl) { Path = apiRoute }.Uri.AbsoluteUri;
        if (await Send(Post(url, Json.SerializeToString(payload)), logPrefix) is not { } answer)
            return null;
        var details = $"error {answer.Text} Status code {answer.Status}";
        if (answer.Status >= 500)
            Log.Warning($"{logPrefix} Request failed due to server {details}");
        else if (answer.Status >= 300)
            Log.Error($"{logPrefix} Request failed due to {(answer.Status >= 400 ? "request" : "unknown")} {details}");
        return answer.Status < 300 ? answer.Text : null;
    }

    /// <summary>
    /// Returns whether the request succeeded. Status 500 counts as success: the server may already have recorded the request, and a retry
    /// could record it twice.
    /// </summary>
    public async Task<bool> SendGetAsync(string? url, string logPrefix) => WebAddress.IsValid(url)
        && await SendWithRetries(new HttpRequest(url), logPrefix, LongRetryWindow, (answer, _, _) => answer.Status <= 500)
            is { Status: < 400 or 500 };

    static HttpRequest Post(string url, string json) =>
        new(url) { Method = HttpMethod.Post, Body = Encoding.UTF8.GetBytes(json), Headers = { ["Content-Type"] = "application/json" } };

    static Task<HttpResponse?> Send(HttpRequest request, string logPrefix) => Http.Send(request, failed: failure => Log.Warning(
        failure is TimeoutException
            ? $"{logPrefix} The request has timed out."
            : $"{logPrefix} Http request error {failure.Message}. This usually means that there is no connection to the server."));

    /// <param name="isFinal">
    /// Returns true if the request needn't be sent again. The arguments are the answer, the number of the attempt, and the seconds until
    /// the next attempt.
    /// </param>
    async Task<HttpResponse?> SendWithRetries(
        HttpRequest request, string logPrefix, float patience, Func<HttpResponse, int, float, bool> isFinal)
    {
        var giveUpAt = Time.UnscaledNow + patience;
        while (!_stopDownload)
        {
            // Each round starts afresh, with a short window and the shortest pause.
            var (began, window, attempts, hasServerFailed) = (Time.UnscaledNow, RetryWindow, 0, false);
            // If requests take no time, attempts start after 0, 0.5, 1.5, 3.5, 7.5 and 15.5
            // seconds. The next would start at 31.5, outside the 30-second window, so the round
            // ends after six.
            for (var delay = FirstRetryDelay;
                !_stopDownload && Time.UnscaledNow < Math.Min(began + window, giveUpAt);
                delay *= 2, attempts++)
            {
                // A server error lengthens the round from the following attempt on, provided that
                // attempt still starts within the short window.
                window = hasServerFailed ? LongRetryWindow : RetryWindow;
                if (attempts > 0 && request.Method == HttpMethod.Post)
                    Log.Info($"{logPrefix} Querying {request.Url} on retry attempt {attempts + 1}.");
                var answer = await Send(request, logPrefix);
                // No answer at all, such as after a timeout, leads to another attempt without
                // asking isFinal.
                if (answer != null && isFinal(answer, attempts + 1, delay))
                    return answer;
                // Remains true for the rest of the round, even if later attempts fail for other
                // reasons.
                hasServerFailed |= answer is { Status: >= 500 };
                // The pause is cut short at the deadline. Seconds are converted to milliseconds
                // here.
                await Until.Passed(1000 * Math.Min(delay, giveUpAt - Time.UnscaledNow));
            }
            // Skips the failure message below, since the round ended by cancellation and not by
            // running out of time.
            if (_stopDownload)
                break;
            var failed = $"{logPrefix} Could not retrieve data from the server after {attempts} attempts.";
            // After a server error there is no new round, as this one could already use the long
            // window. Otherwise a new round needs time left after the rest; with infinite patience
            // that is the case each time.
            if (hasServerFailed || Time.UnscaledNow + CoolOff >= giveUpAt)
            {
                Log.Error($"{failed} No further attempts will be made.");
                return null;
            }
            Log.Info($"{failed} Waiting {CoolOff} seconds to try again.");
            await Until.Passed(1000 * CoolOff);
        }
        Log.Info($"{logPrefix} The request has been cancelled.");
        return null;
    }
}
