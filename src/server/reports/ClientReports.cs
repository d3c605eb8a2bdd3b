using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Events and log lines from before a login have no player.</summary>
public sealed record ClientEvent(long? PlayerId, string? Name, string? St1, string? St2, string? St3, long? Value);

public sealed record RemoteLogLine(long? PlayerId, int Level, string Message, string Trace);

/// <summary>Keeps the newest of what clients report about themselves.</summary>
internal sealed class ClientReports(Database database, TimeProvider time)
{
    private const int KeptRows = 1000;
    private const int LongestText = 4000;

    private static readonly string[] SecretKeys = ["socket_guid", "mobile_uuid"];

    // An event's m_info is dropped: it holds the device id, which is enough to log in.
    public JsonObject AddEvents(long? player, Fields request)
    {
        foreach (var item in request["events"].Items.TakeLast(KeptRows))
        {
            database.Execute(
                "INSERT INTO events (time, player, name, st1, st2, st3, value) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
                time.GetUtcNow(),
                player,
                Clean(item["name"], request),
                Clean(item["st1"], request),
                Clean(item["st2"], request),
                Clean(item["st3"], request),
                item["value"].Long);
        }
        database.Execute("DELETE FROM events WHERE id <= (SELECT max(id) FROM events) - ?1", KeptRows);
        return [];
    }

    public JsonObject AddLogLine(long? player, Fields request)
    {
        database.Execute(
            "INSERT INTO log (time, player, level, message, trace) VALUES (?1, ?2, ?3, ?4, ?5)",
            time.GetUtcNow(),
            player,
            request["logLevel"].Int ?? -1,
            Clean(request["errorMsg"], request) ?? "",
            Clean(request["trcString"], request) ?? "");
        database.Execute("DELETE FROM log WHERE id <= (SELECT max(id) FROM log) - ?1", KeptRows);
        return [];
    }

    public List<ClientEvent> Events() => database.Rows(
        "SELECT player, name, st1, st2, st3, value FROM events ORDER BY id",
        row => new ClientEvent(row[0] as long?, row[1] as string, row[2] as string, row[3] as string, row[4] as string, row[5] as long?));

    public List<RemoteLogLine> Log() => database.Rows(
        "SELECT player, level, message, trace FROM log ORDER BY id",
        row => new RemoteLogLine(row[0] as long?, row.GetInt32(1), row.GetString(2), row.GetString(3)));

    private static string? Clean(Fields field, Fields request)
    {
        var text = field.Text;
        foreach (var key in SecretKeys)
        {
            if (request["applicationInfo"][key].Text is { Length: > 0 } secret)
                text = text?.Replace(secret, "***");
        }
        return text?.Length > LongestText ? text[..LongestText] : text;
    }
}
