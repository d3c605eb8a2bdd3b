using System.Text.Json.Nodes;

namespace Gemtide.Testing;

/// <summary>Raids come by chance and by the clock, and wait for taps: tests of other things are played without them.</summary>
static class Peace
{
    public static void Keep(string file, JsonObject json)
    {
        if (file.EndsWith("raids.json"))
            (json["raiders"]!["afterHours"], json["raiders"]!["strikeBackChance"]) = (new JsonArray(), 0);
        if (!file.EndsWith("game.json"))
            return;

        // The other packs drop as often as ever.
        var board = json["board"]!;
        var packs = board["packs"]!.AsArray();
        var all = packs.Sum(pack => (int)pack!["weight"]!);
        packs.RemoveAll(pack => (string?)pack!["kind"] is "Attack" or "Steal");
        board["packChancePerMove"] = (double)board["packChancePerMove"]! * packs.Sum(pack => (int)pack!["weight"]!) / all;
    }
}
