/*
 * Takes an email address and a message from a player, checks their lengths and stores them in a
 * table that keeps only the newest entries.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>Stores the players' latest messages to the support team. They are sent to nobody.</summary>
sealed class Support : IFeature
{
    const int MostKept = 200;

    public void Map(FeatureMap map)
    {
        map.Table("CREATE TABLE IF NOT EXISTS support (id INTEGER PRIMARY KEY, player INTEGER, time TEXT, email TEXT, message TEXT)");
        map.Command("social/send_message_support", Keep);
    }

    static JsonObject Keep(Call call)
    {
        // Missing fields become empty text, so the checks below refuse them.
        var (email, message) = (call.Request["email"].Text?.Trim() ?? "", call.Request["msg"].Text?.Trim() ?? "");
        call.Require(email.Length > 0, "email can't be empty");
        call.Require(message.Length >= 5, "the message is too short");
        call.Require(email.Length <= 254 && message.Length <= 2000, "that is too long");
        call.Database.Execute(
            "INSERT INTO support (player, time, email, message) VALUES (?1, ?2, ?3, ?4)", call.Player.Id, call.Now, email, message);
        // Ids grow by one per row, so the newest 200 stay: after id 250, ids up to 50 go. Up to id
        // 200, nothing is deleted.
        call.Database.Execute("DELETE FROM support WHERE id <= (SELECT max(id) FROM support) - ?1", MostKept);
        return Wire.Success();
    }
}
