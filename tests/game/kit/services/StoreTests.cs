/*
 * Exercises the store from offer to ownership: packs paid in currency or by watching an advert,
 * queued offers, the life counter and the saved item counts. Pack and Row build the goods and the
 * store row that several tests share, while PackOffer and Notice are offers whose outcome is easy
 * to read. Most checks tap the real interface, let simulated time pass and then compare PlayerData
 * with what is on screen. StoreData is also tested by itself, without a host.
 */
using Zentro;
using Zentro.ComposedPages;
using Zentro.Store;
using ZMatchThree.Meta;

namespace Gemtide.Game.Tests.Kit;

public sealed class StoreTests
{
    [Fact]
    public void A_locked_good_offers_three_packs_that_unlock_it_and_the_offer_closes_on_buying() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var reef = new StoreGood { ID = "reef" };
        StoreItem.storage.items.AddRange([
            Pack("KegPack", 40, order: 2), Pack("MalletPack", 10, order: 0),
            Pack("ShufflePack", 1, order: 3), Pack("HarpoonPack", 999, order: 1)]);
        PlayerData.inventory.EarnItems("Shells", 50);
        reef.SetupLockButton(Row(host));
        host.Tap("buy");
        host.Pass(1);
        host.Picture("kit-offer");

        var cards = host.Find("Popup").GetAllInChildren<StoreGoodButton>();
        // The offer sorts by offerOrder and stops at three, so ShufflePack with order 3 is left
        // out. With 50 Shells the prices 10 and 40 can be paid but 999 cannot, which gives true,
        // false, true.
        Assert.Equal(["MalletPack", "HarpoonPack", "KegPack"], cards.Select(card => card.Name));
        Assert.Equal([true, false, true], cards.Select(card => card.buy!.active));
        // The pixel is taken before the first tap so that the second lands on the same spot even
        // when the button is going away. Only one purchase may be charged: 50 - 10 = 40.
        var buy = host.PixelOf(cards[0].buy!.Object);
        host.Tap(buy);
        host.Tap(buy);
        host.Pass(1);
        Assert.Equal((true, 40, null), (reef.HasAccess(), PlayerData.inventory.GetItemCount("Shells"), host.Shown("Popup")));

        // The store asks for a confirmation if the player already owns a part of the pack.
        var larger = Pack("both", 30, order: 0);
        larger.unlocks.Add("cave");
        larger.OnClick();
        host.Pass(1);
        // The click alone buys nothing, because reef is owned already; the tap on the dialog's
        // button completes the purchase and takes 40 - 30 = 10.
        Assert.False(larger.IsOwned());
        host.Tap("Popup/panel/ComposedButton");
        Assert.Equal((true, 10), (larger.IsOwned(), PlayerData.inventory.GetItemCount("Shells")));
        // Both packs unlock reef, but the key is listed once. Reading from a clone shows that
        // access keys survive copying.
        Assert.Equal(["reef", "cave"], PlayerData.store.Clone().GetAllAccessKeys());
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void A_pack_for_an_advert_is_offered_when_one_is_ready_and_given_when_it_ends() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var pack = new StorePackRewardedVideo { ID = "ad", unlocks = ["reef"], items = [new StorePackItemCount { itemID = "Keg" }] };
        var (row, adverts) = (Row(host), FakeAdverts.Start());
        // The row is built by a refresh action, so its button can appear once an advert becomes
        // ready without the test building the row again.
        UIRefresh.Add(new UIRefreshAction(() => pack.SetupBody(row)));
        UIRefresh.Invoke();
        Assert.Null(host.Shown("buy"));

