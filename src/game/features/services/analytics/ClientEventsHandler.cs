using Vexo.App;

namespace Vexo.Analytics;

/// <summary>Posts client events, and holds them back until there is a player. A batch that fails is lost: nobody waits for it.</summary>
public sealed class ClientEventsHandler : VexoSingleton<ClientEventsHandler>
{
    const string _className = "<color=#A65164>ClientEventsHandler</color>";

    readonly List<GameEvent> _cachedEvents = [];

    public ClientEventsHandler() => VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(Flush);

    public void SendEvent(GameEvent eventData)
    {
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

    void Flush()
    {
        if (_cachedEvents.Count == 0)
            return;

        var batch = new Events { events = [.. _cachedEvents] };
        _cachedEvents.Clear();
        Post(HttpAPICommands.POST_CLIENT_EVENTS, batch, _className);
    }

    static void Report(Events batch, string sender, Events? answer, HttpAPIError? error)
    {
        if ((error?.ToString() ?? answer?.error) is { Length: > 0 } reason)
            VexoLog.LogError($"{sender}: Error sending client event!, ex -> {reason}");
        else if (answer != null && ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF))
            Array.ForEach(batch.events, sent => VexoLog.Log($"{sender}: Sent ClientEvent of {sent}"));
    }
}
