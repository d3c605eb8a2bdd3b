/*
 * Drives the in-app purchase integration against a local store: one test goes through the
 * confirmation window, the other through price labels and goods that are already owned. Both run
 * inside Isolated.Run and create a KitHost before they fetch the integration. Results arrive
 * through product callbacks that fill local lists or raise a counter, so the order of taps and
 * calls decides what the assertions see.
 */
using Zentro;
using Zentro.Services;

namespace Gemtide.Game.Tests.Kit;

public sealed class PurchaseTests
{
    [Fact]
    public void The_window_sells_once_for_each_confirmation_and_nothing_paid_is_lost() => Isolated.Run(() =>
    {
        using var kit = new KitHost();
        var store = Integration.Get<EngineIAPIntegration>()!;
        Assert.False(store.IsInitialized());
        store.Initialize();
        Assert.True(store.IsInitialized());

        List<IAP.PurchaseInfo> bought = [];
        List<PurchaseFailureReason> failures = [];
        var coins = new ConsumableIAP { ID = "coins", SKU = "pile_of_coins", uniqID = "order 7" };
        (coins.onSuccess, coins.onFailed) = (bought.Add, failures.Add);
        store.iaps.Add(coins);
        ((LocalStore)store.Service).Prices[coins.SKU] = 4.99m;
        // The price is entered in the local store under the SKU; the product takes it over only
        // through this call.
        store.UpdatePrices();
        Assert.Equal("4.99 USD", coins.Price);

        Open();
        kit.Picture("purchase-window");
        store.Purchase(coins);
        kit.Tap("close");
        // The second request fails at once because the window is still open for the first, and
        // closing the window then cancels that first one. Hence this order of the two reasons.
        Assert.Equal([PurchaseFailureReason.ExistingPurchasePending, PurchaseFailureReason.UserCancelled], failures);

        Open();
        kit.Tap("buy");
        Assert.Equal("order 7", Assert.Single(bought).uniqID);
        kit.Pass(0.2f);
        Assert.Null(kit.Shown("PurchaseWindow"));

        Open();
        store.iaps.Clear();
        kit.Tap("buy");
        store.iaps.Add(coins);
        // The tap paid while no product was registered, so the purchase is still undelivered. The
        // first call hands it over and the second must not repeat it: the count goes from 1 to 2,
        // not 3.
        store.InitializePurchasing();
        store.InitializePurchasing();
        Assert.Equal(2, bought.Count);
        Assert.NotEqual(bought[0].receipt, bought[1].receipt);
        Assert.Empty(kit.Errors);

        void Open()
        {
            store.Purchase(coins);
            kit.Pass(1);
        }
    });

    [Fact]
    public void A_label_shows_a_subscriptions_price_with_its_period_and_what_is_owned_already_counts_as_bought() => Isolated.Run(() =>
    {
        using var kit = new KitHost();
        var (store, bought) = (Integration.Get<EngineIAPIntegration>()!, 0);
        var pass = new SubscriptionIAP { ID = "pass", SKU = "pass", PriceValue = 4.5f, PriceCurrency = "EUR" };
        store.iaps.AddRange([pass, new NonConsumableIAP { SKU = "reef", onSuccess = _ => bought++ }]);
        Localization.content["Store/SubscriptionPeriods/P1M"] = "{0} a month";
        var label = Written.Template("""<object><Label /><IAPPriceLabel IAP_ID="pass" /></object>""").Instantiate(null).Get<Label>()!;
        Assert.Equal("4.5 EUR", label.Text);
        pass.SetRawPeriod("P1M");
        UIRefresh.Invoke();
        Assert.Equal("4.5 EUR a month", label.Text);

        ((LocalStore)store.Service).Prices["reef"] = 1;
        ((IStoreListener)store).OnPurchaseFailed(store.Service.Find("reef")!, PurchaseFailureReason.DuplicateTransaction);
        // A duplicate transaction means that the good is owned already, so this failure ends in
        // onSuccess.
        Assert.Equal(1, bought);
    });
}
