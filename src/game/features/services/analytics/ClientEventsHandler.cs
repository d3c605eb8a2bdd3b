using Pelagon.StandIns;
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>
/// Posts client events, and holds them back until there is a player who agrees. A batch that fails is lost: nobody waits for it.
/// </summary>
public sealed class ClientEventsHandler : VexoSingleton<ClientEventsHandler>
{
    const string _className = "<color=#A65164>ClientEventsHandler</color>";

    readonly List<GameEvent> _cachedEvents = [];

    public ClientEventsHandler()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(Flush);

        // The server may not have heard the last session's no.
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(Forget);
        ConsentGate.Refused += Forget;
    }

    public void SendEvent(GameEvent eventData)
    {
        if (LocalConsent.Answer == false)
            return;

        _cachedEvents.Add(eventData);
        if (DataLayer.Instance.UserData != null)
            Flush();
    }

    internal static void Post(string path, Events batch, string sender) =>
        HttpProvider.PostData<Events>(path, batch, HttpRequestType.Regular, canBeSendTwice: true)
            .disableRetry()
            .DisableNetworkPopup()
            .OnResultReceived((answer, error) => Report(batch, sender, answer, error))
            .Send();

    // All that has waited for the answer leaves together, and so in its order.
    void Flush() => ConsentGate.Pass(() =>
    {
        if (_cachedEvents.Count == 0)
            return;

        var batch = new Events { events = [.. _cachedEvents] };
        _cachedEvents.Clear();
        Post(HttpAPICommands.POST_CLIENT_EVENTS, batch, _className);
    });

    void Forget()
    {
        if (LocalConsent.Answer != false)
            return;

        _cachedEvents.Clear();
        if (GameManager.IsConnected())
            new ForgetClientEventsCommand().Execute();
    }

    static void Report(Events batch, string sender, Events? answer, HttpAPIError? error)
    {
        if ((error?.ToString() ?? answer?.error) is { Length: > 0 } reason)
            VexoLog.LogError($"{sender}: Error sending client event!, ex -> {reason}");
        else if (answer != null && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF))
            Array.ForEach(batch.events, sent => VexoLog.Log($"{sender}: Sent ClientEvent of {sent}"));
    }
}

/// <summary>Has the server delete what it keeps of the player's events.</summary>
public sealed class ForgetClientEventsCommand : HttpCommand
{
    protected override void InternalExecute() =>
        Post<ConvertableObject>(HttpAPICommands.FORGET_CLIENT_EVENTS, null, HttpRequestType.Cached, _ => { });
}
