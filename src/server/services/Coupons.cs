/*
 * Lets a player trade a coupon's code and type for its prizes. The coupons come from the
 * configured numbers, which are checked for unique codes, while the collected codes are kept in
 * each player's state. Collecting first passes all requirements, then marks the code, then grants
 * the prizes.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <param name="Until">When the coupon expires, in UTC. Without a date it never does.</param>
sealed record Coupon(string Code, string Type, Prize[] Prizes, DateTime? Until = null);

sealed record CouponNumbers(Coupon[] Coupons) : IChecked
{
    public void Check(NumberCheck check)
    {
        // Codes must differ even between types, because a player's state records the code alone.
        check.That(Coupons.DistinctBy(coupon => coupon.Code).Count() == Coupons.Length, "coupons: a code comes twice.");
        check.That(Coupons.All(coupon => coupon.Prizes.Length > 0), "coupons: each needs a prize.");
    }
}

sealed class CouponState
{
    public List<string> Collected { get; set; } = [];
}

/// <summary>Gifts that come with a link or a notification. Each player can collect each of them once.</summary>
sealed class Coupons(CouponNumbers numbers) : IFeature
{
    const string CouponSource = "notificationGift";

    public void Map(FeatureMap map)
    {
        map.State<CouponState>("coupons");
        map.Command("coupon/collect_notification_gift", Collect);
    }

    JsonObject Collect(Call call)
    {
        var (code, type) = (call.Request["vc_coupon"].Text, call.Request["coupon_type"].Text);
        var coupon = Array.Find(numbers.Coupons, coupon => coupon.Code == code && coupon.Type == type);
        var collected = call.State<CouponState>().Collected;
        call.Require(coupon is not null, "There is no such coupon.");
        // Without a date the comparison with null is false, so the coupon passes.
        call.Require(!(coupon.Until < call.Now), "This coupon has expired.");
        call.Require(!collected.Contains(coupon.Code), "This coupon has been collected.");
        call.Require(!call.Terms.IsTutorial, "Coupons can be collected after the tutorial.");
        // One unusable prize refuses the whole coupon. As nothing has been marked yet, the player
        // can try again later.
        call.Require(
            Array.TrueForAll(coupon.Prizes, prize => Catalogue.CanUse(call, prize.Gift)),
            "You can't use this gift yet.\nOpen its link again later.");

        collected.Add(coupon.Code);
        // Fit adjusts the prizes to this player before they are granted.
        call.Grant(Catalogue.Fit(call, coupon.Prizes), CouponSource, Delivery.Pushed);
        return new JsonObject { ["isSuccess"] = true, ["coupon_type"] = coupon.Type };
    }
}
