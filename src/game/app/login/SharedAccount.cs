using Pelagon.StandIns;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>Gives the kit and the SDK, which can ask for a sign-in too, the game's own test account and sign-in window.</summary>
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
