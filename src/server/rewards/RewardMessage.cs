/*
 * Turns a reward that was already added to the player's totals into the JSON for the client.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// The numbers go out as giftType, so changing one changes what the client reads.
/// </summary>
public enum Gift
{
    Shield = -1,
    Coins = 1,
    ExtraMoves = 2,
}

/// <summary>Tells the client of a reward that it has already been given.</summary>
public sealed record RewardMessage(int Id, Gift Gift, long Amount, long AmountAfter, int UpdateCount, int[] Bets, string? CouponSource)
{
    internal JsonObject ToJson()
    {
        // The last case serves shields but would also catch any gift added later, so a new kind
        // needs its own line.
        var counter = Gift switch
        {
            Gift.Coins => "vexoCoinsUpdateCount",
            Gift.ExtraMoves => "movesUpdateCount",
            _ => "shieldsUpdateCount",
        };
        return new JsonObject
        {
            ["id"] = Id,
            ["giftType"] = (int)Gift,
            ["amount"] = Amount,
            ["amountAfter"] = AmountAfter,
            [counter] = UpdateCount,
            ["isSuccess"] = true,
            ["couponSource"] = CouponSource,
            ["moveOptions"] = Wire.List(Bets),
            ["numberOfAvailableBuildingToBuild"] = 0,
        };
    }
}
