using Vexo.App;

namespace Vexo.Analytics;

public enum GameEventSource { NONE, FTUE, Popup }

public enum EventType { NONE, impression, click }

/// <summary>Tells the game server what the player has seen or clicked.</summary>
public sealed class GameEvent
{
    public GameEvent() { }

    public GameEvent(GameEventSource source, string st2, string? st3, EventType type, string mobileInfo, int? value)
    {
        st1 = source.ToString().ToLowerInvariant();
        (this.st2, this.st3, this.value) = (st2, st3, value);
        name = type.ToString();
        eventTime = Clock.UtcNow.ToString("o");
        m_info = mobileInfo;
    }

    public string? st1 { get; set; }
    public string? st2 { get; set; }
    public string? st3 { get; set; }
    public string? name { get; set; }
    public long? value { get; set; }
    public string? eventTime { get; set; }

    /// <summary>More about the event, as the text of a JSON array.</summary>
    public string? m_info { get; set; }

    public override string ToString() =>
        $"st1 = {st1} | st2 = {st2} | {Part("st3", st3)}name = {name} | {Part("value", value)}{Part("m_info", m_info)}";

    static string Part(string key, object? content) => content == null ? "" : $"{key} = {content} | ";
}

public class Events : ConvertableObject
{
    public GameEvent[] events { get; set; } = [];
}

/// <summary>Events from before the login, when the player isn't known yet.</summary>
public sealed class MobileUidEvents : Events;
