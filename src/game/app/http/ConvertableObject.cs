using Newtonsoft.Json;

namespace Vexo.App;

/// <summary>The base of every record that is sent to the game server or comes from it. The member names are the JSON keys.</summary>
public class ConvertableObject
{
    static long _lastTse;

    // There is no setter, so that an answer can't overwrite the player's ids.
    [JsonProperty(Order = -4)]
    public ApplicationInfo applicationInfo => ApplicationInfo.GetApplicationInfo();

    /// <summary>
    /// When a cached request was made, in Unix milliseconds; 0 for a regular request. By this number the server recognises copies of a
    /// request.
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
        // Each request gets a different number. If two had the same one, the server would take the second request for a copy of the first.
        var now = new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();
        tse = requestType == HttpRequestType.Cached ? _lastTse = Math.Max(now, _lastTse + 1) : 0;
        return this;
    }
}

public sealed class EmptyRequest : ConvertableObject;

/// <summary>Tells the server which player, device and build a request comes from. Every record contains this one instance.</summary>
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
    /// <summary>A try starts only after the last one has ended, and only if the server answered that one with an error status.</summary>
    Regular,

    /// <summary>
    /// A new try starts every few seconds until one succeeds. The server recognises the copies and runs the command only once.
    /// </summary>
    Cached,
}
