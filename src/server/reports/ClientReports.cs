/*
 * Keeps what clients report in two SQL tables, one for events and one for log lines, and cuts each
 * table back to its newest rows after adding to it. The commands that work before a login pass
 * null as the player, the others pass the player's id, and both pairs end in the same two methods.
 * Those first collect the sender's ids from the request, then blank them out of each text before
 * it is stored. A player can have their rows deleted again, except for log lines that tell of
 * failures.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>An event that a client has reported. Events and log lines from before a login have no player.</summary>
public sealed record ClientEvent(long? PlayerId, string? Name, string? St1, string? St2, string? St3, long? Value);

public sealed record RemoteLogLine(long? PlayerId, int Level, string Message, string Trace);

/// <summary>Stores the newest events and log lines that clients report.</summary>
sealed class ClientReports : IFeature
{
    /// <summary>
    /// Limits each table for all players together, and also how many events of one request are
    /// stored.
    /// </summary>
    const int KeptRows = 1000;
    /// <summary>
    /// Counted in characters, after the secrets have been replaced.
    /// </summary>
    const int LongestText = 4000;
    const int LongestSecret = 200;

    /// <summary>Log lines of level 0 to this level tell how somebody plays. All others tell what went wrong.</summary>
    const int PlainLevel = 2;

    /// <summary>
    /// Keys within the request's applicationInfo. Their values are replaced by *** in every text
    /// that is stored.
    /// </summary>
    static readonly string[] SecretKeys = ["socket_guid", "mobile_uuid"];

    public void Map(FeatureMap map)
    {
        // The inserts name no id, so SQLite gives a new row the largest id plus 1. Trimming and
        // reading in order both rely on this.
        map.Table("""
            CREATE TABLE IF NOT EXISTS events (
                id INTEGER PRIMARY KEY, time TEXT NOT NULL, player INTEGER, name TEXT, st1 TEXT, st2 TEXT, st3 TEXT, value INTEGER);
            CREATE TABLE IF NOT EXISTS log (
                id INTEGER PRIMARY KEY, time TEXT NOT NULL, player INTEGER,
                level INTEGER NOT NULL, message TEXT NOT NULL, trace TEXT NOT NULL);
            """);
        map.OpenCommand("player/log_debug_before_login", visit => AddLogLine(visit.Api.Database, visit.Api.Now, null, visit.Request));
        map.OpenCommand("player/client_events_by_mobile_uuid", visit => AddEvents(visit.Api.Database, visit.Api.Now, null, visit.Request));
        map.Command("player/log_debug", call => AddLogLine(call.Database, call.Now, call.Player.Id, call.Request));
        map.Command("player/client_events", call => AddEvents(call.Database, call.Now, call.Player.Id, call.Request));
        map.Command("player/forget_client_events", ForgetEvents);
    }

    static JsonObject AddLogLine(Database database, DateTime now, long? player, Fields request)
    {
        // Comes before the insert, so a refused request stores nothing.
        var secrets = SecretsOf(request);
        // A line without a level is stored as -1. That lies outside 0 to PlainLevel, so
        // ForgetEvents keeps it like a report of a failure. Missing texts become empty because the
        // columns don't allow null.
        database.Execute(
            "INSERT INTO log (time, player, level, message, trace) VALUES (?1, ?2, ?3, ?4, ?5)",
            now,
            player,
            request["logLevel"].Int ?? -1,
            Clean(request["errorMsg"], secrets) ?? "",
            Clean(request["trcString"], secrets) ?? "");
        // With 1500 as the largest id, the rows up to 500 go and 501 to 1500 stay. Ids that
        // ForgetEvents has freed in between still count, so fewer than KeptRows rows can remain.
        database.Execute("DELETE FROM log WHERE id <= (SELECT max(id) FROM log) - ?1", KeptRows);
        return [];
    }

    public static List<ClientEvent> Events(Database database) => database.Rows(
        "SELECT player, name, st1, st2, st3, value FROM events ORDER BY id",
        row => new ClientEvent(row[0] as long?, row[1] as string, row[2] as string, row[3] as string, row[4] as string, row[5] as long?));

    public static List<RemoteLogLine> Log(Database database) => database.Rows(
        "SELECT player, level, message, trace FROM log ORDER BY id",
        row => new RemoteLogLine(row[0] as long?, row.GetInt32(1), row.GetString(2), row.GetString(3)));

    // The event's field m_info isn't stored: it holds the device id, which is enough to log in.
    static JsonObject AddEvents(Database database, DateTime now, long? player, Fields request)
    {
        var secrets = SecretsOf(request);
        // Earlier events of an oversized request would be deleted by the trimming below anyway, so
        // they aren't inserted at all.
        foreach (var item in request["events"].Items.TakeLast(KeptRows))
        {
            database.Execute(
                "INSERT INTO events (time, player, name, st1, st2, st3, value) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)",
                now,
                player,
                Clean(item["name"], secrets),
                Clean(item["st1"], secrets),
                Clean(item["st2"], secrets),
                Clean(item["st3"], secrets),
                item["value"].Long);
        }
        // Runs once after the loop, so the table can exceed KeptRows for a moment.
        database.Execute("DELETE FROM events WHERE id <= (SELECT max(id) FROM events) - ?1", KeptRows);
        return [];
    }

    // Reports from before a login have no player. They may be this player's, so they are deleted too.
    static JsonObject ForgetEvents(Call call)
    {
        call.Database.Execute("DELETE FROM events WHERE player = ?1 OR player IS NULL", call.Player.Id);
        // Lines above PlainLevel or below 0 stay, even if they are this player's own.
        call.Database.Execute(
            "DELETE FROM log WHERE level BETWEEN 0 AND ?2 AND (player = ?1 OR player IS NULL)", call.Player.Id, PlainLevel);
        call.Backup.EraseDeleted(call.Database);
        call.Tell(new ConsentRefused());
        return [];
    }

    /// <summary>
    /// Returns the ids to blank out. Missing ones are dropped, because Replace throws on an empty
    /// search text. One that is longer than LongestSecret refuses the whole report.
    /// </summary>
    static string[] SecretsOf(Fields request)
    {
        string[] secrets = [.. SecretKeys.Select(key => request["applicationInfo"][key].Text ?? "").Where(secret => secret != "")];
        return secrets.All(secret => secret.Length <= LongestSecret) ? secrets : throw new Refusal("The sender's ids are too long.");
    }

    /// <summary>
    /// Replaces first and cuts afterwards: the other way round, a secret that crosses the limit
    /// would lose its end, no longer match, and leave its beginning in the text. With the secret
    /// "abc", "id=abc" becomes "id=***". A missing text stays null.
    /// </summary>
    static string? Clean(Fields field, string[] secrets)
    {
        var text = secrets.Aggregate(field.Text, (cleaned, secret) => cleaned?.Replace(secret, "***"));
        return text?.Length > LongestText ? text[..LongestText] : text;
    }
}
