using Pelagon.StandIns;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>The kit and the SDK can ask for a sign-in too; they get the game's own test account and window.</summary>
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
