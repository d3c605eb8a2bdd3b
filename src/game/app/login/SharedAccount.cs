using Pelagon.StandIns;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>
/// Shares the player's Facebook sign-in with the libraries in src/kit and src/sdk, so that the player has to sign in only once.
/// </summary>
sealed class SharedAccount : ISocialAccount
{
    public bool IsLoggedIn => TestAccount.IsRemembered(LoginType.Facebook);

    public static void Share()
    {
        LocalSocialNetwork.Account = new SharedAccount();
        FacebookIntegration.LogIn = answer => TestAccount.SignIn(LoginType.Facebook, account => answer(account?.Token));
    }

    public void LogIn(Action<string?> answer) => TestAccount.SignIn(LoginType.Facebook, account => answer(account?.Id));

    public void LogOut() => TestAccount.LogOut(LoginType.Facebook);
}
