using System.Text.Json.Nodes;

namespace Gemtide.Testing;

static class Quiet
{
    /// <summary>A login shows nothing but a tournament's result.</summary>
    public static Action<string, JsonObject> Login => Edits.AtLogin("ChaseTournamentSummary");

    public static Action<string, JsonObject> Play => Login + Edits.NoPacks;
}
