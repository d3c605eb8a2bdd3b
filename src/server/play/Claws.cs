using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

internal sealed class Claws(ClawPrize[] prizes, Rewards rewards, Random random)
{
    private const string CouponSource = "matchThreeTableTop";

    /// <summary>Pays one claw between two moves; asking again repeats the answer, so a late copy never uses up a second.</summary>
    public JsonObject Collect(PlayerState player)
    {
        if (player.ClawPaid is null && player.Claws is [var amount, ..])
        {
            player.Claws.RemoveAt(0);
            var prize = random.Draw(prizes);
            player.ClawPaid = rewards.Grant(player, prize.Gift, prize.Amount * amount, CouponSource);

            // The pack's popup pays out what is pushed. A claw left from an earlier session has no popup: the answer pays.
            if (player.HasMovedSinceLogin)
                player.Outbox.AddRange(player.ClawPaid);
        }
        return new JsonObject
        {
            ["isSuccess"] = player.ClawPaid is not null,
            ["messages"] = Wire.List(player.ClawPaid ?? [], message => message.ToJson()),
        };
    }
}
