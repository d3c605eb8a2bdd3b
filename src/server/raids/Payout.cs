using System.Text.Json.Nodes;

namespace Gemtide.Server;

static class Payout
{
    /// <summary>The answer to an attack or a steal, after the player has been given the coins.</summary>
    public static JsonObject Of(Call call, long coins) => new()
    {
        ["vexoCoinsDelta"] = coins,
        ["vexoCoins"] = call.Player.Coins.Total,
        ["vexoCoinsUpdateCount"] = call.Player.Coins.UpdateCount,
        ["numberOfAvailableBuildingToBuild"] = call.Buildable,
    };
}
