using Vexo.Analytics;
using Vexo.App;
using Vexo.UI;

namespace VexoCore.Providers.Login;

/// <summary>
/// One attempt to log in. Each kind of login has its own first request, which returns the player's ids. The second request, which all
/// share, fetches the player.
/// </summary>
public abstract class BaseLogin
{
    protected const long PlaceholderUserGuid = 1;

    /// <summary>Raised when a request is sent. Until <see cref="ServerAnsweredEvent"/>, the login waits for the server.</summary>
    public Action? ServerAskedEvent;
    public Action? ServerAnsweredEvent;
    public Action<LoginCompletedData>? BaseFinishLoginCompleteEvent;
    public Action<NetworkError?>? BaseLoginFailedEvent;

    bool _isAbandoned;

    public abstract LoginType Kind { get; }

    public abstract void InitLogin();

    /// <summary>Ends this attempt. Answers that arrive later are ignored: they would bring back old ids and totals.</summary>
    public virtual void Abandon() => _isAbandoned = true;

    /// <summary>Ends this attempt as if the server had failed, because no answer has come. The account itself is not in doubt.</summary>
    public void GiveUp() => OnLoginFailed(
        $"{GetType().Name}: The server never answered!",
        new HttpAPIError { isHttpAPIError = true, code = NetworkErrorType.ErrorNotFound });

    /// <summary>Stores the ids that the answer gives a guest. Without such an answer, returns the stored ids.</summary>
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
    /// Called when the server has found the player, before anything changes here. A derived class may ask the player first, and then calls
    /// enter.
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
            // The loader covers the game, so only this message tells the player what is wrong. It may be something that only they can set
            // right.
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

        // The game can't be set up without the design record. If that is still on its way, the login waits for it.
        ServerAnsweredEvent?.Invoke();
        if (GameManager.GetAppDesign() == null)
            VexoEventSystem.AppEvents.ReceivedAppDesignEvent.AddOnce(() => OnFinishLoginResult(data, error));
        else
            BaseFinishLoginCompleteEvent?.Invoke(data);
    }
}
