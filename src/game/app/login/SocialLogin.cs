using Vexo.App;
using Zentro.Services;

namespace VexoCore.Providers.Login;

/// <summary>
/// Logs in with an account. If the player has played as a guest before, the guest's ids are sent along, so that a new account can take over
/// the guest's progress.
/// </summary>
public abstract class SocialLogin(string path, NetworkErrorType failureCode, string whenCancelled) : BaseLogin
{
    ServiceSheet? _window;

    public sealed override void InitLogin()
    {
        var isNew = !TestAccount.IsRemembered(Kind);
        _window = TestAccount.SignIn(Kind, account =>
        {
            if (account == null)
                Cancel();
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

    protected sealed override void Confirm(long userGuid, Action enter)
    {
        if (ConstStoredPrefs.GetLong(ConstStoredPrefs.LAST_USER_GUID) is var last && (last == 0 || last == userGuid))
        {
            enter();
            return;
        }

        ServerAnsweredEvent?.Invoke();
        var name = TestAccount.RememberedName(Kind);
        _window = OtherGameWindow.Ask($"\"{name}\" has a game of its own. Yours stays as it is: sign out to come back to it.", isAgreed =>
        {
            if (!isAgreed)
            {
                Cancel();
                return;
            }

            ServerAskedEvent?.Invoke();
            enter();
        });
    }

    // If the server has refused the account or the player has cancelled, the account is forgotten, so that the player can type another name
    // next time. After a connection error it is kept.
    protected sealed override void OnLoginFailed(string message, NetworkError? networkError)
    {
        if (networkError is not HttpAPIError)
            TestAccount.LogOut(Kind);
        base.OnLoginFailed(message, networkError);
    }

    void Cancel() => OnLoginFailed(whenCancelled, new NetworkError { code = failureCode });

    void StartLogin(TestAccount account, bool isNew)
    {
        var (guest, secret) = CheckGuestPrefs(null);
        ApplicationInfo.SetData(Math.Max(guest, PlaceholderUserGuid), secret);
        PostInitLogin(path, RequestFor(account, isNew));
    }
}
