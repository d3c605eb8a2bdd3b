/*
 * Builds a `GameEvent` from the constructor's values and the chained settings, then sends it in
 * one of two ways. By default it goes to `ClientEventsHandler`, which keeps it until a player is
 * known. After `SendByMobileUid` it is posted on its own without waiting for the login. The
 * derived commands only preset values for tutorial steps, and don't choose the second way
 * themselves, so the caller has to.
 */
using Feature.FTUE;
using Pelagon.StandIns;
using Vexo.App;
using static Vexo.App.HttpAPICommands;

namespace Vexo.Analytics;

public class SendClientEventCommand(GameEventSource st1, string st2, string? st3, EventType eventType) : BasicCommand
{
    const string _commandName = nameof(SendClientEventCommand);

    /// <summary>
    /// Written as a JSON array, so without any info the event carries "[]" and not null.
    /// </summary>
    readonly List<object> mobileInfo = [];
    int? value;
    bool _sendByMobileUid;

    public SendClientEventCommand(GameEventSource st1, string st2, EventType eventType) : this(st1, st2, null, eventType) { }

    public SendClientEventCommand WithValue(int value) => this.With(() => this.value = value);

    /// <summary>
    /// Null is skipped, so callers can pass optional info without a check.
    /// </summary>
    public SendClientEventCommand WithMobileInfo(object? info)
    {
        if (info != null)
            mobileInfo.Add(info);
        return this;
    }

    /// <summary>Lets the event be sent before the login.</summary>
    public SendClientEventCommand SendByMobileUid() => this.With(() => _sendByMobileUid = true);

    protected override void InternalExecute()
    {
        if (st1 == GameEventSource.NONE || eventType == EventType.NONE)
        {
            VexoLog.LogError($"{_commandName}: Can't send command without setting {(st1 == GameEventSource.NONE ? "st1" : "eventType")}!");
            return;
        }

        // The event takes its time here, so a later delivery doesn't change it.
        var gameEvent = new GameEvent(st1, st2, st3, eventType, Json.Write(mobileInfo), value);
        // Both ways depend on consent: this one passes the gate here, the other one inside the
        // handler.
        if (_sendByMobileUid)
            ConsentGate.Pass(() => ClientEventsHandler.Post(
                POST_CLIENT_EVENTS_BY_MOBILE_UID, new MobileUidEvents { events = [gameEvent] }, _commandName));
        else
            ClientEventsHandler.Instance.SendEvent(gameEvent);
    }
}

/// <summary>
/// Sends a tutorial event. The event carries the device's id, because it may be sent before the login, when the player's id isn't known.
/// </summary>
public class SendFTUEClientEventCommand : SendClientEventCommand
{
    /// <summary>
    /// Runs before the constructor body of a derived command, so the device and tutorial ids come
    /// first in the info array.
    /// </summary>
    public SendFTUEClientEventCommand(GameEventSource st1, string st2, string? st3, EventType eventType) : base(st1, st2, st3, eventType) =>
        WithMobileInfo(new { mobile_uuid = GameManager.GetDeviceUniqueIdentifier(), ftue_guid = FTUEService.Instance.GetFTUEGuid() });

    public SendFTUEClientEventCommand(string name, string? subName, EventType type) : this(GameEventSource.FTUE, name, subName, type) { }

    public SendFTUEClientEventCommand(string name, EventType type) : this(name, null, type) { }
}

/// <summary>
/// Reports the terms screen, with a fixed value of 1 and an empty, not null, `st3`.
/// </summary>
public sealed class SendEulaAgreementScreenClientEventCommand : SendFTUEClientEventCommand
{
    public SendEulaAgreementScreenClientEventCommand(EventType type) : base(GameEventSource.FTUE, "terms_and_conditions", "", type) =>
        WithValue(1);
}

/// <summary>
/// Reports the registration step in the same form as the terms screen, but with the value 2.
/// </summary>
public sealed class SendLoginClientEventCommand : SendFTUEClientEventCommand
{
    public SendLoginClientEventCommand(EventType type) : base(GameEventSource.FTUE, "registration", "", type) => WithValue(2);
}
