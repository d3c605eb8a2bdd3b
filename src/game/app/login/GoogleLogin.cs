/*
 * Supplies what is special about a Google login, while SocialLogin runs the sign-in and posts the
 * body that RequestFor builds.
 */
using Vexo.App;

namespace VexoCore.Providers.Login;

public sealed class GoogleLogin() : SocialLogin(
    HttpAPICommands.LOGIN_BY_GOOGLE, NetworkErrorType.GoogleLoginFailed,
    "GoogleLogin: Sign In FAILED! Reason -> User canceled the sign-in process")
{
    public override LoginType Kind => LoginType.Google;

    protected override LoginRequestData RequestFor(TestAccount account, bool isNew) =>
        new GoogleLoginData { google_data = new(account.Name, account.Token, account.Id) };
}

public sealed class GoogleLoginData : LoginRequestData
{
    public required GoogleData google_data { get; init; }
}

public sealed record GoogleData(string userName, string id_token, string id, string? email = null)
{
    /// <summary>
    /// The cast cuts off the fraction, so an offset of 5.5 hours is sent as 5.
    /// </summary>
    public int timezone => (int)LoginRequestData.HoursFromUtc;
}
