using System.Text.Json.Nodes;

namespace Gemtide.Testing;

static class Quiet
{
    /// <summary>Lets a login show no popup except the result of a tournament.</summary>
    public static Action<string, JsonObject> Login => Edits.AtLogin("ChaseTournamentSummary");

    public static Action<string, JsonObject> Play => Login + Edits.NoPacks;
}
