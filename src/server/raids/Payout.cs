using System.Text.Json.Nodes;

namespace Gemtide.Server;

static class Payout
{
    /// <summary>The answer to an attack or a steal. The coins must have been given to the player already.</summary>
    public static JsonObject Of(Call call, long coins) => new()
    {
        ["vexoCoinsDelta"] = coins,
        ["vexoCoins"] = call.Player.Coins.Total,
        ["vexoCoinsUpdateCount"] = call.Player.Coins.UpdateCount,
        ["numberOfAvailableBuildingToBuild"] = call.Buildable,
    };
}
