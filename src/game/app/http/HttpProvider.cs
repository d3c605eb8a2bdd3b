namespace Vexo.App;

public enum ConnectionNotice { SlowConnection, ConnectionLost }

/// <summary>All requests to the game server's HTTP API are made here.</summary>
public static class HttpProvider
{
    internal const string _className = "<color=#f8b238><b>HttpProvider</b></color>";

    internal const float SlowConnectionDelay = 2;
    const float ConnectionLostDelay = 5;

    static Dictionary<string, object>? requests;
    static JobHandle? _slowConnectionPopupJob;
    static JobHandle? _connectionLostPopupJob;
    static float _toldAt = float.NegativeInfinity;

    /// <summary>
    /// Raised when the player should be told about a connection problem. The text is the server's reason, or null if it gave none.
    /// </summary>
    public static event Action<ConnectionNotice, string?>? NoticeDue;

    /// <summary>Forgets the unanswered requests of the last login, so that the new login can send requests to the same paths.</summary>
    public static void Setup() => requests = [];

    /// <summary>Whether a request of type <see cref="HttpRequestType.Cached"/> is still unanswered.</summary>
    public static bool IsAnyCommandUnderWay => HttpExchange.CommandsUnderWay.Count > 0;

    public static bool IsInitialized() => requests != null;

    public static bool IsRequestInQueue(string path) => requests?.ContainsKey(path) == true;

    /// <summary>
    /// Prepares a request. If one to the same path is still unanswered, that one is returned instead, unless
    /// <paramref name="canBeSendTwice"/> was true for either of them.
    /// </summary>
    public static HttpRequestWrapper<T> PostData<T>(
        string apiCommand, ConvertableObject? data, HttpRequestType requestType = HttpRequestType.Regular, bool canBeSendTwice = false)
        where T : ConvertableObject => Prepare<T>(null, apiCommand, data, requestType, canBeSendTwice);

    public static HttpRequestWrapper<T> PostDataOffline<T>(string apiCommand, ConvertableObject? data, string host)
        where T : ConvertableObject => Prepare<T>(host, apiCommand, data, HttpRequestType.Regular, canBeSendTwice: false);

    public static void KillPopups()
    {
        KillSlowConnectionPopup();
        KillConnectionLostPopup();
    }

    public static void KillSlowConnectionPopup()
    {
        _slowConnectionPopupJob?.Kill();
        _slowConnectionPopupJob = null;
    }

    public static void KillConnectionLostPopup()
    {
        _connectionLostPopupJob?.Kill();
        _connectionLostPopupJob = null;
    }

    internal static void BlockRepeatedRequest(string path, object wrapper, bool canBeSendTwice)
    {
        if (!canBeSendTwice)
            requests?.TryAdd(path, wrapper);
        else if (requests?.GetValueOrDefault(path) == wrapper)
            requests.Remove(path);
    }

    // Requests that are unanswered at the same time share one notice of each kind.
    internal static void ScheduleNotices(HttpExchange exchange)
    {
        _slowConnectionPopupJob ??= Jobs.After(SlowConnectionDelay, () => Show(ConnectionNotice.SlowConnection, exchange));
        _connectionLostPopupJob ??= Jobs.After(ConnectionLostDelay, () => Show(ConnectionNotice.ConnectionLost, exchange));
    }

    /// <summary>Whether the player has been told about a lost connection since the given moment.</summary>
    internal static bool HasToldSince(float moment) => _toldAt >= moment;

    internal static void Show(ConnectionNotice notice, HttpExchange exchange)
    {
        if (!exchange.HasEnded)
            Show(notice);
    }

    internal static void Show(ConnectionNotice notice, string? reason = null)
    {
        if (notice == ConnectionNotice.ConnectionLost)
        {
            KillSlowConnectionPopup();
            _toldAt = Time.UnscaledNow;
        }
        Guarded.Run((notice, reason), static due => NoticeDue?.Invoke(due.notice, due.reason));
    }

    internal static void LogResponse(string tag, string uri, HttpResponse response)
    {
        var isText = response.Header("Content-Type")?.StartsWith("image/") != true;
        Log.Info($"{tag}: {"<<< HTTP RESPONSE <<<".ColorHex("00ffff")} URI - {uri}\n"
            + $"Code - {response.Status}, Success - {"True".ColorHex("00ff00")}, Message - {response.Reason}\n"
            + $"Data - {(isText ? VexoLog.Mask(response.Text) : $"{response.Body.Length} bytes")}");
    }

    static HttpRequestWrapper<T> Prepare<T>(string? host, string path, ConvertableObject? data, HttpRequestType type, bool canBeSendTwice)
        where T : ConvertableObject
    {
        if (!canBeSendTwice && requests?.GetValueOrDefault(path) is HttpRequestWrapper<T> inFlight)
        {
            Log.Info($"{_className}: Preventing Request {path} for being sent twice, please locate and fix the source");
            return inFlight;
        }

        var uri = Utils.CombineUrl(string.IsNullOrEmpty(host) ? GameManager.GetServerHostURL() : host, path);
        return new HttpRequestWrapper<T>(uri, path, data, type).CanBeSendTwice(canBeSendTwice);
    }
}
