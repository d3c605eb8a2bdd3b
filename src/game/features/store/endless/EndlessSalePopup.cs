/*
 * Runs the popup of one endless sale, whose id arrives as the popup data. InitPopup looks the sale
 * up in the EndlessSalesHandler and turns its stages into a queue of packages; the head of the
 * queue is the stage on offer. A press goes through HandlePurchase to an ad, a purchase or a free
 * collect. A successful answer reaches OnFinishCollect, which drops the taken packages, appends
 * new ones and unlocks the next head. CatchUp leads there too when the server turns out to be at
 * another stage.
 */
using Feature.CoinStore;
using Vexo.App;
using Vexo.Services;
using Vexo.Services.Ads;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.Sales;

/// <summary>
/// Shows the stages of an endless sale in a row. The player can take only the first one; then the others move up. After the last one the
/// popup closes.
/// </summary>
public sealed class EndlessSalePopup : PopupBase, IPrizeMessageSubscriber
{
    const float UnlockDelay = 1.2f;

    readonly Queue<EndlessSalePackage> _endlessSalePackages = [];
    EndlessSalePackage _salePackagePrefab = null!;
    Transform _salePackageContainer = null!;
    Vexo.UI.Timer _timer = null!;
    Label _timerText = null!;
    Image _backgroundImage = null!;
    Image _headlineTitleImage = null!;
    Label _instructionsText = null!;
    SceneObject _debugContainer = null!;
    Label _debugText = null!;
    /// <summary>
    /// The prize views of the stage that was pressed last. HandlePrize looks here for the place
    /// that an arriving prize belongs to.
    /// </summary>
    List<StoreAvailablePrizeContainer> _takenPrizes = [];
    string _endlessSaleId = "";
    string? _pathId;
    DateTime _endDate;
    /// <summary>
    /// True from the press until the button is given back or OnFinishCollect runs. HandlePrize uses
    /// it to tell the current purchase from an earlier payment.
    /// </summary>
    bool _isTaking;

    bool HasEnded => Clock.UtcNow >= _endDate;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        if (SaleService.Instance.GetEndlessSalesHandler().GetEndlessSaleData((string)popupData!) is not { } sale)
        {
            DestroyPopup();
            return;
        }

