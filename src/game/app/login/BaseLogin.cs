using Vexo.Analytics;
using Vexo.App;
using Vexo.UI;

namespace VexoCore.Providers.Login;

/// <summary>
/// One attempt to log in, which takes two requests. The first one differs for each kind of login and returns the player's ids. The second
/// one is the same for all and fetches the player's data.
/// </summary>
public abstract class BaseLogin
{
    protected const long PlaceholderUserGuid = 1;

    /// <summary>
    /// Raised when the login begins to wait for the server. The wait ends with <see cref="ServerAnsweredEvent"/> or with a failure.
    /// </summary>
    public Action? ServerAskedEvent;
    public Action? ServerAnsweredEvent;
    public Action<LoginCompletedData>? BaseFinishLoginCompleteEvent;
    public Action<NetworkError?>? BaseLoginFailedEvent;

    bool _isAbandoned;

    public abstract LoginType Kind { get; }

    public abstract void InitLogin();

    /// <summary>Ends this attempt. Answers that arrive later are ignored: they would bring back old ids and totals.</summary>
    public virtual void Abandon() => _isAbandoned = true;

    /// <summary>
    /// Reports that the login has failed because the server hasn't answered. The player's account is still remembered for the next try.
    /// </summary>
    public void GiveUp() => OnLoginFailed(
        $"{GetType().Name}: The server never answered!",
        new HttpAPIError { isHttpAPIError = true, code = NetworkErrorType.ErrorNotFound });

    /// <summary>Stores the ids from a guest's login answer. Without such an answer, returns the stored ids instead.</summary>
    public static (long UserGuid, Guid SocketGuid) CheckGuestPrefs(InitLoginResponseData? data)
    {
        if (data is { isGuest: true, socket_guid: { } socketGuid })
        {
            ConstStoredPrefs.SetLong(ConstStoredPrefs.GUEST_USER_GUID, data.guid);
            ConstStoredPrefs.SetString(ConstStoredPrefs.GUEST_SOCKET_GUID, socketGuid);
            return default;
        }

        Guid.TryParse(ConstStoredPrefs.GetString(ConstStoredPrefs.GUEST_SOCKET_GUID), out var stored);
        return (ConstStoredPrefs.GetLong(ConstStoredPrefs.GUEST_USER_GUID), stored);
    }

    protected void PostInitLogin(string path, LoginRequestData request)
    {
        ServerAskedEvent?.Invoke();
        HttpProvider.PostData<InitLoginResponseData>(path, request, canBeSendTwice: true).OnResultReceived(ResponseReceivedHandler).Send();
    }

    /// <summary>
    /// Called when the server has found the player, before the client changes anything. A derived class may first ask the player whether to
    /// go on. The login goes on when <paramref name="enter"/> is called.
    /// </summary>
    protected virtual void Confirm(long userGuid, Action enter) => enter();

    protected virtual void OnLoginFailed(string message, NetworkError? networkError)
    {
        VexoLog.LogError(message);
        BaseLoginFailedEvent?.Invoke(networkError);
    }

    void ResponseReceivedHandler(InitLoginResponseData? data, HttpAPIError? error)
    {
        if (_isAbandoned)
            return;

        if (error != null)
        {
            OnLoginFailed($"{GetType().Name}: Error in 'ResponseReceivedHandler', ex -> {error}", error);
        }
        else if (data is { error: null or "", managerAPI: { } hosts } && Guid.TryParse(data.socket_guid, out var socketGuid))
        {
            Confirm(data.guid, () =>
            {
                CheckGuestPrefs(data);
                ApplicationInfo.SetData(data.guid, socketGuid);
                SocketProvider.Connect(data.guid, hosts.SOCKET_PREFIX_ENGINE);
                FinishLogin(new FinishLoginRequestData(Kind));
                ClientEventManager.SendEvent($"{Kind}Login");
                new SendLoginClientEventCommand(EventType.click).Execute();
            });
        }
        else
        {
            // The loading screen covers the game, so only this message tells the player what is wrong.
            if (data is { error.Length: > 0 })
                InGameMessagesService.Instance.ShowSystemMessage(data.error);
            OnLoginFailed($"{GetType().Name}: Error in ResponseReceivedHandler, ex -> {data?.error}!", null);
        }
    }

    void FinishLogin(FinishLoginRequestData request) =>
        HttpProvider.PostData<LoginCompletedData>(HttpAPICommands.FINISH_LOGIN, request, HttpRequestType.Cached)
            .OnResultReceived(OnFinishLoginResult)
            .Send();

    void OnFinishLoginResult(LoginCompletedData? data, HttpAPIError? error)
    {
        if (_isAbandoned)
            return;

        if (data is not { error: null or "", user.IsComplete: true })
        {
            OnLoginFailed($"BaseLogin: Error 'FinishLogin', ex -> {error?.ToString() ?? data?.error ?? "no player"}", error);
            return;
        }

        // The login also needs the game's settings (AppDesign), which are requested separately. If they haven't arrived yet, it waits for
        // them.
        ServerAnsweredEvent?.Invoke();
        if (GameManager.GetAppDesign() == null)
            VexoEventSystem.AppEvents.ReceivedAppDesignEvent.AddOnce(() => OnFinishLoginResult(data, error));
        else
            BaseFinishLoginCompleteEvent?.Invoke(data);
    }
}
