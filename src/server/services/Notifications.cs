/*
 * Keeps each player's reminder settings and push token. Two commands change them, and each login
 * copies the two switches, but not the token, into the user record for the client.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

sealed class NotificationState
{
    public bool IsSubscribed { get; set; }
    public bool IsDisabled { get; set; }
    public string PushToken { get; set; } = "";
}

/// <summary>Stores whether the player wants reminders. This server doesn't send any.</summary>
sealed class Notifications : IFeature
{
    const int LongestToken = 256;

    public void Map(FeatureMap map)
    {
        map.State<NotificationState>("notifications");
        map.Command("player/update_notification_setting", Subscribe);
        map.Command("player/toggle_notification_setting", Toggle);
        // Reads the state anew at each login, so the client sees the latest switches.
        map.Hear<LoggingIn>((call, login) => login.User["notificationSettings"] = new JsonObject
        {
            ["subscribed"] = call.State<NotificationState>().IsSubscribed,
            ["isDisabled"] = call.State<NotificationState>().IsDisabled,
            ["userId"] = call.Player.Id.ToString(),
        });
    }

    static JsonObject Subscribe(Call call)
    {
        // The token is checked before anything is assigned, so a refused request leaves the old
        // settings in place. A missing "subscribed" counts as false.
        var (settings, token) = (call.State<NotificationState>(), call.Request["pushToken"].Text);
        call.Require(token is { Length: > 0 and <= LongestToken }, $"A push token has 1 to {LongestToken} characters.");
        (settings.PushToken, settings.IsSubscribed) = (token, call.Request["subscribed"].Bool == true);
        return [];
    }

    /// <summary>
    /// Stores the value that the client sends rather than flipping the old one, so repeating a
    /// request does no harm. Unlike "subscribed", a missing value is refused.
    /// </summary>
    static JsonObject Toggle(Call call)
    {
        call.State<NotificationState>().IsDisabled = call.Request["isDisabled"].Bool ?? throw new Refusal("\"isDisabled\" is missing.");
        return Wire.Success();
    }
}
