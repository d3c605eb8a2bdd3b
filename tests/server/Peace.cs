using System.Text.Json.Nodes;

namespace Gemtide.Testing;

/// <summary>Changes the content so that raids, and prizes of missions and tournaments, don't disturb tests of other things.</summary>
static class Peace
{
    public static void Keep(string file, JsonObject json)
    {
        if (file == "raids")
            (json["raiders"]!["afterHours"], json["raiders"]!["strikeBackChance"]) = (new JsonArray(), 0);
        if (file == "missions")
        {
            foreach (var mission in json["rounds"]!.AsArray().SelectMany(round => round!.AsArray()))
                mission!["count"] = (int)mission["count"]! * 1000;
        }
        if (file == "tournament")
        {
            foreach (var task in json["tasks"]!.AsArray().SelectMany(panel => panel!.AsArray()))
                task!["count"] = (int)task["count"]! * 1000;
        }
        if (file != "game")
            return;

        // Without attack and steal packs, the total chance of a pack is lowered, so that each of the other kinds drops as often as in the
        // real game.
        var board = json["board"]!;
        var packs = board["packs"]!.AsArray();
        var all = packs.Sum(pack => (int)pack!["weight"]!);
        packs.RemoveAll(pack => (string?)pack!["kind"] is "Attack" or "Steal");
        board["packChancePerMove"] = (double)board["packChancePerMove"]! * packs.Sum(pack => (int)pack!["weight"]!) / all;
    }
}
