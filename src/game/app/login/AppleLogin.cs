/*
 * Supplies what is special about an Apple login, while SocialLogin runs the sign-in and posts the
 * body that RequestFor builds.
 */
using Vexo.App;

namespace VexoCore.Providers.Login;

public sealed class AppleLogin() : SocialLogin(
    HttpAPICommands.LOGIN_BY_APPLE, NetworkErrorType.AppleLoginFailed, "AppleLogin: Sign in with Apple failed for error => Canceled")
{
    public override LoginType Kind => LoginType.Apple;

    /// <summary>
    /// isNew is true if no Apple account was remembered before the sign-in began.
    /// </summary>
    protected override LoginRequestData RequestFor(TestAccount account, bool isNew) =>
        new AppleLoginData { appleData = new(account.Id, account.Token, isFirstInit: isNew) };
}

public sealed class AppleLoginData : LoginRequestData
{
    public required AppleData appleData { get; init; }
}

public sealed record AppleData(string appleID, string id_token, bool isFirstInit, string first_name = "", string email = "");