        adverts.Ready = true;
        host.Pass(1.1f);
        host.Tap("buy");
        // Starting the advert gives nothing yet; the reward comes with the Finish callback. The
        // pack item sets no count, and 100 Kegs arrive.
        Assert.Equal(0, PlayerData.inventory.GetItemCount("Keg"));
        adverts.Finish!();
        Assert.Equal((100, "OWNED", null), (PlayerData.inventory.GetItemCount("Keg"), row.noAction!.Text, host.Shown("buy")));
    });

    [Fact]
    public void Queued_offers_come_first_and_then_only_those_that_are_ready() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var pack = Pack("pass", 0, order: 0);
        StoreItem.storage.items.Add(pack);
        var queued = new Notice { parameters = UXOffer.Parameters.OrderOnly };
        Offer.storage.items.AddRange([queued, new PackOffer { packID = "pass" }, new PackOffer { packID = "KegPack" }, new PackOffer()]);

        UXOffer.Order(queued);
        UXOffer.ShowOffer();
        host.Pass(1);
        // The notice was added as OrderOnly and ordered explicitly, so it is shown ahead of the
        // stored offers.
        Assert.IsType<InfoPage>(ComposedPage.ByID("Offer")!.GetCurrentPage());
        UXOffer.ShowOffer();
        pack.Redeem();
        UXOffer.ShowOffer();
        // The second call shows the offer for the pass pack, which is not yet owned. After Redeem
        // that offer is no longer ready and the third call logs nothing, so the line appears once.
        Assert.Equal(["offer pass"], host.Log.Where(line => line.StartsWith("offer")));
    });

    [Fact]
    public void The_bar_and_the_popup_count_down_to_the_next_life_until_a_refill() => Isolated.Run(() =>
    {
        using var host = new KitHost();
        var lives = Integration.Get<LifeSystem>()!;
        var bar = Resources.Load<SceneObject>("levels/Map").GetInChildren<LifeSystemBar>()!.Instantiate(host.Find("canvas").Transform);
        for (var lost = 0; lost < 2; lost++)
        {
            // A life is locked first and then burned, as when a level is started and lost. Two
            // rounds leave three of five lives.
            lives.LockLife();
            lives.BurnLife();
        }

        host.Clock.Advance(TimeSpan.FromMinutes(10));
        ComposedPage.ByID("Popup")!.Show(new NoLifePopup());
        host.Pass(1.5f);
        host.Picture("kit-no-life");
        // A life takes 20 minutes, so after 10 the fourth heart is half full and the fifth is
        // empty. The remaining time is just under ten minutes, hence 09:5x, shown once in the bar
        // and once in the popup.
        Assert.Equal([1, 1, 1, 0.5, 0], bar.GetAllInChildren<AnimationSampler>().Select(heart => Math.Round(heart.Time, 1)));
        Assert.Equal(2, Scene.FindAll<Label>().Count(label => label.IsActiveAndEnabled && label.Text.Contains("09:5")));

        lives.AddInfiniteLife(TimeSpan.FromHours(1));
        lives.AddInfiniteLife(TimeSpan.FromHours(1));
        host.Pass(1.5f);
        // The two grants add up to two hours instead of replacing each other; 1.5 seconds have
        // passed since.
        Assert.StartsWith("1:59:5", host.Find("infinite-time").Get<Label>()!.Text);
        Assert.Null(host.Shown("heart"));

        var refill = StoreItem.storage.GetItemByID<StorePack>("LivesPack")!;
        Assert.False(refill.IsOwned());
        refill.Redeem();
        // Redeeming fills the lives up, and these two go beyond the full number. Moving the clock
        // two hours on ends the infinite period, so the bar shows the surplus as +2.
        lives.AddLife(2);
        host.Clock.Advance(TimeSpan.FromHours(2));
        host.Pass(1.5f);
        Assert.Equal((true, "+2"), (refill.IsOwned(), host.Find("extra").Get<Label>()!.Text));
        Assert.Empty(host.Errors);
    });

    [Fact]
    public void The_stores_counts_never_fall_below_zero_and_are_saved()
    {
        var store = new StoreData();
        foreach (var (item, count) in new[] { ("pearl", 3), ("pearl", -5), ("pearl", 2), ("", 4), ("coral", -1) })
            store.AddItem(item, count);

        // The count stops at zero and does not go into debt: 3 - 5 gives 0, and adding 2 gives 2.
        // An empty ID is ignored, and taking from an item that was never held leaves no entry in
        // the saved data.
        Assert.Equal([2, 0, 0], new[] { "pearl", "", "coral" }.Select(store.Clone().GetCount));
        Assert.DoesNotContain("coral", store.ToRaw());
    }

    /// <summary>
    /// Each pack unlocks reef and costs Shells, so tests vary only ID, price and place in the
    /// offer. Savings follow from the order: order 2 gives 0.25.
    /// </summary>
    static StorePackCurrency Pack(string id, int price, int order) => new()
    {
        ID = id,
        iconName = "chest-open",
        unlocks = ["reef"],
        currencyID = "Shells",
        currencyCount = price,
        offerOrder = order,
        savings = order / 8f,
    };

    static StoreGoodButton Row(TestHost host)
    {
        var row = AssetManager.Emit<StoreGoodButton>("StoreRow")!;
        // Without keepWorld the row takes on the canvas's scale and place, and the anchored
        // position then applies within it.
        row.Transform.SetParent(host.Find("canvas").Transform, keepWorld: false);
        row.Rect.AnchoredPosition = new Vector2(0, -700);
        return row;
    }

    /// <summary>
    /// Logs its pack instead of opening a page, so that the log tells which offer was chosen and
    /// how often.
    /// </summary>
    sealed class PackOffer : StorePackOffer
    {
        public override void Show() => Log.Info($"offer {packID}");
    }

    /// <summary>
    /// Is ready at any time, so whether it appears depends on the queue alone; its InfoPage is the
    /// type that the test looks for.
    /// </summary>
    sealed class Notice : UXOfferComposedPage
    {
        public override bool IsReady() => true;

        public override Zentro.ComposedPages.Page GetPage() => new InfoPage("Today only", "Half price");
    }
}
