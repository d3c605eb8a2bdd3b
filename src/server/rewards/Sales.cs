using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The popup flows ask for their sales. There is no store, so none is ever running.</summary>
internal static class Sales
{
    private static readonly string?[] Triggers = ["loginPopups", "OutOfCoinsPopups", "OutOfMovesPopups"];

    public static JsonObject For(Fields request) => new()
    {
        ["salesData"] = new JsonArray(),
        ["saleTrigger"] = Array.IndexOf(Triggers, request["saleTrigger"].Text) + 1,
    };
}
