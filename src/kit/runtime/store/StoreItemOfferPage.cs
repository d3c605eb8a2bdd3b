/*
 * A derived page names its goods in GetGoods, and Building creates a card for each and lets the
 * good fill it through SetupBody. UnlockPackOfferPage sorts by offerOrder, so of five matching
 * packs, the three with the lowest values appear.
 */
using Zentro.ComposedPages;

namespace Zentro.Store;

public sealed class StoreItemComposed : ComposedElement
{
    public StoreGoodButton button = null!;
}

/// <summary>A popup that shows up to three goods as cards.</summary>
public abstract class StoreItemOfferPage(string layoutName) : ComposedPages.Page, IUIRefresh
{
    const int MostCards = 3;

    public bool closeOnBuy;

    StoreGood[]? goods;

    public abstract IEnumerable<StoreGood?> GetGoods();

    public override void Building()
    {
        // The choice is made once, so building the page again shows the same goods even if
        // GetGoods would now differ. Duplicates go before Take and don't use up a card.
        goods ??= [.. GetGoods().NotNull().Distinct().Take(MostCards)];
        // A single good needs no row and is added to the page itself.
        var row = goods.Length > 1 ? AddElement<ComposedContainer>("ComposedHorizontalLayout") : null;
        foreach (var good in goods)
        {
            var card = row ? row.AddElement<StoreItemComposed>(layoutName) : AddElement<StoreItemComposed>(layoutName);
            if (!card)
                return;

            good.SetupBody(card.button);
            if (closeOnBuy)
                card.button.buy?.onClick.Add(OnBuy);
        }
    }

    void OnBuy()
    {
        isActual = false;
        Close();
    }
}

/// <summary>Offers the packs that give the player a certain access key.</summary>
public sealed class UnlockPackOfferPage : StoreItemOfferPage
{
    readonly string unlockKey;

    public UnlockPackOfferPage(string unlockKey, string layoutName) : base(layoutName) => (this.unlockKey, closeOnBuy) = (unlockKey, true);

    public override IEnumerable<StoreGood?> GetGoods() =>
        StoreItem.storage.Items<StorePack>().Where(pack => pack.GetAccessKeys().Contains(unlockKey)).OrderBy(pack => pack.offerOrder);
}
