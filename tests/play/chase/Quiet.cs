using System.Text.Json.Nodes;
using Gemtide.Server;

namespace Gemtide.Testing;

static class Quiet
{
    /// <summary>A login shows nothing but a tournament's result.</summary>
    public static ServerOptions Login(ServerOptions options) =>
        Edit(options, "user", json => json["popupsFlowSettings"]!["loginPopups"] = new JsonArray("ChaseTournamentSummary"));

    /// <summary>And no packs drop.</summary>
    public static ServerOptions Play(ServerOptions options) =>
        Edit(Login(options), "game", json => json["board"]!["packChancePerMove"] = 0);

    public static ServerOptions Edit(ServerOptions options, string name, Action<JsonObject> edit) => options with
    {
        EditContent = options.EditContent + ((file, json) =>
        {
            if (file == name)
                edit(json);
        }),
    };
}
