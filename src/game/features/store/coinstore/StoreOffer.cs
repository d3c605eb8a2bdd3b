/*
 * Holds what the rows and bundles of the store share: filling an offer from a store item, choosing
 * the view for a prize, and the debug text. FreePrizeOffer bypasses SetOffer and calls the
 * protected helpers itself.
 */
using Feature.Sales;
using Vexo.App;

namespace Feature.CoinStore;

public abstract class StoreOffer(string idLabel) : BaseOffer
{
    StoreAvailablePrizeContainer _prizePrefab = null!;
    CardDeckAvailablePrizeContainer _cardDeckPrefab = null!;
    SceneObject _debugContainer = null!;
    Label _debugText = null!;

    public virtual void SetOffer(ResponseStoreItemData item)
    {
        SetBasicOffer(item);
        SetDebugText($"{Blue(idLabel)} {item.price}\n{Blue("Segment Id:")} {item.storePriceId}");
    }

    protected static string Blue(string text) => text.Color(new Color(0, 0, 1));

    protected StoreAvailablePrizeContainer TemplateFor(SaleItem prize) => prize.IsDeck ? _cardDeckPrefab : _prizePrefab;

    protected void SetDebugText(string text)
    {
        // Both conditions must hold for the text to be seen, but it is set in either case.
        _debugContainer.SetActive(GameManager.IsDev() && DevOptions.Current.ShowCoinStoreDebugText);
        _debugText.Text = text;
    }
}
