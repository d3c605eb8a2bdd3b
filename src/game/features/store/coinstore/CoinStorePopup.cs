/*
 * Builds the coin store from the sections named in the design, and sells their items. InitPopup
 * hides the offers and requests each section, and OnSectionReceived adds the offers as the answers
 * arrive. The last answer sets up the pages, requests the free prizes and fades the offers in.
 * Offers of both kinds share _allOffersList, through which their buttons are switched off while a
 * purchase or a collection is running. A completed purchase or a prize message that is shown here
 * closes the store.
 */
using Feature.Sales;
using Vexo.Analytics;
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CoinStore;

/// <summary>The coin store. It shows bundles as pages, single items as rows, and the free prizes last.</summary>
public sealed partial class CoinStorePopup : PopupBase, IPrizeMessageSubscriber
{
    const string _className = nameof(CoinStorePopup);
    const float FadeSeconds = 0.5f;
    const float AnimationsDelay = 1;

    readonly List<BaseOffer> _allOffersList = [];
    BundleOffer _bundleOfferPrefab = null!;
    SingleItemOffer _singleItemOfferPrefab = null!;
    CategorySeparator _categorySeparatorPrefab = null!;
    PageView _bundlePagesView = null!;
    Transform _bundleContainer = null!;
    Transform _offersContainer = null!;

    /// <summary>
    /// Contains the rows of the free prizes. While it is still empty, it is copied to make the containers for the rows of the other
    /// sections.
    /// </summary>
    SceneObject _singleItemsContainer = null!;
    CanvasGroup _offersCanvasGroup = null!;
    SceneObject _loader = null!;
    /// <summary>
    /// Sections whose answer is still to come. The store stays hidden behind the loader until this
    /// reaches 0.
    /// </summary>
    int _awaitedSections;

    static SaleService Sales => SaleService.Instance;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _offersCanvasGroup.Alpha = 0;
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SetStoreCategories(GameManager.GetManagerDesignEngine()?.CoinStoreDesign?.storeCategories);
        ClientEventManager.SendEvent(ClientEventManager.OpenStore);
    }

    public override void ClosePopup() => ClosePopup("CoinStore_Outro");

    public override void DestroyPopup()
    {
        PrizeMessageService.Instance.Unsubscribe(this);
        base.DestroyPopup();
        // AnnounceGift does nothing unless IsDestroyed is true, so it comes after the base call.
        AnnounceGift();
    }

    public bool CanHandlePrize(Message message) => message.couponSource is FREE_PRIZES or AD_PRIZES or COIN_STORE_PURCHASE;

    public void HandlePrize(Message message)
    {
        // Bought prizes also come with the server's answer to the receipt. They are shown when that answer arrives, so this message is
        // ignored.
        if (message.couponSource == COIN_STORE_PURCHASE)
            message.isHandled = true;
        // This also covers the purchase marked above. The store then stays open until
        // HandlePurchase gets its completed callback.
        if (message.isHandled)
            return;

        new ShowGenericCollectPrizesExperiencePopupCommand(message).Execute();
        ClosePopup();
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"{_className}: Error initiating coin store popup!, ex -> {exception}";

    static StoreType ParseStoreType(string name)
    {
        // TryParse also accepts numbers: "7" would parse to a value without a name, which
        // IsDefined rejects. "None" parses too, but stands for no section, so it is refused as
        // well.
        if (Enum.TryParse(name, out StoreType type) && Enum.IsDefined(type) && type != StoreType.None)
            return type;

        VexoLog.LogError($"{_className}: Could not parse StoreType of -> {name}!");
        return StoreType.None;
    }

    void SetStoreCategories(List<string>? storeCategories)
    {
        if (storeCategories.IsNullOrEmpty())
        {
            VexoLog.LogError(
                $"{_className}: List of store categories names is empty!, check out ManagerDesignEngine -> CoinStoreDesign in Mongo.");
            return;
        }

        // Unknown names are dropped before counting, since no answer would ever come for them.
        // With one good and one unknown name, the store waits for one section.
        var sections = storeCategories.ConvertAll(ParseStoreType).FindAll(type => type != StoreType.None);
        // Set before the first request, so that an early answer can't bring the count to 0 while
        // other sections are still to be requested.
        _awaitedSections = sections.Count;
        foreach (var type in sections)
            Sales.RequestCoinStoreData(type, _ => OnSectionReceived(type), End);
    }

    void OnSectionReceived(StoreType type)
    {
        // The answer may arrive after the player has closed the store, when the views must not be
        // touched any more.
        if (IsDestroyed || Sales.GetCoinStoreHandler().GetStoreDataByType(type) is not { } section)
            return;

        SetStoreCategoryItems(section);
        // With two sections, the first answer takes the count from 2 to 1 and stops here. The
        // second takes it to 0 and goes on.
        if (--_awaitedSections > 0)
            return;

        // PageView counts its pages here, so the bundles of all sections have to be in place.
        _bundlePagesView.SetUp();
        // Requested only now because the rows of free prizes go into _singleItemsContainer itself.
        // Earlier, they could be copied into the containers of other sections.
        RequestFreePrizes();
        _loader.SetActive(false);
        _offersCanvasGroup.TweenAlpha(1, FadeSeconds);
        Jobs.After(AnimationsDelay, PlayOffersAnimations, Object);
    }

    void SetStoreCategoryItems(StoreData section)
    {
        if (section.storePrices.Count == 0)
        {
            VexoLog.LogError($"{_className}: No items exist in store type {section.storeType}!");
            return;
        }

        if (section.storeType != StoreType.CoinStore_BundlePacks)
            CreateCategorySeparator($"{section.storeType}");

        // Created for the first single item and shared by the others in this section. A section
        // with only bundles gets no empty container.
        Transform? rows = null;
        foreach (var item in section.storePrices.Where(item => item.availablePrizesData.Count > 0))
        {
            // The number of prizes decides, not the section: an item with one prize becomes a row,
            // one with three a bundle. Items without prizes were filtered out above.
            var offer = item.availablePrizesData.Count > 1
                ? _bundleOfferPrefab.Instantiate(_bundleContainer)
                : (StoreOffer)_singleItemOfferPrefab.Instantiate(rows ??= _singleItemsContainer.Instantiate(_offersContainer).Transform);
            offer.SetOffer(item);
            _allOffersList.Add(offer.SetPurchaseButtonCallback(_ => HandlePurchase(item)));
        }
    }

    void PlayOffersAnimations() => _allOffersList.ForEach(offer => offer.PlayAnimations());

    void CreateCategorySeparator(string name) => _categorySeparatorPrefab.Instantiate(_offersContainer).SetCategoryName(name);

    void HandlePurchase(ResponseStoreItemData item)
    {
        // All offers are switched off, so that no second purchase can start meanwhile. Reset
        // switches them on again if this one fails.
        ToggleOffersButtonInteraction(false);
        new PurchaseItemCommand(SaleType.CoinStore, new PurchaseData(COIN_STORE_PURCHASE, item.storePriceId, item))
            .WithPurchaseCompletedCallback(_ => ClosePopup())
            .WithPurchaseFailedCallback(Reset)
            .Execute();
    }

    void Reset() => ToggleOffersButtonInteraction(true);

    void ToggleOffersButtonInteraction(bool state)
    {
        if (!IsDestroyed)
            _allOffersList.ForEach(offer => offer.ToggleOfferButtonInteraction(state));
    }
}