        (_endlessSaleId, _pathId, _endDate) = (sale.endlessSaleId, sale.pathId, sale.endDate);
        PrizeMessageService.Instance.SubscribeForMessages(this);
        _timer.SetTimer(sale.endDate).WithOnTimerEndedCallback(OnEnded);
        SetClientData(sale.clientData);
        _debugContainer.SetActive(GameManager.IsDev());
        _debugText.Text = $"Sale Id: {_endlessSaleId}\nSale Path Id: {_pathId}";
        CreatePackages(sale.userStagesForUI, isFirstOpen: true);
    }

    public override void DestroyPopup()
    {
        PrizeMessageService.Instance.Unsubscribe(this);
        base.DestroyPopup();
    }

    public bool CanHandlePrize(Message message) =>
        message.couponSource is ENDLESS_SALE_PURCHASE or ENDLESS_SALE_FREE_COLLECT or ENDLESS_SALE_WATCH_AD_COLLECT;

    public void HandlePrize(Message message)
    {
        if (!message.isHandled)
            PrizeMessageService.Instance.Collect(message, GetRewardTransformByType(message.giftType));

        // Bought prizes that arrive while the player isn't buying a stage belong to an earlier payment. The popup still offers the stage
        // that was paid for, so the stages are fetched again.
        if (message.couponSource == ENDLESS_SALE_PURCHASE && !_isTaking)
            CatchUp(whenLevel: null);
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"{nameof(EndlessSalePopup)}: Error opening popup!, ex -> {exception}";

    /// <summary>
    /// Returns null if no view of the pressed stage shows this type. The views may be destroyed by
    /// the time a late message arrives, hence the null check.
    /// </summary>
    Transform? GetRewardTransformByType(AvailablePrizes giftType) =>
        _takenPrizes.Find(view => view != null && view.GetPrizeType() == giftType)?.Transform;

    void OnEnded()
    {
        _timerText.Text = "Ended";
        // Locking the head is enough, because the packages behind it are created locked.
        if (_endlessSalePackages.TryPeek(out var current))
            current.LockPackage();
    }

    void SetClientData(EndlessSaleClientData? clientData)
    {
        if (clientData == null)
            return;

        GetSaleSpritesCommand.FadeIn(_backgroundImage, clientData.backgroundImageURL);
        GetSaleSpritesCommand.FadeIn(_headlineTitleImage, clientData.headlineTitleImageURL);
        if (!string.IsNullOrEmpty(clientData.instructionsText))
            _instructionsText.Text = clientData.instructionsText;
    }

    void CreatePackages(IEnumerable<UserStagesForUI> stages, bool isFirstOpen)
    {
        foreach (var (index, stage) in stages.Index())
        {
            var package = _salePackagePrefab.Instantiate(_salePackageContainer);
            if (!package.InitPackage(stage))
            {
                DestroyPopup();
                return;
            }

            // Only a fresh popup opens its first stage at once. Packages that are added later stay
            // locked until OnFinishCollect unlocks the head.
            if (isFirstOpen && index == 0)
                package.OpenPackage();
            else
                package.LockPackage();
            package.SetPurchaseButtonCallback(_ => HandlePurchase(package));
            _endlessSalePackages.Enqueue(package);
        }

        // This counts the whole queue, including packages from earlier calls. So the text also
        // appears when a call adds nothing and one stage is left.
        if (_endlessSalePackages.Count == 1)
            _instructionsText.Text = "The last prize of the trail!";
    }

    void HandlePurchase(EndlessSalePackage package)
    {
        SetButton(false);

        // This is set before the request is sent, because the prizes may arrive before the answer.
        _takenPrizes = package.GetPrizeContainers();
        // An ad stage passes through here twice: first to show the ad, then from OnAdEnded to
        // collect. The second pass relies on SetWatched changing the stage's type; otherwise
        // another ad would start.
        if (package.Stage.type == ButtonType.Ads)
        {
            AdsService.Instance.ShowAd(OnAdEnded);
            return;
        }

        TakeEndlessStageCommand take = package.Stage.type == ButtonType.Purchase
            ? new PurchaseEndlessSaleCommand(_endlessSaleId, _pathId, package.Stage)
            : new CollectEndlessSaleCommand(_endlessSaleId);
        // A failure doesn't simply give the button back, since the stage may have been taken
        // anyway. The button returns if the server still has the same stage first, or if that
        // question fails too.
        take.WithSuccessCallback(OnFinishCollect).WithFailedResponseCallback(() => CatchUp(whenLevel: () => SetButton(true))).Execute();

        void OnAdEnded(bool isWatched)
        {
            if (!isWatched)
            {
                SetButton(true);
                return;
            }

            package.SetWatched();
            HandlePurchase(package);
        }

        void SetButton(bool state)
        {
            _isTaking = !state;
            // The package may be destroyed while an ad or a request is under way. After the end of
            // the sale the button stays off.
            if (package != null)
                package.ToggleOfferButtonInteraction(state && !HasEnded);
        }
    }

    // Fetches the stages again. The server may already have given the prizes of the current stage, for example if its answer was lost.
    void CatchUp(Action? whenLevel) => new GetEndlessSaleCommand(_endlessSaleId) { IsAwaited = false }
        .WithResponseCallback(sale =>
        {
            _pathId = sale.pathId;
            SaleService.Instance.GetEndlessSalesHandler().UpdateEndlessSaleStages(_endlessSaleId, sale.userStagesForUI);
            // An empty list from the server gives null here, which equals no index, so
            // OnFinishCollect runs and closes the popup.
            if (_endlessSalePackages.TryPeek(out var head) && head.Stage.stageIndex == sale.userStagesForUI.FirstOrDefault()?.stageIndex)
                whenLevel?.Invoke();
            else
                OnFinishCollect(sale.userStagesForUI);
        })
        .WithFailedResponseCallback(whenLevel)
        .Execute();

    void OnFinishCollect(List<UserStagesForUI> stages)
    {
        _isTaking = false;
        if (IsDestroyed)
            return;

        if (stages is not [var current, ..])
        {
            ClosePopup();
            return;
        }

        // If an answer was lost, the server may be more than one stage ahead of this popup.
        while (_endlessSalePackages.TryPeek(out var head) && head.Stage.stageIndex != current.stageIndex)
            _endlessSalePackages.Dequeue().CollectPackage();
        // The packages that are left match the start of the list, so only the rest is new. With
        // stages 3, 4, 5 in the queue and the answer 4, 5, 6, stage 3 is dropped, two packages
        // remain, and stages[2..] adds stage 6. Math.Min keeps the range valid if the server sends
        // fewer stages than are queued.
        CreatePackages(stages[Math.Min(_endlessSalePackages.Count, stages.Count)..], isFirstOpen: false);
        if (!HasEnded && _endlessSalePackages.TryPeek(out var next))
            Jobs.After(UnlockDelay, next.UnlockingPackage, next);
    }
}
