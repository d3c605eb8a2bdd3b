using Vexo.Analytics;
using Vexo.App;
using Vexo.UI;
using Zentro.Services;
using Product = Zentro.Services.IAP;

namespace Feature.Sales;

/// <summary>
/// Carries out a purchase: the server registers it, the store takes the payment, and the server delivers the goods when it gets the
/// receipt. The command reports at most one failure. If the goods arrive after a failure, the player still gets them.
/// </summary>
public sealed class PurchaseItemCommand(SaleType saleType, PurchaseData purchaseData) : HttpCommand
{
    const string _commandName = nameof(PurchaseItemCommand);

    static PurchaseItemCommand? _running;
    static InGameMessagePanel? _failureToast;

    readonly LoginSession _session = LoginSession.Current;
    readonly long _buyer = GameManager.GetUserId();
    Action<PurchaseResponse>? _onPurchaseCompletedCallback;
    PurchaseInProgressPopup? _purchasePopup;
    Product? _product;
    bool _hasEnded;

    public override string FailureText => $"Error in '{HttpAPICommands.VERIFY_PURCHASE_REQUEST}', ex -> ";

    public override string EmptyText => $"Response is NULL in '{HttpAPICommands.VERIFY_PURCHASE_REQUEST}'!";

    static SaleService Sales => SaleService.Instance;

    /// <summary>The callback runs when the purchase has succeeded. The popup that started the purchase may be closed by then.</summary>
    public PurchaseItemCommand WithPurchaseCompletedCallback(Action<PurchaseResponse>? callback) =>
        this.With(() => _onPurchaseCompletedCallback = callback);

    public HttpCommand WithPurchaseFailedCallback(Action? callback) => WithFailedResponseCallback(callback);

    protected override void InternalExecute()
    {
        // Only one purchase runs at a time. Two purchases of the same product would overwrite each other's callbacks.
        if (_running != null)
        {
            _onFailedResponseCallback?.Invoke();
            return;
        }

        _running = this;

        // A message about an earlier, failed purchase would seem to be about this one.
        _failureToast?.DestroyObject();
        purchaseData.priceAtCurrency = Sales.GetProductLocalPrice(purchaseData.GetProductID());
        purchaseData.currency = Sales.GetProductLocalCurrency(purchaseData.GetProductID());
        if (Sales.IsPurchaseProgressAvailable())
            _purchasePopup = PurchaseInProgressPopup.Open();
        GameManager.SetBlockPauseTimeOut(true);

        // Without canBeSendTwice, this command would reuse an earlier request that is still under way, and get the answer for another
        // purchase.
        var request = new PurchaseRequest { purchaseData = purchaseData };
        Post<ReceiptRequest>(HttpAPICommands.VERIFY_PURCHASE_REQUEST, request, HttpRequestType.Cached, OnVerified, canBeSendTwice: true);
    }

    protected override void OnCommandFailed() => HandleFailedResponse();

    protected override void HandleFailedResponse()
    {
        if (_hasEnded)
            return;

        _failureToast = InGameMessagesService.Instance.ShowRefusal("Purchase failed!");
        EndWithoutGoods();
    }

    protected override void ResetCommand()
    {
        _hasEnded = true;
        if (_purchasePopup != null)
            _purchasePopup.ClosePopup();
        _product?.onSuccess -= OnSuccess;
        _product?.onFailed -= OnFailed;
        if (_running != this)
            return;

        _running = null;
        GameManager.SetBlockPauseTimeOut(false);
    }

    void OnVerified(ReceiptRequest opened)
    {
        if (_hasEnded)
            return;

        // The store calls neither onSuccess nor onFailed for a product that it can't sell. So the product is checked first.
        var id = purchaseData.GetProductID();
        var isSold = SaleService.IsIAPInitialized() && Sales.GetProductById(id) is { availableToPurchase: true };
        _product = isSold ? Sales.GetZentroIAP(id) : null;
        if (_product == null)
        {
            VexoLog.LogError($"{_commandName}: Error finding IAP object for ProductID of -> {id}'!");
            HandleFailedResponse();
            return;
        }

        _product.onSuccess = OnSuccess;
        _product.onFailed = OnFailed;
        _product.uniqID = opened.uniqID;
        Sales.Purchase(_product);
    }

    void OnSuccess(Product.PurchaseInfo paid) => new PaidReceipt(_buyer, paid.uniqID!, paid.receipt!)
    {
        Granted = OnGranted,
        Refused = OnRefused,
        Delayed = OnDelayed,
    }.KeepAndSend();

    void OnRefused(string reason)
    {
        // After a relogin, SendLeftovers sends the receipt a second time. The server delivers the goods for the request that reaches it
        // first, and refuses the other one. So this refusal can be ignored.
        if (_session.IsOver)
            return;

        VexoLog.LogError($"{_commandName}: Error in '{HttpAPICommands.EXECUTE_RECEIPT}', ex -> {reason}");
        HandleFailedResponse();
    }

    void OnDelayed()
    {
        if (_hasEnded)
            return;

        VexoLog.LogError($"{_commandName}: Error in '{HttpAPICommands.EXECUTE_RECEIPT}', ex -> no answer; the receipt is kept");
        InGameMessagesService.Instance.ShowSystemMessage("Your purchase is only delayed.\nDon't buy again: your goods will follow.");
        EndWithoutGoods();
    }

    void EndWithoutGoods()
    {
        ResetCommand();
        _onFailedResponseCallback?.Invoke();
    }

    void OnFailed(PurchaseFailureReason reason)
    {
        var level = reason == PurchaseFailureReason.UserCancelled ? VexoLog.LogLevel.Message : VexoLog.LogLevel.Error;
        VexoLog.Log(level, $"{_commandName}: Purchase failed! failure reason is -> {reason}!", null);
        HandleFailedResponse();
    }

    void OnGranted(PurchaseResponse response)
    {
        ResetCommand();
        ClientEventManager.SendEvent(ClientEventManager.Purchase);
        if (saleType == SaleType.Sale)
            Sales.GetSalesHandler().SetSaleData(response.sale);
        else if (saleType == SaleType.CoinStore && response.availablePrizesData.HasContent())
            new ShowGenericCollectPrizesExperiencePopupCommand(response.availablePrizesData).Execute();
        else if (saleType == SaleType.CoinStore)
            VexoLog.LogError($"{_commandName}: Received zero availablePrizes for purchase!");
        _onPurchaseCompletedCallback?.Invoke(response);
    }
}
