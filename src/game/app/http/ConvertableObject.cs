using Newtonsoft.Json;

namespace Vexo.App;

/// <summary>The envelope of every record that travels to or from the game server. Member names are the JSON keys.</summary>
public class ConvertableObject
{
    static long _lastTse;

    // No setter: an answer must never overwrite the player's ids.
    [JsonProperty(Order = -4)]
    public ApplicationInfo applicationInfo => ApplicationInfo.GetApplicationInfo();

    /// <summary>When a cached request was made, in Unix milliseconds; by it the server knows the copies of one request.</summary>
    [JsonProperty(Order = -3)]
    public long tse { get; set; }

    /// <summary>Filled where the server refused.</summary>
    [JsonProperty(Order = -2, NullValueHandling = NullValueHandling.Ignore)]
    public string? error { get; set; }

    /// <summary>Null unless the server refused.</summary>
    [JsonIgnore]
    public RefusalCode? Refusal { get; set; }

    [JsonIgnore]
    public DateTime? ServerResponseDate { get; set; }

    public virtual T ConvertFromJSON<T>(string json) where T : class => Json.Read<T>(json);

    public virtual string ConvertToJSON<T>(T obj) => Json.Write(obj);

    public ConvertableObject SetTSE(HttpRequestType requestType)
    {
        // Never the same twice, or the server would take a new request for a copy of the last.
        var now = new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();
        tse = requestType == HttpRequestType.Cached ? _lastTse = Math.Max(now, _lastTse + 1) : 0;
        return this;
    }
}

public sealed class EmptyRequest : ConvertableObject;

/// <summary>Who is speaking: one instance that every record carries.</summary>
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
    /// <summary>One try at a time, repeated after an error status.</summary>
    Regular,

    /// <summary>Overlapping tries, which the server runs only once.</summary>
    Cached,
}
