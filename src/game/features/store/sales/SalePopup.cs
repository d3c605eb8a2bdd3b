/*
 * Shows one sale from SalesHandler and carries out the player's choice. InitPopup looks up the
 * sale by the id in the popup data, subscribes to prize messages and builds the layout, whose
 * buttons call SalePurchaseClick. From there HandlePurchase shows an advert, collects a free
 * option or starts a payment, while all sale buttons are blocked. Success closes the popup, and
 * failure goes through OnNotTaken, which unblocks them. Prizes arrive separately through
 * HandlePrize, which uses the option taken last as the place they come from.
 */
using Feature.CoinStore;
using Vexo.App;
using Vexo.Services;
using Vexo.Services.Ads;
using Vexo.UI;
using static Feature.Sales.GetSalesCommand;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Sales;

/// <summary>Shows one sale. It closes when the player has taken an option or the sale ends.</summary>
public sealed class SalePopup : PopupBase, IPrizeMessageSubscriber
{
    const string _className = nameof(SalePopup);

    Image _saleBackgroundImage = null!;
    Transform _layoutContainer = null!;
    Vexo.UI.Timer _timerPrefab = null!;
    SingleSalePurchaseLayout _singlePurchaseOfferLayout = null!;
    MultiplePurchaseOffersLayout _multiplePurchaseOfferLayout = null!;
    SceneObject _debugContainer = null!;
    Label _debugText = null!;
    SaleTriggerType _saleTriggerType;
    RegularSaleData _sale = null!;
    /// <summary>
    /// The parent of the clicked button, set on a click. It is null until the player first takes an
    /// option.
    /// </summary>
    Transform? _takenOffer;
    /// <summary>
    /// True from a click until the attempt fails. After a success it stays true, because the popup
    /// then closes without calling ToggleButtons(true).
    /// </summary>
    bool _isTaking;

    /// <summary>
    /// Purchase buttons subscribe themselves when they are created, so one call reaches the buttons
    /// of all options.
    /// </summary>
    public static event Action<bool>? TogglePurchaseButtonsInteractionEvent;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        var data = popupData as ShowRegularSalePopupByDataCommand.SalePopupDate;
        if (data == null)
            VexoLog.LogError($"{_className}: Trying to open SalePopup with wrong popupData object type!");
        // GetSaleData logs a missing sale itself, so just the wrong data type is logged above.
        if (data == null || SaleService.Instance.GetSalesHandler().GetSaleData(data.SaleId) is not { } sale)
        {
            DestroyPopup();
            return;
        }

