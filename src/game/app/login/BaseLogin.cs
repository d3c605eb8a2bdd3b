using Vexo.Analytics;
using Vexo.App;

namespace VexoCore.Providers.Login;

/// <summary>One attempt to log in: the kind's own first step earns the player's ids, the shared second one fetches the player.</summary>
public abstract class BaseLogin
{
    protected const long PlaceholderUserGuid = 1;

    public Action? InitLoginPostedEvent;
    public Action<LoginCompletedData>? BaseFinishLoginCompleteEvent;
    public Action<NetworkError?>? BaseLoginFailedEvent;

    bool _isAbandoned;

    public abstract LoginType Kind { get; }

    public abstract void InitLogin();

    /// <summary>Answers that still arrive change nothing: they would bring back old ids and totals.</summary>
    public virtual void Abandon() => _isAbandoned = true;

    /// <summary>Stores the ids of a guest's answer; without one, gives the stored ids.</summary>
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
        InitLoginPostedEvent?.Invoke();
        HttpProvider.PostData<InitLoginResponseData>(path, request, canBeSendTwice: true).OnResultReceived(ResponseReceivedHandler).Send();
    }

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
            CheckGuestPrefs(data);
            ApplicationInfo.SetData(data.guid, socketGuid);
            SocketProvider.Connect(data.guid, hosts.SOCKET_PREFIX_ENGINE);
            FinishLogin(new FinishLoginRequestData(Kind));
            ClientEventManager.SendEvent($"{Kind}Login");
            new SendLoginClientEventCommand(EventType.click).Execute();
        }
        else
        {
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

        // The game is laid out by the design record, so it waits for one that a bad line has held up.
        if (data is not { error: null or "", user.IsComplete: true })
            OnLoginFailed($"BaseLogin: Error 'FinishLogin', ex -> {error?.ToString() ?? data?.error ?? "no player"}", error);
        else if (GameManager.GetAppDesign() == null)
            VexoEventSystem.AppEvents.ReceivedAppDesignEvent.AddOnce(() => OnFinishLoginResult(data, error));
        else
            BaseFinishLoginCompleteEvent?.Invoke(data);
    }
}
