using System.Text;

namespace Vexo.App;

/// <summary>Sends one request to the game server, several times if necessary, and decides which answer or failure ends it.</summary>
sealed class HttpExchange(string uri, string path, HttpRequestType type, Action<HttpResponse?> ended)
{
    public const int Unauthorized = 401;

    const int HTTP_TIME_OUT = 10;
    const float CachedTryInterval = 5;
    static readonly float[] HTTP_RETRIES = [4, 4];
    static readonly float[] HTTP_RETRIES_TRY_AGAIN = [0, 0.125f, 0.25f, 0.5f, 1, 2, 4];
    static readonly int[] TRY_AGAIN_ERRORS = [502, 503];
    static readonly int[] ACCEPTED_ERRORS = [500, Unauthorized, 555];
    static readonly int[] HTTP_TIME_OUT_CACHE = [20, 15, 10, 5];

    internal static readonly HashSet<HttpExchange> CommandsUnderWay = [];

    readonly LoginSession _session = LoginSession.Current;
    string? _body;
    JobHandle? _nextTry;
    bool _isSettled;

    public string Uri => uri;
    public string Path => path;
    public HttpRequestType Type => type;
    public ConvertableObject Data { get; set; } = null!;
    public bool Retry { get; set; } = true;
    public bool DisableCache { get; set; } = true;
    public bool DisablePopup { get; set; }
    public float AwaitedSince { get; set; } = Time.UnscaledNow;
    public bool HasEnded { get; private set; }

    /// <summary>Whether the player waits for the answer. After a relogin nobody waits for it.</summary>
    public bool IsAwaited => !DisablePopup && !_session.IsOver;

    bool IsTold => HttpProvider.HasToldSince(AwaitedSince);

    bool IsRemoteLog => path.Contains(HttpAPICommands.LOG_KIBANA);

    bool ShowHTTPLog => !IsRemoteLog && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_HTTP_LOGS_PREF, whenAbsent: true);

    public void Start()
    {
        if (_body != null)
            return;

        // Every try sends the same body, because the server recognises a repeated request only if it is identical to the first one.
        _body = Json.Write(Data);
        if (type == HttpRequestType.Cached && !DisablePopup)
            HttpProvider.ScheduleNotices(this);
        if (type == HttpRequestType.Cached)
            CommandsUnderWay.Add(this);
        (type == HttpRequestType.Cached && Retry ? SendCached(1) : SendRegular(1)).Forget();
    }

    public void Cancel()
    {
        _isSettled = true;
        End();
    }

    /// <summary>
    /// Tells the player that the request has failed, with the reason if the server gave one. Does nothing if the player isn't waiting for
    /// the answer, or has already been told about a lost connection while waiting.
    /// </summary>
    public void TellThatItFailed(HttpResponse? response = null)
    {
        if (IsAwaited && !IsTold)
            HttpProvider.Show(ConnectionNotice.ConnectionLost, ReasonIn(response));
    }

    public void LogFailure(string message, Exception? exception = null)
    {
        if (IsRemoteLog)
            VexoLog.LogLocally(message);
        else
            VexoLog.Log(exception == null ? VexoLog.LogLevel.Error : VexoLog.LogLevel.Exception, message, exception);
    }

    async Task SendRegular(int number)
    {
        var response = await Try(HTTP_TIME_OUT);
        if (_isSettled)
            return;

        if (response is { IsSuccess: true })
        {
            HandelHttpResponse(response);
            return;
        }

        var waits = response != null && TRY_AGAIN_ERRORS.Contains(response.Status) ? HTTP_RETRIES_TRY_AGAIN : HTTP_RETRIES;
        if (Retry && response != null && number <= waits.Length && !ACCEPTED_ERRORS.Contains(response.Status))
        {
            LogRetry(number);
            if (number == 1 && !DisablePopup && !IsTold)
                HttpProvider.Show(ConnectionNotice.SlowConnection, this);
            TryAgainAfter(waits[number - 1], () => SendRegular(number + 1));
            return;
        }

        Log.Info(VexoLog.Mask($"fail http request tried {number} times: uri - {uri}, Data - {response?.Text}"));
        HandelHttpResponse(response);
    }

    async Task SendCached(int number)
    {
        var isLast = number == HTTP_TIME_OUT_CACHE.Length;
        if (!isLast)
            TryAgainAfter(CachedTryInterval, () => SendCached(number + 1));

        var response = await Try(HTTP_TIME_OUT_CACHE[number - 1]);

        // If one try succeeds after another has ended the request as failed, the success still counts, because the server has run the
        // command.
        if (_isSettled || (HasEnded && response is not { IsSuccess: true }))
            return;

        if (response != null && (response.IsSuccess || ACCEPTED_ERRORS.Contains(response.Status)))
        {
            HandelHttpResponse(response);
        }
        else if (isLast)
        {
            Log.Info($"fail http request tried {number} times: uri - {uri}");
            HandelHttpResponse(response);
        }
        else
        {
            LogRetry(number);
        }
    }

    // After a relogin the request fails instead of being sent again. Otherwise it could change the player's data on the server after the
    // new login has loaded that data.
    void TryAgainAfter(float seconds, Func<Task> send) => _nextTry = Jobs.After(seconds, () =>
    {
        if (_session.IsOver)
            HandelHttpResponse(null);
        else
            send().Forget();
    });

    Task<HttpResponse?> Try(float timeOut)
    {
        if (ShowHTTPLog)
            Log.Info($"{HttpProvider._className}: {">>>> HTTP REQUEST >>>".ColorHex("00ffff")} URI - {uri}\nbody - {VexoLog.Mask(_body!)}");
        return Http.Send(new HttpRequest(uri)
        {
            Method = HttpMethod.Post,
            Headers = { ["Content-Type"] = "application/json; charset=UTF-8" },
            Body = Encoding.UTF8.GetBytes(_body!),
            NoCache = DisableCache,
            TimeOut = timeOut,
        });
    }

    void HandelHttpResponse(HttpResponse? response)
    {
        _isSettled = response is { IsSuccess: true };

        if (!_isSettled && !HasEnded && response?.Status != Unauthorized)
            TellThatItFailed(response);
        End();
        if (!IsRemoteLog)
            LogOutcome(response);

        // The connection notices belong to requests that the player waits for. The end of any other request, such as a log entry, must not
        // cancel them.
        if (!DisablePopup)
            HttpProvider.KillPopups();
        ended(response);
    }

    void End()
    {
        HasEnded = true;
        _nextTry?.Kill();
        CommandsUnderWay.Remove(this);
    }

    static string? ReasonIn(HttpResponse? response)
    {
        try
        {
            return response is null ? null : Json.Read<ConvertableObject>(response.Text)?.error;
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return null;
        }
    }

    void LogRetry(int number) => Log.Info($"retry fail http request: uri - {uri}, retry - {number}");

    void LogOutcome(HttpResponse? response)
    {
        if (response == null)
            Log.Info($"Http response error: could not reach host Uri - {uri}");
        else if (response.Status != 200)
            VexoLog.LogError($"{HttpProvider._className}: {"<<< HTTP ERROR <<<".ColorHex("ff0000")} URI - {uri}\n"
                + $"Response returned with status code {response.Status}");
        else if (ShowHTTPLog)
            HttpProvider.LogResponse(HttpProvider._className, uri, response);
    }
}