        (_sale, _saleTriggerType) = (sale, data.SaleTriggerType);
        PrizeMessageService.Instance.SubscribeForMessages(this);
        SetBackground();
        SetOptions();
        if (sale.endDate != default)
            _timerPrefab.Instantiate(_saleBackgroundImage.Transform).SetTimer(sale.endDate).WithOnTimerEndedCallback(ClosePopup);
        _debugContainer.SetActive(GameManager.IsDev());
        _debugText.Text = $"Sale Id: {sale.saleId}\nSale Segment Id: {sale.saleSegmentId}";
    }

    public override void DestroyPopup()
    {
        // This also runs when InitPopup gives up early, before it has subscribed.
        PrizeMessageService.Instance.Unsubscribe(this);
        base.DestroyPopup();
    }

    public bool CanHandlePrize(Message message) => message.couponSource is SALE_PURCHASE or SALE_FREE_COLLECT or SALE_WATCH_AD_COLLECT;

    public void HandlePrize(Message message)
    {
        var prizes = _takenOffer.GetAllInChildren<StoreAvailablePrizeContainer>();
        // A message that is already handled isn't collected again, but it can still close the
        // popup below. If no view shows the gift's type, Collect gets null as the place.
        if (!message.isHandled)
            PrizeMessageService.Instance.Collect(message, prizes.Find(view => view.GetPrizeType() == message.giftType)?.Transform);

        // If the player isn't buying now, these prizes belong to an earlier payment for this sale. A sale ends with the first payment, so
        // the popup closes.
        if (message.couponSource == SALE_PURCHASE && message.couponSourceId == _sale.saleId && !_isTaking)
            ClosePopup();
    }

    /// <summary>
    /// InitPopup can fail before _sale is set, hence the null check.
    /// </summary>
    protected internal override string DescribeInitFailure(Exception exception) =>
        $"{_className}: Error initiating Sale popup! SaleId {_sale?.saleId}) ex -> {exception}";

    /// <summary>Puts the coins last, nearest to the button, and the extra moves second to last.</summary>
    static void SortPrizes(List<SaleItem> prizes)
    {
        // Each kind found is moved to the front and the list is then reversed. For example,
        // [Coins, A, ExtraMoves, B] becomes [ExtraMoves, Coins, A, B], then [Coins, ExtraMoves, A,
        // B] and finally [B, A, ExtraMoves, Coins]. Coins must come last in this array to end up
        // last in the list.
        foreach (var kind in (AvailablePrizes[])[AvailablePrizes.ExtraMoves, AvailablePrizes.Coins])
        {
            if (prizes.Find(prize => prize.giftType == kind) is { } first)
                prizes.Move(first, 0);
        }

        prizes.Reverse();
    }

    void ToggleButtons(bool state)
    {
        _isTaking = !state;
        TogglePurchaseButtonsInteractionEvent?.Invoke(state);
    }

    void SetBackground()
    {
        if (_sale.clientData is { } look)
            GetSaleSpritesCommand.FadeIn(_saleBackgroundImage, look.saleBackgroundImageURL);
        else
            VexoLog.LogError($"{_className}: Missing saleClientData!");
    }

    void SetOptions()
    {
        // The sorting must come before the layouts, which create the prize views in list order. It
        // changes the lists of the stored sale in place, but not the order of the options, so the
        // option indexes stay valid.
        _sale.saleOptions.ForEach(option => SortPrizes(option.availablePrizesData));
        if (_sale.saleOptions is [var only])
            _singlePurchaseOfferLayout.Instantiate(_layoutContainer).InitLayout(only, SalePurchaseClick);
        else
            _multiplePurchaseOfferLayout.Instantiate(_layoutContainer).InitLayout(_sale.saleOptions, SalePurchaseClick);
    }

    void SalePurchaseClick(SalePurchaseButton button)
    {
        ToggleButtons(false);
        _takenOffer = button.Transform.Parent;
        HandlePurchase(button);
    }

    void HandlePurchase(SalePurchaseButton button)
    {
        var index = button.GetOptionIndex();
        switch (button.Type)
        {
            case ButtonType.Ads:
                // The buttons stay blocked during the advert. OnAdEnded either unblocks them or
                // goes on to collect the option.
                AdsService.Instance.ShowAd(isWatched => OnAdEnded(button, isWatched));
                break;
            case ButtonType.Collect:
                var collect = new CollectSaleCommand(_sale.saleId, index, _saleTriggerType);
                // The command is kept in a variable so that the failure callback can read its
                // Refusal, which isn't known until the answer arrives.
                collect.WithSuccessCallback(ClosePopup)
                    .WithFailedResponseCallback(() => OnNotTaken(collect.Refusal, isTold: false))
                    .Execute();
                break;
            case ButtonType.Purchase:
                // The index goes to the server as storePriceId and also picks the option here, so
                // both refer to the same position.
                var data = new SalePurchaseData(SALE_PURCHASE, index, _sale.saleOptions[index])
                {
                    saleId = _sale.saleId,
                    saleSegmentId = _sale.saleSegmentId,
                };
                var purchase = new PurchaseItemCommand(SaleType.Sale, data);
                purchase.WithPurchaseCompletedCallback(_ => OnPurchased())
                    .WithPurchaseFailedCallback(() => OnNotTaken(purchase.Refusal, isTold: true))
                    .Execute();
                break;
            default:
                VexoLog.LogError($"{_className}: Can't handle type of -> {button.Type}!");
                ToggleButtons(true);
                break;
        }
    }

    // After the advert the option is free, so that the player needn't watch another advert if collecting fails. The option is collected
    // even if the popup has closed meanwhile.
    void OnAdEnded(SalePurchaseButton button, bool isWatched)
    {
        if (!isWatched)
        {
            ToggleButtons(true);
            return;
        }

        // The type must change before the next call, or the switch would show another advert.
        button.OverrideType(ButtonType.Collect);
        HandlePurchase(button);
    }

    /// <summary>
    /// A sale that is over closes the popup with a message, even if isTold is true. For other
    /// refusals isTold suppresses the general message, and without a refusal code nothing is shown
    /// here.
    /// </summary>
    void OnNotTaken(RefusalCode? refusal, bool isTold)
    {
        ToggleButtons(true);
        if (refusal == RefusalCode.SaleIsOver)
        {
            // This text also fits if the player has already taken the offer, but the server's answer was lost.
            InGameMessagesService.Instance.ShowRefusal("This offer is over.");
            ClosePopup();
        }
        else if (refusal != null && !isTold)
        {
            InGameMessagesService.Instance.ShowRefusal();
        }
    }

    void OnPurchased()
    {
        // The flow is told to pass over the out-of-coins popup, and the other sale popups are
        // removed, before this one closes.
        PopupsFlowCommand.PassOver(_saleTriggerType, PopupsFlowCommand.PopupType.OutOfCoins);
        PopupManager.RemoveAllPopupsWithType(Popup.PopupTypeEnum.Sales);
        ClosePopup();
    }
}
