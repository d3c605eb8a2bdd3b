using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

sealed class ClawState
{
    public bool HasMovedSinceLogin { get; set; }

    /// <summary>The messages with the latest claw's prize. Null if no claw has been collected since the last move or login.</summary>
    public JsonArray? Paid { get; set; }
}

/// <summary>Gives the prizes of claws, a kind of card pack. Each prize is drawn when the client asks for it.</summary>
sealed class Claws(Prize[] prizes) : IFeature
{
    const string CouponSource = "matchThreeTableTop";

    public void Map(FeatureMap map)
    {
        map.State<ClawState>("claw");
        map.Command("match_three_game/collect_claw", Collect);
        map.Hear<LoggingIn>((call, _) => Rearm(call.State<ClawState>(), hasMoved: false));
        map.Hear<MovePlayed>((call, _) => Rearm(call.State<ClawState>(), hasMoved: true));
    }

    static void Rearm(ClawState claw, bool hasMoved) => (claw.Paid, claw.HasMovedSinceLogin) = (null, hasMoved);

    // Gives at most one prize between two moves. A second request may be a late copy of the first one, so it gets the same answer.
    JsonObject Collect(Call call)
    {
        var claw = call.State<ClawState>();
        if (claw.Paid is null && call.Player.Claws is [var amount, ..])
        {
            call.Player.Claws.RemoveAt(0);

            // After a move, the client's popup for the pack applies the pushed prize. For a claw left from an earlier session there is no
            // such popup, so the client applies the prize from the answer.
            var delivery = claw.HasMovedSinceLogin ? Delivery.Pushed : Delivery.Answered;
            var prize = call.Random.Draw(Catalogue.Goods(call, prizes)).Times(amount);
            claw.Paid = call.Grant(Catalogue.OfUse(call, prize), CouponSource, delivery);
        }
        return new JsonObject { ["isSuccess"] = claw.Paid is not null, ["messages"] = claw.Paid?.DeepClone() ?? new JsonArray() };
    }
}
