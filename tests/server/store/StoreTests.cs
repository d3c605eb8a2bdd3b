/*
 * Drives what the shop, the sale pop-ups, the endless sale and the prize wheel give away or sell.
 * A purchase takes two posts: Open asks Verify for a uniqID, then Redeem takes that id with a
 * receipt and pays. Free things go through their own collect endpoints. Much depends on what came
 * before: LogInAtLevel sets level and wheel state, Sale makes a sale count as shown, and Clock
 * decides what has ended or come back.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class StoreTests : ServerFixture
{
    const string Verify = "vexo_store/verify_purchase_request";
    const string Redeem = "vexo_store/excute_recipt";
    const string CollectFree = "vexo_store/collect_free_prizes";
    const string CollectOption = "popup/collect_sale_option";
    const string CollectStage = "popup/collect_endless_stage";
    const string Spin = "rainbow_wheel/spin_wheel";
    const string Handful = "gemtide.handful_of_coins";

    static readonly object Path = new { endlessSalesId = "treasure" };

    long Coins => Server.ReadPlayer().Coins.Total;

    [Fact]
    public async Task A_receipt_pays_once_and_only_the_purchase_of_its_own_player_and_product()
    {
        var before = Coins;
        var (first, second) = (await Open("buyStorePrize", 11, Handful), await Open("buyStorePrize", 11, Handful));
        // None of these failures may use up the purchase, because the same uniqID is paid just
        // below.
        await AssertRefused(Redeem, Receipt(first, "gemtide.hoard_of_coins"));
        await AssertRefused(Redeem, Receipt("unknown", Handful));
        await AssertRefused(Redeem, new { uniqID = first, receipt = "{ not a receipt" });

        var paid = await Post(Redeem, Receipt(first, Handful, "t1"));
        Assert.Equal($"100000 {before + 100000}", Pick(paid, "availablePrizesData.0.amount", "availablePrizesData.0.amountAfter"));
        Assert.Empty(TakePushes());
        // The record of what was paid must outlive a restart: first is refused with a new
        // transaction t2, and the unpaid second with the used transaction t1.
        await Restart();
        await AssertRefused(Redeem, Receipt(first, Handful, "t2"));
        await AssertRefused(Redeem, Receipt(second, Handful, "t1"));

        // For another player, second is not theirs even with the new transaction t3, and t1 stays
        // used even for a purchase they opened themselves.
        await LogIn("another-device");
        await AssertRefused(Redeem, Receipt(second, Handful, "t3"));
        await AssertRefused(Redeem, Receipt(await Open("buyStorePrize", 11, Handful), Handful, "t1"));
    }

    /// <summary>
    /// Several rows are one step from a valid purchase: 11 at the price of Handful opens as
    /// buyStorePrize but not as gift, fresh_breeze buys option 1 of the sale but not option 2, and
    /// stage 2 of the endless sale is refused while the stages before it are uncollected.
    /// </summary>
    [Theory]
    [InlineData("buyStorePrize", 13, Handful)]
    [InlineData("buyStorePrize", 999, Handful)]
    [InlineData("buyStorePrize", 16, "gemtide.deck_of_cards")]
    [InlineData("sale", 0, null)]
    [InlineData("sale", -1, "gemtide.fresh_breeze")]
    [InlineData("sale", 2, "gemtide.fresh_breeze")]
    [InlineData("endlessSale", 2, "gemtide.island_hop")]
    [InlineData("rainbowWheel", 0, "gemtide.premium_wheel")]
    [InlineData("gift", 11, Handful)]
    public async Task No_purchase_opens_at_another_price_or_for_what_is_not_on_offer(string kind, int number, string? price)
    {
        await LogInAtLevel(2);
        // Showing the sale first makes the sale rows fail on their option or price, not because
        // tide was never shown.
        await Sale("OutOfMovesPopups");
        await AssertRefused(Verify, Purchase(kind, number, price));
    }

    [Fact]
    public async Task A_sale_that_was_shown_gives_one_option_and_stays_away_for_some_hours()
    {
        Assert.Null(await Sale("OutOfMovesPopups"));
        await LogInAtLevel(2);
        await AssertRefused(CollectOption, new { saleId = "tide", saleOptionIndex = 0 });
        Assert.Equal("lagoon", await Sale("loginPopups"));
        Assert.Equal("tide", await Sale("OutOfMovesPopups"));

        // The trigger answers with tide twice and then with nothing, so the second answer ends the
        // showing, while the free option can still be collected.
        Assert.Equal("tide", await Sale("OutOfMovesPopups"));
        Assert.Null(await Sale("OutOfMovesPopups"));
        await AssertRefused(CollectOption, new { saleId = "tide", saleOptionIndex = 1 });
        await AssertRefused(CollectOption, new { saleId = "tide", saleOptionIndex = 3 });
        await Post(CollectOption, new { saleId = "tide", saleOptionIndex = 0 });
        Assert.Equal("\"saleAds\"", Pick(Assert.Single(TakePushes()), "readMessagesResult.0.couponSource"));
        await AssertRefused(CollectOption, new { saleId = "tide", saleOptionIndex = 0 });

        // Four hours bring tide back, but right after it the login trigger has nothing; one hour
        // on it gives lagoon, and another hour later sunset.
        Clock.Now += TimeSpan.FromHours(4);
        Assert.Equal("tide", await Sale("OutOfMovesPopups"));
        Assert.Null(await Sale("loginPopups"));
        foreach (var sale in (string[])["lagoon", "sunset"])
        {
            Clock.Now += TimeSpan.FromHours(1);
            Assert.Equal(sale, await Sale("loginPopups"));
        }
        Assert.Null(await Sale("whenever"));
    }

    [Fact]
    public async Task A_sale_whose_preview_was_lost_can_be_taken_once()
    {
        await LogInAtLevel(2);
        Assert.Equal("tide", await Sale("OutOfMovesPopups"));
        // One answer must be enough to collect, and taking the option ends the sale, so the next
        // request gets null instead of a second showing.
        await Post(CollectOption, new { saleId = "tide", saleOptionIndex = 0 });
        await AssertRefused(CollectOption, new { saleId = "tide", saleOptionIndex = 0 });
        Assert.Null(await Sale("OutOfMovesPopups"));
    }

    [Fact]
    public async Task What_was_paid_for_arrives_although_the_sale_has_ended_meanwhile()
    {
        await LogInAtLevel(2);
        await Sale("OutOfMovesPopups");
        // The purchase is opened while the sale runs. An hour later Verify answers with an error,
        // but the uniqID given out before still has to pay.
        var purchase = await Open("sale", 1, "gemtide.fresh_breeze");
        Clock.Now += TimeSpan.FromHours(1);
        Assert.NotNull((await Post(Verify, Purchase("sale", 1, "gemtide.fresh_breeze")))["error"]);

        await Post(Redeem, Receipt(purchase, "gemtide.fresh_breeze"));
        Assert.Equal("80 \"sale\"", Pick(Assert.Single(TakePushes()), "readMessagesResult.0.amount", "readMessagesResult.0.couponSource"));
    }

    [Fact]
    public async Task A_paid_stage_cannot_be_collected_and_two_receipts_for_it_skip_no_other()
    {
        await AssertRefused(CollectStage, Path);
        await LogInAtLevel(2);
        await Post(CollectStage, Path);
        await Post(CollectStage, Path);
        await AssertRefused(CollectStage, Path);

        // Both purchases are opened while stage 2 is current. The first receipt moves the path to
        // stage 3; the second leaves it at 3 but still pays its 150000 coins, hence 300000 in
        // total.
        string[] purchases = [await Open("endlessSale", 2, "gemtide.island_hop"), await Open("endlessSale", 2, "gemtide.island_hop")];
        var before = Coins;
        foreach (var purchase in purchases)
            Assert.Equal("3", Pick(await Post(Redeem, Receipt(purchase, "gemtide.island_hop")), "userStagesForUI.0.stageIndex"));
        Assert.Equal(before + 2 * 150000, Coins);

        // After 49 hours the run is over and no stage can be collected; 24 hours later a login
        // starts again at stage 0.
        Clock.Now += TimeSpan.FromHours(49);
        Assert.Equal("[]", Pick(await LogIn(), "endlessSales"));
        await AssertRefused(CollectStage, Path);
        Clock.Now += TimeSpan.FromHours(24);
        await LogIn();
        Assert.Equal("0", Pick(await Post("popup/get_endless_sale", Path), "userStagesForUI.0.stageIndex"));
    }

    [Fact]
    public async Task The_free_gift_comes_back_after_its_wait_whatever_the_clock_does()
    {
        var gift = new { freePrizeId = 1 };
        await AssertRefused(CollectFree, new { freePrizeId = 7 });
        var due = (DateTime)(await Post(CollectFree, gift))["collectAgainDate"]!;
        await AssertRefused(CollectFree, gift);
        Assert.Equal(due, (DateTime?)(await LogIn())["availableFreePrizeCollectAgainDate"]);

        // Turning the clock back 30 days must neither free the gift nor add those days to the
        // wait: four hours from the new time it is available.
        Clock.Now -= TimeSpan.FromDays(30);
        Assert.Equal("false", Pick(await Post("vexo_store/get_free_prizes"), "freePrizes.0.isAvailableToCollect"));
        Clock.Now += TimeSpan.FromHours(4);
        Assert.Null((await LogIn())["availableFreePrizeCollectAgainDate"]);
        Assert.Null((await Post(CollectFree, gift))["error"]);
    }

    [Fact]
    public async Task The_wheel_gives_a_spin_a_day_and_sells_its_premium_spins_once_after_the_last()
    {
        await AssertRefused(Spin);
        await LogInAtLevel(2, hasSpun: false);
        // A second login on the same day must not add a spin, which is why amountOfSpins is 0
        // after one.
        await LogIn();
        Assert.Equal("0 false \"gemtide.premium_wheel\"", Pick(await Post(Spin), "amountOfSpins", "isUpgradeWheel", "price"));
        await AssertRefused(Spin);

        await Post(Redeem, Receipt(await Open("rainbowWheel", 1, "gemtide.premium_wheel"), "gemtide.premium_wheel"));
        await AssertRefused(Verify, Purchase("rainbowWheel", 1, "gemtide.premium_wheel"));

        Clock.Now += TimeSpan.FromDays(5);
        await LogIn();
        Assert.Equal("0 2 true null", Pick(await Post(Spin), "amountOfSpins", "amountOfUpgradeSpins", "isUpgradeWheel", "price"));
    }

    [Fact]
    public async Task The_premium_wheel_makes_more_of_a_prize_and_no_other_though_coins_have_nothing_to_buy()
    {
        // Level 8 with finished buildings leaves coins without a use, so coin prizes get
        // exchanged. The 300 premium spins feed the loop, which gives many wedges the chance to
        // win.
        Server.ChangePlayer(player =>
        {
            (player.Level, player.State<WheelState>().PremiumSpins) = (8, 300);
            Array.ForEach(player.State<VillageState>().Buildings, building => building.Level = Building.TopLevel);
        });
        for (var spin = 0; spin < 300; spin++)
        {
            var answer = await Post(Spin);
            var wedge = answer["availablePrizesData"]![(int)answer["winningIndex"]!]![0];
            Assert.Equal(Pick(wedge, "giftType"), Pick(answer["readMessagesResult"]![0], "giftType"));
        }
    }

    [Fact]
    public async Task An_endless_sale_opens_at_a_login_without_the_wheel_until_it_has_been_seen()
    {
        Assert.False(Opens(await LogIn()));
        Assert.False(Opens(await LogInAtLevel(2, hasSpun: false)));
        await Post(Spin);
        Assert.False(Opens(await LogIn()));
        Clock.Now += TimeSpan.FromHours(1);
        Assert.True(Opens(await LogIn()));
        // Asking twice completes the showing of tide, and a sale just seen keeps the endless sale
        // closed at the next login.
        Assert.Equal("tide tide", $"{await Sale("OutOfMovesPopups")} {await Sale("OutOfMovesPopups")}");
        Assert.False(Opens(await LogIn()));
        Clock.Now += TimeSpan.FromHours(1);
        Assert.True(Opens(await LogIn()));
        await Post("popup/get_endless_sale", new { endlessSalesId = "treasure" });
        Assert.False(Opens(await LogIn()));

        static bool Opens(JsonNode user) => Pick(user, "popupsFlowSettings.loginPopups").Contains("EndlessSale");
    }

    /// <summary>
    /// Without a given transactionId a new Guid is used, so that a receipt is not refused as a
    /// repeat of an earlier one.
    /// </summary>
    static object Receipt(string uniqID, string productId, string? transactionId = null) =>
        new { uniqID, receipt = JsonSerializer.Serialize(new { productId, transactionId = transactionId ?? $"{Guid.NewGuid()}" }) };

    object Purchase(string storeProductType, int storePriceId, string? price)
    {
        // The path id follows the current run, so that an endless-sale purchase is not turned down
        // for an outdated path.
        var pathId = $"run-{State<EndlessSaleState>().Run}";
        return new { purchaseData = new { storeProductType, storePriceId, price, saleId = "tide", endlessSaleId = "treasure", pathId } };
    }

    async Task<string> Open(string kind, int number, string price) =>
        (string)(await Post(Verify, Purchase(kind, number, price)))["uniqID"]!;

    /// <summary>
    /// Gives null when nothing is on sale and throws when more than one sale comes back. Asking
    /// counts towards the showing, so a call changes what later calls get.
    /// </summary>
    async Task<string?> Sale(string saleTrigger) =>
        (string?)(await Post("popup/get_sales", new { saleTrigger }))["salesData"]!.AsArray().SingleOrDefault()?["saleId"];

    Task<JsonNode> LogInAtLevel(int level, bool hasSpun = true)
    {
        Server.ChangePlayer(player =>
        {
            player.Level = level;
            // A spin dated now means that today's is used up, while default lets the login grant
            // one; so this has to be set before LogIn.
            player.State<WheelState>().LastDailySpin = hasSpun ? Clock.Now.UtcDateTime : default;
        });
        return LogIn();
    }
}
