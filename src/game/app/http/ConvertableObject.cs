using Newtonsoft.Json;

namespace Vexo.App;

/// <summary>The base of the requests to the game server and of its answers. The member names are the JSON keys.</summary>
public class ConvertableObject
{
    static long _lastTse;

    [JsonProperty(Order = -4)]
    public ApplicationInfo applicationInfo => ApplicationInfo.GetApplicationInfo();

    /// <summary>
    /// When the request was made, in Unix milliseconds, if its type is <see cref="HttpRequestType.Cached"/>; otherwise 0. The server
    /// recognises copies of a request by this number.
    /// </summary>
    [JsonProperty(Order = -3)]
    public long tse { get; set; }

    /// <summary>Why the server has refused the request. Null or empty if it was accepted.</summary>
    [JsonProperty(Order = -2, NullValueHandling = NullValueHandling.Ignore)]
    public string? error { get; set; }

    /// <summary>The code that comes with a refusal. Null if the request was accepted.</summary>
    [JsonIgnore]
    public RefusalCode? Refusal { get; set; }

    [JsonIgnore]
    public DateTime? ServerResponseDate { get; set; }

    public virtual T ConvertFromJSON<T>(string json) where T : class => Json.Read<T>(json);

    public virtual string ConvertToJSON<T>(T obj) => Json.Write(obj);

    public ConvertableObject SetTSE(HttpRequestType requestType)
    {
        // Two cached requests must not have the same tse, or the server could take the second one for a copy of the first.
        var now = new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();
        tse = requestType == HttpRequestType.Cached ? _lastTse = Math.Max(now, _lastTse + 1) : 0;
        return this;
    }
}

public sealed class EmptyRequest : ConvertableObject;

/// <summary>The player, the device and the build that a request comes from. Every request contains this data.</summary>
public sealed class ApplicationInfo
{
    static readonly Lazy<ApplicationInfo> info = new();

    public string build { get; } = GameManager.GetVersion();
    public long userGuid { get; private set; }
    public int deviceType { get; } = GameManager.IsAndroid() ? 1 : 0;
    public string? socket_guid { get; private set; }
    public string mobile_uuid { get; } = GameManager.GetDeviceUniqueIdentifier();

    public static ApplicationInfo GetApplicationInfo() => info.Value;

    public static void SetData(long userGuid, Guid socketGuid)
    {
        var shared = GetApplicationInfo();
        shared.userGuid = userGuid;
        shared.socket_guid = socketGuid.ToString();
    }
}

public enum HttpRequestType
{
    /// <summary>The request is sent again only if the server answers with an error status.</summary>
    Regular,

    /// <summary>
    /// If no answer comes within a few seconds, the request is sent again, several times if necessary. The server recognises the copies and
    /// carries out the request only once.
    /// </summary>
    Cached,
}
