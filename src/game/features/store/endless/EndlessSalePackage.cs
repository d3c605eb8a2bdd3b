using Feature.CoinStore;
using Vexo;

namespace Feature.Sales;

/// <summary>Shows one stage of an endless sale. It is locked until the player has taken all stages before it.</summary>
public sealed class EndlessSalePackage : BaseOffer
{
    const string OPEN = "Open";
    const string LOCKED = "Locked";
    const string COLLECT = "Collect";
    const string UNLOCKING = "Unlocking";

    Animator _packageAnimator = null!;
    Image _backgroundImage = null!;
    Transform _prizesContainer = null!;
    StoreAvailablePrizeContainer _singlePrizeContainer = null!;
    CardDeckAvailablePrizeContainer _singlePrizeCardDeckContainer = null!;
    SceneObject _freePriceObject = null!;
    SceneObject _watchAdObject = null!;
    List<StoreAvailablePrizeContainer> _prizeContainersList = [];

    public UserStagesForUI Stage { get; private set; } = null!;

    /// <summary>Fills the view. Returns false if the stage can't be shown.</summary>
    public bool InitPackage(UserStagesForUI stage)
    {
        Stage = stage;
        if (stage.clientData?.offerColor is not { Length: > 0 } color)
        {
            Vexo.App.VexoLog.LogError($"{nameof(EndlessSalePackage)}: The package offerColor is null or empty, please configure it.");
            return false;
        }

        _backgroundImage.Color = Vexo.Utils.GetColorByHex(color);
        ShowPrice();
        if (stage.type == ButtonType.Purchase)
            SetBasicOffer(stage);
        _prizeContainersList = stage.availablePrizesData.ConvertAll(prize =>
            (prize.IsDeck ? _singlePrizeCardDeckContainer : _singlePrizeContainer).Show(prize, _prizesContainer));
        return true;
    }

    /// <summary>
    /// Called when the player has watched the advert. From then on the stage is free, so the player needn't watch a second advert if
    /// collecting fails.
    /// </summary>
    public void SetWatched()
    {
        Stage.type = ButtonType.Collect;
        ShowPrice();
    }

    public List<StoreAvailablePrizeContainer> GetPrizeContainers() => _prizeContainersList;

    public void OpenPackage() => Enter(OPEN, canBeTaken: true);

    public void LockPackage() => Enter(LOCKED, canBeTaken: false);

    public void CollectPackage()
    {
        Enter(COLLECT, canBeTaken: false);
        Jobs.After(_packageAnimator.GetAnimationDuration("EndlessOffer_Collecting"), Object.Destroy, Object);
    }

    public void UnlockingPackage()
    {
        _packageAnimator.SetTrigger(UNLOCKING);
        Jobs.After(_packageAnimator.GetAnimationDuration("EndlessOffer_Unlocking"), () => ToggleOfferButtonInteraction(true), Object);
    }

    void ShowPrice()
    {
        TogglePurchaseText(Stage.type == ButtonType.Purchase);
        _freePriceObject.SetActive(Stage.type == ButtonType.Collect);
        _watchAdObject.SetActive(Stage.type == ButtonType.Ads);
    }

    void Enter(string trigger, bool canBeTaken)
    {
        _packageAnimator.SetTrigger(trigger);
        ToggleOfferButtonInteraction(canBeTaken);
    }
}
