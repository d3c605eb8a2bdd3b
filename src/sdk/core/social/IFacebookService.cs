using Parameters = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Pelagon.Facebook;

public enum HttpMethod { Get, Post, Delete }

/// <summary>
/// Until <see cref="IsSdkInitialized"/> is true, LogPurchase, FacebookLogout and the methods with a callback do nothing, and the callback
/// isn't called. The other Log methods queue their events.
/// </summary>
[ServiceIdentifyingType]
public interface IFacebookService : ICoreService
{
    event Action? SdkInitialized;

    /// <summary>Raised before a screen of the social network covers the game.</summary>
    event Action? ViewWillShow;
    event Action? ViewClosed;

    bool IsSdkInitialized { get; }
    bool IsLoggedIn { get; }

    void InitializeSdk();
    void FacebookLogin(IEnumerable<string> permissions, Action<LoginResult>? callback, bool readPermission = true);
    void FacebookLogout();
    void LogEvent(string logEventName, float? valueToSum = null, Parameters? parameters = null);
    void LogPurchase(float purchaseValue, string currency, Parameters? parameters = null);
    void LogLevelEvent(int level);
    void LogCompletedTutorial(string contentId, bool success);
    void LogSpentCreditsEvent(string contentId, string contentType, float totalValue);
    void GraphApiCall(
        string query, HttpMethod method, Action<GraphApiResult>? callback, IReadOnlyDictionary<string, string>? formData = null);
    void ShareLink(Uri link, Action<ShareResult>? callback);
    void Invite(string message, Action<InviteResult>? callback);
}

public sealed class FacebookConfigNode : ConfigNode
{
    public const string ConfigKey = "facebook";

    public string? appId;
    public string? displayName;
    public string? clientToken;
    public bool initializeAutomatically = true;
    public bool cookie = true;
    public bool status = true;
    public bool xfbml;
    public bool enableContentProvider = true;

    public override string Key => ConfigKey;
}

public static class FacebookLoginPermissions
{
    public const string Email = "email", GamingProfile = "gaming_profile", GamingUserPicture = "gaming_user_picture";
    public const string PublicProfile = "public_profile", UserAgeRange = "user_age_range", UserBirthday = "user_birthday";
    public const string UserFriends = "user_friends", UserGender = "user_gender", UserHometown = "user_hometown";
    public const string UserLink = "user_link", UserLocation = "user_location", UserMessengerContact = "user_messenger_contact";
}
