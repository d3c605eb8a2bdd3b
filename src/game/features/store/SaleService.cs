using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Sales;

/// <summary>Keeps the products and the current offers, and fetches the data of the store's popups, one request at a time.</summary>
public sealed partial class SaleService : SingletonObject<SaleService>
{
    const string _className = nameof(SaleService);

    // Prizes from these sources come in messages of their own. If the popup that should show them has closed by then, the popup for
    // collecting prizes shows them.
    static readonly string[] PushedSources =
    [
        FREE_PRIZES, AD_PRIZES, SALE_PURCHASE, SALE_FREE_COLLECT, SALE_WATCH_AD_COLLECT,
        ENDLESS_SALE_PURCHASE, ENDLESS_SALE_FREE_COLLECT, ENDLESS_SALE_WATCH_AD_COLLECT,
    ];

    readonly Queue<GetSaleItemsCommand> _saleItemsCommandsRequests = [];
    readonly SalesHandler _sales = new();
    readonly EndlessSalesHandler _endlessSales = new();
    readonly CoinStoreHandler _coinStore = new();
    readonly SalesSpritesHandler _sprites = new();
    GetSaleItemsCommand? _requestInFlight;

    protected override void Initialize()
    {
        VexoEventSystem.AppEvents.ForceReloginEvent += OnForceReloginEventHandler;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += PaidReceipt.SendLeftovers;
        PopupsFlowCommand.SetStep(PopupsFlowCommand.PopupType.Sales, ShowRegularSalePopupByDataCommand.ShowSales);
        PopupsFlowCommand.SetStep(PopupsFlowCommand.PopupType.EndlessSale, (_, next) => ShowEndlessSalePopupCommand.ShowAll(next));
        Array.ForEach(PushedSources, PrizeMessageService.Instance.ShowInCollectPopup);
    }

    public SalesHandler GetSalesHandler() => _sales;

    public EndlessSalesHandler GetEndlessSalesHandler() => _endlessSales;

    public CoinStoreHandler GetCoinStoreHandler() => _coinStore;

    public SalesSpritesHandler GetSalesSpritesHandler() => _sprites;

    public bool IsFreeGiftAvailable() => _coinStore.IsFreeGiftAvailable();

    public void SetFreePrizeCollectDate(DateTime? nextCollectDate) => _coinStore.SetCollectPrizeTimer(nextCollectDate);

    public bool IsPurchaseProgressAvailable() => GameManager.GetEnableBySwitchObject() is { purchaseProgressPopup: true };

    public void RequestSaleData(
        string saleId, SaleType saleType, SaleTriggerType trigger, Action<ConvertableObject> onComplete, Action? onFailed) =>
        Enqueue(
            new GetSaleItemsCommand(saleType).WithSaleId(saleId).WithSaleTriggerType(trigger),
            $"Failed getting data for saleId -> {saleId}", onComplete, onFailed);

    public void RequestCoinStoreData(StoreType storeType, Action<ConvertableObject> onComplete, Action? onFailed) => Enqueue(
        new GetSaleItemsCommand(SaleType.CoinStore).WithStoreType(storeType),
        $"Failed getting CoinStore data of type -> {storeType}!", onComplete, onFailed);

    /// <summary>
    /// Stores the server's answer to a request. Called before the request's callbacks, so that they find the new data here.
    /// </summary>
    public void OnSaleItemResponse(ConvertableObject response)
    {
        switch (response)
        {
            case StoreData section:
                _coinStore.Set(section);
                break;
            case EndlessSalePurchaseResponse sale:
                _endlessSales.Set(sale);
                break;
            case GetSalesCommand.SalesDataResponse sales:
                _sales.Set(sales);
                break;
        }
    }

    void Enqueue(GetSaleItemsCommand request, string failureText, Action<ConvertableObject> onComplete, Action? onFailed)
    {
        request.WithResponseCallback(answer =>
        {
            if (End(request))
                onComplete(answer);
        });
        request.WithFailedResponseCallback(() =>
        {
            VexoLog.LogError($"{_className}: {failureText}");
            if (End(request))
                onFailed?.Invoke();
        });
        _saleItemsCommandsRequests.Enqueue(request);
        ProcessNextRequest();
    }

    // Ends the given request and sends the next one. Returns false if the given request isn't the running one, for example after a relogin.
    // Its answer is then ignored.
    bool End(GetSaleItemsCommand request)
    {
        if (_requestInFlight != request)
            return false;

        _requestInFlight = null;
        ProcessNextRequest();
        return true;
    }

    void ProcessNextRequest()
    {
        if (_requestInFlight == null && _saleItemsCommandsRequests.TryDequeue(out _requestInFlight))
            _requestInFlight.Execute();
    }

    void OnForceReloginEventHandler()
    {
        _requestInFlight = null;
        _saleItemsCommandsRequests.Clear();
        _sales.Clear();
        _endlessSales.Clear();
        _coinStore.Clear();
        _sprites.Clear();
    }
}
