/*
 * Keeps a socket open to the server and exchanges named events over it. Connect builds a new
 * client and hooks it to the handlers set with Listen. A push runs through OnPush to Hand, which
 * logs an error or calls the handler. EmitSocket counts an event and then sends it, holds it in
 * PendingRequestList or lets it wait in requestList. The timer of an emission ends in
 * CheckTimeOut, which calls the delegate of the request's slot with an error. Handlers, lists and
 * counts are static and outlive a connection.
 */
using SocketAPI;

namespace Vexo.App;

/// <summary>
/// The socket connection to the server. It tells the server who the player is, passes the server's pushes to their handlers, and limits how
/// often the game sends an event.
/// </summary>
public sealed class SocketProvider : SingletonObject<SocketProvider>
{
    const string _className = "<color=#09e2a3><b>SocketProvider</b></color>";
    const int RESET_EMIT_COUNTR_SEC = 5;
    /// <summary>
    /// The limit for one event name within RESET_EMIT_COUNTR_SEC seconds: the tenth emit still
    /// passes, the eleventh is refused.
    /// </summary>
    const int MAX_EMIT_ALLOWD = 10;
    const int SOCKET_TIME_OUT = 4;
    /// <summary>
    /// Seconds from a first connection until the held requests are emitted.
    /// </summary>
    const int TTL_PENDING_EMITS = 4;

    public delegate void SocketDelegate(ConvertableObject? socketRes, SocketAPIError? error);

    /// <summary>
    /// Indexed by the number of the enum member, so the members have to be numbered from 0 without
    /// gaps. A slot has one delegate for both its pushes and its time-outs, and setting another
    /// replaces it.
    /// </summary>
    public static readonly SocketDelegate?[] socketDelegates = new SocketDelegate?[Enum.GetValues<SocketDelegateEnum>().Length];

    /// <summary>
    /// A slot that isn't listed here, such as PONG, gets no pushes. Its delegate is called just for
    /// time-outs.
    /// </summary>
    static readonly Dictionary<SocketDelegateEnum, string> PushNames = new()
    {
        [SocketDelegateEnum.READ_MULTIPLE_MESSAGES] = SocketAPICommand.READ_MULTIPLE_MESSAGES,
        [SocketDelegateEnum.SOCKET_CONNECT] = SocketAPICommand.SOCKET_CONNECT,
        [SocketDelegateEnum.SOCKET_RECONNECT] = SocketAPICommand.SOCKET_RECONNECT,
        [SocketDelegateEnum.GAMEPLAY_MISSIONS_BAR_COMPLETED_TASK] = SocketAPICommand.UPDATE_LIVEOPS_BAR_CHALLENGE_DATA,
        [SocketDelegateEnum.GAMEPLAY_MISSIONS_BAR_PROGRESSED_TASK] = SocketAPICommand.UPDATE_LIVEOPS_BAR_CURRENT_TASK_DATA,
        [SocketDelegateEnum.ADD_HISTORY_ITEM] = SocketAPICommand.ADD_HISTORY_ITEM,
        [SocketDelegateEnum.INVITE_FRIEND] = SocketAPICommand.INVITE_FRIEND,
        [SocketDelegateEnum.OPEN_MULTIPLE_CARD_DECKS] = SocketAPICommand.OPEN_MULTIPLE_CARD_DECKS,
        [SocketDelegateEnum.IS_TUMBO_AVAILABLE] = SocketAPICommand.IS_TUMBO_AVAILABLE,
        [SocketDelegateEnum.SEND_CHASE_TOURNAMENTS_RANK] = SocketAPICommand.SEND_CHASE_TOURNAMENTS_RANK,
        [SocketDelegateEnum.UPDATE_COMPLETE_TASK_CHASE_TOURNAMENTS] = SocketAPICommand.UPDATE_COMPLETE_TASK_CHASE_TOURNAMENTS,
        [SocketDelegateEnum.GET_CHASE_TOURNAMENTS_DATA] = SocketAPICommand.GET_CHASE_TOURNAMENTS_DATA,
        [SocketDelegateEnum.UPDATE_CHASE_CHALLENGES_DATA] = SocketAPICommand.UPDATE_CHASE_CHALLENGES_DATA,
        [SocketDelegateEnum.UPDATE_CHASE_CHALLENGES_TASK_PROGRESS] = SocketAPICommand.UPDATE_CHASE_CHALLENGES_TASK_PROGRESS,
    };

    static readonly Dictionary<SocketDelegateEnum, Func<string, ConvertableObject>> PushReaders = [];
    static readonly Dictionary<string, Action<string>> NamedPushes = [];
    /// <summary>
    /// Requests whose timer is running. A request that is emitted again is in the list twice, and
    /// each of its timers takes out one entry.
    /// </summary>
    static readonly List<SocketRequest> requestList = [];
    /// <summary>
    /// Requests that were made before there was a connection. They have no timer until
    /// EmitHeldRequests emits them.
    /// </summary>
    static readonly List<SocketRequest> PendingRequestList = [];
    static readonly Dictionary<string, int> emitCount = [];
    static DateTime emitCountReset;
    static SocketClient? _socketManager;
    static string _previousSocketHost = "";

