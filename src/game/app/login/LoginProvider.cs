using Vexo.App;
using Vexo.UI;

namespace VexoCore.Providers.Login;

/// <summary>Runs one login at a time. The stored settings decide whether it is a guest login or one with an account.</summary>
public sealed class LoginProvider
{
    // Seconds to wait for the server. This limit is needed because a request that is refused as unauthorised never calls back.
    const float Patience = 45;

    public Action<LoginCompletedData>? OnLoginCompletedEvent;

    /// <summary>Never raised: without a stored kind of login, the player logs in as a guest.</summary>
    public Action? OnNoLoginTypeSelectedEvent;
    public Action<NetworkError?>? OnLoginFailedEvent;

    BaseLogin? _login;
    JobHandle? _giveUp;

    public LoginProvider() => VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnForceRelogin);

    public bool IsLoggedIn { get; private set; }
    public LoginType CurrentLoginType => _login?.Kind ?? LoginType.NONE;

    public static LoginType GetSavedLoginType() =>
        Enum.TryParse(ConstStoredPrefs.GetString(ConstStoredPrefs.LOGIN_PREF), ignoreCase: true, out LoginType kind) ? kind : default;

    public static void CheckResetGuestLogin()
    {
        if (GameManager.IsResetGuestLogin() && GetSavedLoginType() == LoginType.Guest)
            ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, nameof(LoginType.NONE));
    }

    public void StartLoginProcess()
    {
        UpdateLoginState(false);
        _login?.Abandon();
        _login = LoginOf(GetSavedLoginType());
        _login.BaseFinishLoginCompleteEvent = OnLoginCompleted;
        _login.BaseLoginFailedEvent = OnLoginFailed;

        // The time limit runs only while the server has to answer a login request, not while a window waits for the player.
        _login.ServerAskedEvent = () => _giveUp = Jobs.After(Patience, _login.GiveUp);
        _login.ServerAnsweredEvent = () => _giveUp?.Kill();
        _login.InitLogin();
    }

    public void UpdateLoginState(bool isLoggedIn)
    {
        _giveUp?.Kill();
        IsLoggedIn = isLoggedIn;
    }

    static BaseLogin LoginOf(LoginType kind)
    {
        if (!Enum.IsDefined(kind))
            VexoLog.Log($"LoginProvider: No login option for login type of '{kind}', login type is set as -> Guest");

        return kind switch
        {
            LoginType.Facebook => new FacebookLogin(),
            LoginType.Google => new GoogleLogin(),
            LoginType.Apple => new AppleLogin(),
            _ => new GuestLogin(),
        };
    }

    void OnLoginCompleted(LoginCompletedData data)
    {
        UpdateLoginState(true);
        ConstStoredPrefs.SetLong(ConstStoredPrefs.LAST_USER_GUID, data.user!.guid);
        OnLoginCompletedEvent?.Invoke(data);
    }

    void OnLoginFailed(NetworkError? error)
    {
        UpdateLoginState(false);
        if (error?.code == NetworkErrorType.DeprecatedAppVersion)
            ForceUpdateVersionPopup.Demand();
        else
            OnLoginFailedEvent?.Invoke(error);
    }

    void OnForceRelogin()
    {
        UpdateLoginState(false);
        _login?.Abandon();
        CheckResetGuestLogin();
    }
}
