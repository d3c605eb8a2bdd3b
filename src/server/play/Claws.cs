using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

sealed class ClawState
{
    public bool HasMovedSinceLogin { get; set; }

    /// <summary>The messages of what a claw has paid since the last move.</summary>
    public JsonArray? Paid { get; set; }
}

/// <summary>A claw pack's prize is drawn when the client asks for it.</summary>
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

    // One claw between two moves; asking again repeats the answer, so a late copy never uses up a second.
    JsonObject Collect(Call call)
    {
        var claw = call.State<ClawState>();
        if (claw.Paid is null && call.Player.Claws is [var amount, ..])
        {
            call.Player.Claws.RemoveAt(0);

            // The pack's popup pays out what is pushed. A claw left from an earlier session has no popup: the answer pays.
            var delivery = claw.HasMovedSinceLogin ? Delivery.Pushed : Delivery.Answered;
            var prize = call.Random.Draw(Catalogue.Goods(call, prizes)).Times(amount);
            claw.Paid = call.Grant(Catalogue.OfUse(call, prize), CouponSource, delivery);
        }
        return new JsonObject { ["isSuccess"] = claw.Paid is not null, ["messages"] = claw.Paid?.DeepClone() ?? new JsonArray() };
    }
}
