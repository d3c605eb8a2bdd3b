/*
 * Tests coupons and the reminder settings through their commands. EditContent gives the first
 * coupon an end and adds a second coupon whose prize opens only at a later level, and the coupon
 * tests depend on both. Refused requests are mixed in to show that they change nothing.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class ServiceTests : ServerFixture
{
    const string Collect = "coupon/collect_notification_gift";

    [Fact]
    public async Task A_coupon_pays_once_and_only_as_what_it_is_and_until_it_expires()
    {
        var welcome = new { vc_coupon = "WELCOME", coupon_type = "gift" };
        // A wrong type, a wrong case and missing fields are all refused without using up the
        // coupon, since the proper request still pays afterwards.
        await AssertRefused(Collect, new { vc_coupon = "WELCOME", coupon_type = "invite" });
        await AssertRefused(Collect, new { vc_coupon = "welcome", coupon_type = "gift" });
        await AssertRefused(Collect);

        await Post(Collect, welcome);
        Assert.Equal(2, Assert.Single(TakePushes())["readMessagesResult"]!.AsArray().Count);
        await AssertRefused(Collect, welcome);

        Clock.Now += TimeSpan.FromDays(2);
        // The first player has already collected this coupon, so only a new one can show that the
        // refusal comes from its end.
        await LogIn("another-device");
        Assert.Contains("expired", (string?)(await Post(Collect, welcome))["error"]);
    }

    [Fact]
    public async Task A_coupon_with_something_that_opens_later_can_be_collected_then()
    {
        var deck = new { vc_coupon = "DECK", coupon_type = "gift" };
        // This refusal must not use up the coupon either, as the same request pays at level 3.
        Assert.Contains("later", (string?)(await AssertRefused(Collect, deck))["error"]);

        Server.ChangePlayer(player => player.Level = 3);
        await Post(Collect, deck);
        Assert.Equal("4", Pick(Assert.Single(TakePushes()), "readMessagesResult.0.giftType"));
    }

    [Fact]
    public async Task Reminders_that_were_switched_off_stay_off_when_the_device_reports_itself()
    {
        await Post("player/toggle_notification_setting", new { isDisabled = true });
        await Post("player/update_notification_setting", new { subscribed = true, pushToken = "here", userId = "7" });
        // The overlong token makes the server refuse the whole request, so subscribed stays true
        // in the check below.
        await AssertRefused("player/update_notification_setting", new { subscribed = false, pushToken = new string('x', 300) });
        await AssertRefused("player/toggle_notification_setting");

        Assert.Equal("true true", Pick(await LogIn(), "notificationSettings.subscribed", "notificationSettings.isDisabled"));
    }

    protected override void EditContent(string file, JsonObject json)
    {
        if (file != "coupons")
            return;

        json["coupons"]![0]!["until"] = "2030-01-02T00:00:00Z";
        json["coupons"]!.AsArray().Add(JsonNode.Parse("""
            { "code": "DECK", "type": "gift", "prizes": [{ "gift": "CardDeck", "amount": 1, "deck": "Blue" }] }
            """));
    }
}
