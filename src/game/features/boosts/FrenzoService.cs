/*
 * Passes boost data from logins and from collected prizes to the handler of each boost. A handler
 * keeps the data, runs the timer and raises events, to which the side buttons listen. Other code
 * asks here whether a boost is active and what it is worth. Initialize also registers the boosts'
 * popups as steps of the popup flow, and a relogin stops the timers.
 */
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;
using static Vexo.UI.PopupsFlowCommand;

namespace Feature.FrenzoFeatures;

/// <summary>Manages the three boosts, each of which lasts for a limited time.</summary>
public sealed class FrenzoService : SingletonObject<FrenzoService>
{
    readonly List<IFrenzoHandler> _frenzoHandlers = [new BuildFrenzoHandler(), new CoinFrenzoHandler(), new WinFrenzoHandler()];

    protected override void Initialize()
    {
        VexoEventSystem.AppEvents.LoginCompleted += OnLoginCompleted;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnRelogin;
        MatchManager.OnCoinsWonEvent += OnCoinsWon;
        SetGift(AvailablePrizes.WinFrenzo, ApplyWinFrenzo);
        SetGift(AvailablePrizes.CoinFrenzo, ApplyCoinFrenzo);
        SetGift(AvailablePrizes.BuildFrenzo, ApplyBuildFrenzo);
        // If there is nothing to show, the handler calls next at once. Otherwise next becomes the
        // popup's ended callback, so the flow goes on either way.
        SetStep(PopupType.WinFrenzo, (_, next) => TryOpenPopup<WinFrenzoHandler>(next));
        SetStep(PopupType.CoinFrenzo, (_, next) => TryOpenPopup<CoinFrenzoHandler>(next));
        SetStep(PopupType.BuildFrenzo, (_, next) => TryOpenPopup<BuildFrenzoHandler>(next));
    }

    public void ActivateFrenzo<T>(FrenzoDataObject data) where T : IFrenzoHandler
    {
        GetHandler<T>().Initialize(data);
        // Comes after Initialize, so that IsButtonActive already sees the new end date.
        SideButtonsManager.Instance.UpdateButtons();
    }

    public void TryOpenPopup<T>(Action? callback) where T : IFrenzoHandler => GetHandler<T>().TryOpenPopup(callback);

    /// <summary>
    /// Finds the handler by its class, so the list needs an entry for every class that is asked
    /// for.
    /// </summary>
    public T GetHandler<T>() where T : IFrenzoHandler => (T)_frenzoHandlers.Find(static handler => handler is T)!;

    public BuildFrenzoHandler GetBuildFrenzoHandler() => GetHandler<BuildFrenzoHandler>();

    public CoinFrenzoHandler GetCoinFrenzoHandler() => GetHandler<CoinFrenzoHandler>();

    public WinFrenzoHandler GetWinFrenzoHandler() => GetHandler<WinFrenzoHandler>();

    /// <summary>
    /// Guid.Empty means that the boost has no timer, and FrenzoCountdown then shows nothing new.
    /// </summary>
    public Guid GetTimerGuid(FrenzoType type) => HandlerOf(type)?.GetTimerGuid() ?? Guid.Empty;

    public bool IsFrenzoActive(FrenzoType type) => HandlerOf(type)?.IsActive() ?? false;

    /// <summary>
    /// Without data this is 2, the default of CoinFrenzoDataObject, and an ended boost keeps its
    /// number. Ask IsFrenzoActive before multiplying.
    /// </summary>
    public int GetCoinMultiple() => GetCoinFrenzoHandler().GetCoinMultiple();

    public int GetBuildDiscountAmount() => GetBuildFrenzoHandler().GetBuildPercentageDiscount();

    public void PlayCollectCoinEffectOnCoinFrenzo() => GetCoinFrenzoHandler().CollectCoinFromBoardHandler();

    IFrenzoHandler? HandlerOf(FrenzoType type) => type switch
    {
        FrenzoType.WinFrenzo => GetWinFrenzoHandler(),
        FrenzoType.CoinsFrenzo => GetCoinFrenzoHandler(),
        FrenzoType.BuildFrenzo => GetBuildFrenzoHandler(),
        _ => null,
    };

    void ApplyWinFrenzo(Message prize)
    {
        // Skips options that are older than the stored winnings: count 4 against a stored 5 is
        // skipped, 5 against 5 is applied. If Winnings is null, the comparison is false and the
        // options are applied too.
        if (prize.moveOptions is { Length: > 0 } && !(prize.movesUpdateCount < DataLayer.Instance.Winnings?.movesUpdateCount))
            DataLayer.Instance.UpdateBetOptions(prize.moveOptions);
        // With isNowActivated false, the popup step does not open the explaining popup for a boost
        // that was won as a prize.
        var boost = new FrenzoDataObject { endDate = prize.winFrenzoEndDate, isNowActivated = false };
        ApplyBoost<WinFrenzoHandler>(prize, FeatureType.WinFrenzo, boost);
    }

    void ApplyCoinFrenzo(Message prize) => ApplyBoost<CoinFrenzoHandler>(prize, FeatureType.CoinFrenzo, new CoinFrenzoDataObject
    {
        endDate = prize.coinFrenzoEndDate,
        coinMultiplierDiscount = prize.coinMultiplierDiscount,
        isNowActivated = false,
    });

    void ApplyBuildFrenzo(Message prize)
    {
        DataLayer.Instance.UpdateAvailableBuilding(prize.numberOfAvailableBuildingToBuild, prize.vexoCoinsUpdateCount);
        ApplyBoost<BuildFrenzoHandler>(prize, FeatureType.BuildFrenzo, new BuildFrenzoDataObject
        {
            endDate = prize.buildFrenzoEndDate,
            buildingPercentageDiscount = prize.buildingPercentageDiscount,
            isNowActivated = false,
        });
    }

    void ApplyBoost<T>(Message prize, FeatureType button, FrenzoDataObject boost) where T : IFrenzoHandler
    {
        ActivateFrenzo<T>(boost);
        FlyToSideButton(prize, button, count: 1);
    }

    void OnLoginCompleted()
    {
        var user = GameManager.GetUserData()!;
        // A handler rejects data that ends earlier than what it holds, but it accepts null.
        // Without this reset, a boost kept from before until 18:00 would win over login data that
        // says 15:00.
        _frenzoHandlers.ForEach(handler => handler.Initialize(null));
        GetBuildFrenzoHandler().Initialize(user.buildFrenzo);
        GetCoinFrenzoHandler().Initialize(user.coinFrenzo);
        GetWinFrenzoHandler().Initialize(user.winFrenzo);
    }

    void OnCoinsWon(Vector3 place, long amount)
    {
        if (IsFrenzoActive(FrenzoType.CoinsFrenzo))
            PlayCollectCoinEffectOnCoinFrenzo();
    }

    /// <summary>
    /// Deactivate cancels the timers but keeps the data, which the next login replaces.
    /// </summary>
    void OnRelogin() => _frenzoHandlers.ForEach(handler => handler.Deactivate());
}
