using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>Logs in with an account. The guest's ids go along, so that the server can give a new account the guest's progress.</summary>
public abstract class SocialLogin(string path, NetworkErrorType failureCode, string whenCancelled) : BaseLogin
{
    TestAccountWindow? _window;

    public sealed override void InitLogin()
    {
        var isNew = !TestAccount.IsRemembered(Kind);
        _window = TestAccount.SignIn(Kind, account =>
        {
            if (account == null)
                OnLoginFailed(whenCancelled, new NetworkError { code = failureCode });
            else
                StartLogin(account, isNew);
        });
    }

    public sealed override void Abandon()
    {
        base.Abandon();
        if (_window != null)
            _window.Object.Destroy();
    }

    protected abstract LoginRequestData RequestFor(TestAccount account, bool isNew);

    void StartLogin(TestAccount account, bool isNew)
    {
        var (guest, secret) = CheckGuestPrefs(null);
        ApplicationInfo.SetData(Math.Max(guest, PlaceholderUserGuid), secret);
        PostInitLogin(path, RequestFor(account, isNew));
    }
}
