using Pelagon.StandIns;
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>
/// Sends events to the game server. They wait until a player is logged in and has consented. If sending them fails, they are dropped,
/// because nothing depends on them.
/// </summary>
public sealed class ClientEventsHandler : VexoSingleton<ClientEventsHandler>
{
    const string _className = "<color=#A65164>ClientEventsHandler</color>";

    readonly List<GameEvent> _cachedEvents = [];

    public ClientEventsHandler()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(Flush);

        // If the player has refused consent, the request to delete their events is sent again after each login, because an earlier request
        // may have been lost.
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

    // All events that have waited are sent in one request, so they keep their order.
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

/// <summary>Asks the server to delete the events that it has stored about the player.</summary>
public sealed class ForgetClientEventsCommand : HttpCommand
{
    protected override void InternalExecute() =>
        Post<ConvertableObject>(HttpAPICommands.FORGET_CLIENT_EVENTS, null, HttpRequestType.Cached, _ => { });
}
