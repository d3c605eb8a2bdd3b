/*
 * Declares what a host for native plug-ins offers, such as parameters, touch events, tracking and
 * push notifications, together with small data classes for Facebook log-in. These are contracts
 * and plain data, and the one step of logic is the copy of the permissions in FacebookAccessToken.
 */
namespace Pelagon.Plugins;

/// <summary>The service for native plug-ins. This app has none, so Core.Plugins stays null.</summary>
[ServiceTypeKey(ServicesFacadeConfigNode.ServicesPath + "pluginsServiceType", "Pelagon.TestPlugins.TestPluginsService")]
public interface IPluginsService : ICoreService
{
    event Action? Initialized;

    IPluginsConfig Config { get; }
    IPluginsSystem System { get; }
    IPluginsTracking Tracking { get; }
}

public interface IPluginsConfig
{
    event Action? NewConfigDownloaded;

    string GetParameter(string name, string defaultValue);
}

public interface IPluginsSystem
{
    event Action? DisableAllTouches;
    event Action? EnableAllTouches;
}

public interface IPluginsTracking
{
    void SendEvent(string name);
}

public interface IPushNotification
{
    event Action<string, string, string>? NotificationReceived;
    event Action<string>? RegisterForPushNotifications;
    event Action<Dictionary<string, object>>? LaunchAfterNotificationWithParams;

    List<Push> Notifications { get; }

    void Initialize();
    void Deinitialize();
    void SetNotificationAlert(bool enable);
}

public sealed class Push
{
    /// <summary>
    /// These fields are text and can be null, so readers must check and parse them.
    /// </summary>
    public string? text;
    public string? additionalData;
    public string? when;
    public string? type;
}

public sealed class FacebookAccessToken(string? tokenString, string? userId, DateTime expirationTime, IEnumerable<string> permissions)
{
    /// <summary>
    /// Makes an empty token: no texts, no permissions and the earliest possible date, so a
    /// comparison with the current time finds it expired.
    /// </summary>
    public FacebookAccessToken() : this(null, null, default, []) { }

    public string? TokenString => tokenString;
    public string? UserId => userId;
    public DateTime ExpirationTime => expirationTime;
    /// <summary>
    /// Copied once, so later changes to the caller's collection don't show here.
    /// </summary>
    public IReadOnlyList<string> Permissions { get; } = [.. permissions];
}

public sealed class FacebookLoginResult
{
    /// <summary>
    /// Null until it is set, so check it before reading the token.
    /// </summary>
    public FacebookAccessToken? accessToken;
}

public delegate void GameCenterVerificationCallback(
    string publicKeyUrl, string signature, string salt, string timestamp, string errorDescription);