    /// <summary>
    /// Stays true when the line drops, until Disconnect is called. That is how OnConnect tells a
    /// reconnection from a first connection.
    /// </summary>
    public static bool isConnected { get; private set; }

    static bool ShowSocketsLog => ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_SOCKET_LOGS_PREF, whenAbsent: true);

    protected override void Initialize() => VexoEventSystem.AppEvents.ForceReloginEvent += Disconnect;

    /// <summary>Sets the handler for the pushes of this slot. It stays set when the connection is replaced.</summary>
    public static void Listen<T>(SocketDelegateEnum slot, Action<T> handler, string? failureText = null, string? refusalText = null)
        where T : ConvertableObject
    {
        PushReaders[slot] = Json.Read<T>;
        // refusalText is for an error that the server put in its push, failureText for a time-out.
        // Without a refusalText, failureText serves both, and the built-in text comes last.
        socketDelegates[(int)slot] = (push, error) =>
            Hand(push, error, handler, (error == null ? refusalText : null) ?? failureText ?? $"Error handling {slot} - ");
    }

    /// <summary>
    /// Sets the handler for the pushes with this event name, from the next <see cref="Connect"/> on. Meant for events that have no member
    /// in <see cref="SocketDelegateEnum"/>.
    /// </summary>
    public static void Listen<T>(string eventName, Action<T> handler) where T : ConvertableObject =>
        NamedPushes[eventName] = json => Hand(Json.Read<T>(json), null, handler, $"Error handling {eventName} - ");

    public static void Connect(long userGuid, string? host)
    {
        Disconnect();
        // A null or empty host means the host of the previous connection.
        if (!string.IsNullOrEmpty(host))
            _previousSocketHost = host;

        _socketManager = new SocketClient(_previousSocketHost);
        _socketManager.Connected += () => OnConnect(userGuid);
        _socketManager.Disconnected += () => Log.Info("||| SOCKET DISCONNECT |||".ColorHex("ff0000"));
        _socketManager.On(SocketAPICommand.PONG, _ => Log.Info("Ping"));
        _socketManager.On(SocketAPICommand.SOCKET_RECONNECT, _ =>
        {
            Log.Info("||| SOCKET RECONNECT |||".ColorHex("00ff00"));
            ResendWaitingRequests();
        });
        // The delegate of a slot is looked up when the push arrives, so a handler set later works
        // on this connection too. NamedPushes is read just once, in the loop below.
        foreach (var (slot, eventName) in PushNames)
        {
            _socketManager.On(eventName, json => OnPush(eventName, json, () =>
            {
                if (PushReaders.TryGetValue(slot, out var read))
                    socketDelegates[(int)slot]?.Invoke(read(json), null);
            }));
        }
        foreach (var (eventName, hand) in NamedPushes)
            _socketManager.On(eventName, json => OnPush(eventName, json, () => hand(json)));
        // Opened last, so that the handlers are in place before the first event can arrive.
        _socketManager.Open();
    }

    public static void Disconnect()
    {
        // The lists aren't cleared: running timers go on, and held requests can still be emitted
        // on the next connection.
        _socketManager?.Close();
        _socketManager = null;
        isConnected = false;
    }

    /// <summary>
    /// Emits an event, or emits the given request again. The server never acknowledges an event, so every request ends by its time-out.
    /// </summary>
    public static void EmitSocket(string eventName, ConvertableObject obj, SocketDelegateEnum slot, SocketRequest? request = null)
    {
        // Counting comes first, so an emit that is refused because the same event is in flight
        // also uses up the limit. A request that is passed in skips the second check, because it
        // may be in the list itself. SOCKET_CONNECT skips it because a new connection must name
        // the player even if the previous announcement hasn't timed out yet.
        if (!CountEmit(eventName) || (request == null && eventName != SocketAPICommand.SOCKET_CONNECT && IsInFlight(eventName)))
            return;

        request ??= new SocketRequest(eventName, obj, slot);
        // Both names belong to the pattern, so each of the two events is held just while there is
        // no connection.
        if (!isConnected && eventName is SocketAPICommand.EXECUTE_RECIPT or SocketAPICommand.LOG_ERROR)
        {
            PendingRequestList.Add(request);
            return;
        }

        // Listed and timed before the socket is checked, so a request that waits for a
        // reconnection also ends after 4 seconds if none comes.
        requestList.Add(request);
        Jobs.After(GetTimeOutPerSocketCommand(eventName), () => CheckTimeOut(request));
        if (_socketManager is not { IsOpen: true })
        {
            request.RequestStatus = RequestStatus.WaitForReconnect;
            _socketManager?.Open();
            return;
        }

        var json = Json.Write(obj);
        if (ShowSocketsLog)
            Log.Info($"{_className}: {">>> SOCKET REQUEST >>>".ColorHex("00ffff")} CMD: {eventName} \nData: {VexoLog.Mask(json)}");
        _socketManager.Emit(eventName, json);
    }

    /// <summary>
    /// Sends a ping every few seconds. The server never acknowledges a ping, so each one times out. The handler below is called then, and
    /// sends the next ping.
    /// </summary>
    public static void Ping()
    {
        if (DataLayer.Instance.UserData is not { } user)
            return;

        EmitSocket(SocketAPICommand.PING, new SocketConnectData { userGuid = user.guid }, SocketDelegateEnum.PONG);
        // It is early enough to set this after the emit, because the timer runs later.
        // CheckTimeOut removes the old ping before it calls this, so IsInFlight lets the next one
        // through. A second call of Ping within the 4 seconds sends nothing, which keeps a single
        // chain going. The chain ends when there is no user data.
        socketDelegates[(int)SocketDelegateEnum.PONG] = (_, _) =>
        {
            Log.Info("Pong");
            Ping();
        };
    }

    public static int GetTimeOutPerSocketCommand(string eventName) => SOCKET_TIME_OUT;

    /// <summary>
    /// Does nothing, because there is nothing to fetch: the login answer names the socket's host, and the limits, such as the time-out, are
    /// constants.
    /// </summary>
    public static void GetConfigData() { }

    static void OnConnect(long userGuid)
    {
        EmitSocket(SocketAPICommand.SOCKET_CONNECT, new SocketConnectData { userGuid = userGuid }, SocketDelegateEnum.SOCKET_CONNECT);
        // On a reconnection, the requests that found the socket closed are sent at once. On a
        // first connection, the held ones follow after a delay.
        if (isConnected)
        {
            ResendWaitingRequests();
            return;
        }

        Log.Info("||| SOCKET CONNECTED |||".ColorHex("00ff00"));
        isConnected = true;
        Jobs.After(TTL_PENDING_EMITS, EmitHeldRequests);
    }

    /// <summary>
    /// The error of a time-out goes before the push's own. A time-out sets no code, so its reason
    /// reads "0-error". A push that is null or of another type is dropped without a log line.
    /// </summary>
    static void Hand<T>(ConvertableObject? push, SocketAPIError? error, Action<T> handler, string failureText) where T : ConvertableObject
    {
        if ((error?.ToString() ?? push?.error) is { Length: > 0 } reason)
            VexoLog.LogError($"{handler.Target?.GetType().Name ?? _className}: {failureText}{reason}");
        else if (push is T record)
            handler(record);
    }

    static void OnPush(string eventName, string json, Action hand)
    {
        // Reading the JSON happens inside hand as well, so a malformed push or a failing handler
        // ends in the log and not in the socket client.
        try
        {
            if (ShowSocketsLog)
                Log.Info($"{_className}: {"<<< SOCKET RESPONSE <<<".ColorHex("00ffff")} CMD - {eventName}\ndata - {VexoLog.Mask(json)}");
            hand();
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{_className}: Execute command {eventName} error!. ex -> {exception}", exception);
        }
    }

    /// <summary>
    /// The window starts with the first emit after the old one has run out, and the counts of all
    /// events are cleared together. The reset time starts at the earliest possible date, so the
    /// first call opens a window.
    /// </summary>
    static bool CountEmit(string eventName)
    {
        // If the clock was set back, the difference is negative. Without Duration(), the count would then not start anew, and soon every
        // event would be refused.
        if ((Clock.UtcNow - emitCountReset).Duration().TotalSeconds >= RESET_EMIT_COUNTR_SEC)
        {
            emitCountReset = Clock.UtcNow;
            emitCount.Clear();
        }

        emitCount[eventName] = emitCount.GetValueOrDefault(eventName) + 1;
        if (emitCount[eventName] <= MAX_EMIT_ALLOWD)
            return true;

        // A refused LOG_ERROR is dropped silently, so that refusing it doesn't lead to another
        // error being logged.
        if (eventName != SocketAPICommand.LOG_ERROR)
        {
            VexoLog.LogError(
                $"{_className}: Event of '{eventName}' has reached the maximum allowed call per sec! max allowed = ({MAX_EMIT_ALLOWD})");
            Log.Info($"{_className}: SOCKET EMIT - {eventName} is not allowed due max emits per seconds");
        }

        return false;
    }

    static bool IsInFlight(string eventName)
    {
        if (requestList.Find(request => request.Event == eventName && request.RequestStatus != RequestStatus.Complete) is not { } running)
            return false;
        if (eventName == SocketAPICommand.LOG_ERROR)
            return true;

        // The timer should have removed the request by now. An entry that has outlived it would
        // block the event for good, so it is dropped here and the new emit goes ahead.
        if ((Clock.UtcNow - running.date).TotalSeconds > SOCKET_TIME_OUT)
        {
            requestList.Remove(running);
            VexoLog.LogError($"{_className}: Event of '{eventName}' was remove without the timer (extra protection remove)");
            return false;
        }

        Log.Info($"{_className}: SOCKET EMIT - {eventName} is already in progress");
        return true;
    }

    static void EmitHeldRequests()
    {
        // Copied and cleared first, because EmitSocket puts a request back into this list if the
        // connection is gone again. That would break a loop over the list itself.
        var held = PendingRequestList.ToArray();
        PendingRequestList.Clear();
        foreach (var request in held)
            EmitSocket(request.Event, request.obj, request.socketDelegateEnum, request);
    }

    static void ResendWaitingRequests()
    {
        // FindAll returns a new list, so EmitSocket can add to requestList during the loop.
        foreach (var request in requestList.FindAll(request => request.RequestStatus == RequestStatus.WaitForReconnect))
        {
            // A waiting login isn't repeated. Marked as TimeOut, it is removed by its timer
            // without a call to its delegate.
            request.RequestStatus = request.Event == SocketAPICommand.LOGIN ? RequestStatus.TimeOut : RequestStatus.Padding;
            if (request.RequestStatus == RequestStatus.Padding)
                EmitSocket(request.Event, request.obj, request.socketDelegateEnum, request);
        }
    }

    static void CheckTimeOut(SocketRequest request)
    {
        // The entry can be missing if IsInFlight has already dropped it.
        if (!requestList.Remove(request))
        {
            VexoLog.LogError($"{_className}: Could not find request data of '{request.socketDelegateEnum}' with id -> {request.RequestID}");
            return;
        }

        // After a resend, the first timer reports the time-out and the second one stops here, so
        // the delegate is called once.
        if (request.RequestStatus is RequestStatus.Complete or RequestStatus.TimeOut)
            return;

        // SOCKET_CONNECT is sent at every connection, and the server never acknowledges it. So its time-out is logged only if the event
        // couldn't be sent.
        var isRoutine = request is { Event: SocketAPICommand.SOCKET_CONNECT, RequestStatus: RequestStatus.Padding };
        // Set after isRoutine is worked out, because that test needs the old status.
        request.RequestStatus = RequestStatus.TimeOut;
        socketDelegates[(int)request.socketDelegateEnum]?.Invoke(null, new SocketAPIError { msg = "Request Time Out" });
        if (ShowSocketsLog && !isRoutine)
            VexoLog.Log($"{_className}: Request Event {request.Event} (ID :{request.RequestID}) was timed out");
    }

    public sealed class SocketConnectData : ConvertableObject
    {
        public long userGuid { get; set; }
    }

    /// <summary>
    /// The values are the event names sent to and expected from the server, so their spelling must
    /// match the server's. They have to stay constants, because EmitSocket and CheckTimeOut use
    /// them in patterns.
    /// </summary>
    public static class SocketAPICommand
    {
        public const string PING = "ping";
        public const string PONG = "pong";
        public const string LOGIN = "login";
        public const string LOG_ERROR = "log_engine_error";
        public const string EXECUTE_RECIPT = "excute_recipt";
        public const string READ_MULTIPLE_MESSAGES = "read_multiple_message";
        public const string SOCKET_CONNECT = "socket_connect";
        public const string SOCKET_RECONNECT = "socket_reconnect";
        public const string SOCKET_DISCONNECT = "disconnect";
        public const string UPDATE_LIVEOPS_BAR_CHALLENGE_DATA = "update_bar_challenges_data";
        public const string UPDATE_LIVEOPS_BAR_CURRENT_TASK_DATA = "update_bar_task_progress";
        public const string ADD_HISTORY_ITEM = "add_history_item";
        public const string INVITE_FRIEND = "invite_friend";
        public const string OPEN_MULTIPLE_CARD_DECKS = "open_multiple_stamps_envelop";
        public const string IS_TUMBO_AVAILABLE = "is_tumbo_available";
        public const string SEND_CHASE_TOURNAMENTS_RANK = "send_chase_tournaments_rank";
        public const string UPDATE_COMPLETE_TASK_CHASE_TOURNAMENTS = "update_complete_task_chase_tournaments";
        public const string GET_CHASE_TOURNAMENTS_DATA = "get_chase_tournaments_data";
        public const string UPDATE_CHASE_CHALLENGES_DATA = "update_chase_challenges_data";
        public const string UPDATE_CHASE_CHALLENGES_TASK_PROGRESS = "update_chase_task_progress";
    }
}
