/*
 * Supplies the path, the failure code and the request body of a Facebook login, and the friends
 * and picture of its account. SocialLogin runs the sign-in, then calls RequestFor with the account
 * and posts what it returns.
 */
using Vexo.App;
using Vexo.Assets;

namespace VexoCore.Providers.Login;

public sealed class FacebookLogin()
    : SocialLogin(HttpAPICommands.LOGIN_BY_FACEBOOK, NetworkErrorType.FacebookLoginFailed, "FacebookLogin: Facebook login cancelled")
{
    public override LoginType Kind => LoginType.Facebook;

    /// <summary>Always empty, because a test account has no friends.</summary>
    public static List<string> GetFacebookFriendsIds() => [];

    /// <summary>Every test account has the default picture.</summary>
    public static AvatarData GetAvatarData() => new() { sprite = IconsManager.GetDefaultAvatar() };

    protected override LoginRequestData RequestFor(TestAccount account, bool isNew) => new FacebookLoginRequestData
    {
        facebookProfile = new(account.Id, account.Token, account.Name, email: $"{account.Id}@gemtide.example"),
    };
}

/// <summary>
/// Derives from the guest's data, so the device's uid and time zone go along with the profile.
/// </summary>
public sealed class FacebookLoginRequestData : GuestLoginData
{
    public required FacebookProfileData facebookProfile { get; init; }
}

public sealed record FacebookProfileData(string id, string id_token, string first_name, string email, string last_name = "");
