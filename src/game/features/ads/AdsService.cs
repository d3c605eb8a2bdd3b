using Pelagon.Advertisements;
using Pelagon.CrossPromo;
using Vexo.App;
using Vexo.UI;
using Core = Pelagon.Core;

namespace Vexo.Services.Ads;

/// <summary>Shows rewarded adverts, and tells the caller whether the player has watched the advert.</summary>
public sealed class AdsService : SingletonObject<AdsService>
{
    public const string defaultPlacement = "default";
    const string _className = nameof(AdsService);
    const float RetrySeconds = 5;

    IRewardedController? _controller;
    string _currentPlacement = "";
    Action<bool>? _adCallback;
    JobHandle? _retry;
    bool _isPending;
    bool _hasLoaded;

    protected override void Initialize()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += AppLoadingCompletedEventHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent += ResetAdCallbacks;
        Core.InitializationSucceeded += TakeController;
        Core.WillDeinitialize += DropController;
        if (Core.IsInitialized)
            TakeController();
    }

    public bool IsAdReady() => DevOptions.Current.DebugAdsStatusFlag ?? _controller is { IsReady: true };

    /// <summary>
    /// Shows an advert, then calls <paramref name="callback"/> with true if the player has watched it, else with false. Only one advert is
    /// shown at a time: a second request gets false at once, or is ignored if it has the same callback.
    /// </summary>
    public void ShowAd(Action<bool>? callback, string placement = defaultPlacement)
    {
        if (_isPending)
        {
            if (callback != _adCallback)
                Guarded.Each(callback, false);
            return;
        }
        (_isPending, _adCallback) = (true, callback);
        if (!IsAdReady())
        {
            ShowFailedHandler();
            PrepareAdForShowing(placement);
        }
        else if (_controller is null)
        {
            FinishedHandler(new RewardedAdResult(placement) { WasSuccess = true });
        }
        else
        {
            VexoLog.Log($"{_className}: ShowAd -> ad ready, showing ad");
            GameManager.SetBlockPauseTimeOut(true);
            _controller.Show(placement);
        }
    }

    public void PrepareAdForShowing(string placement)
    {
        _currentPlacement = placement;
        _retry?.Kill();
        if (_controller is null)
            return;
        var isReady = _controller.IsReady;
        VexoLog.Log($"{_className}: PrepareAdForShowing -> Ad is {(isReady ? "ready to show" : "NOT ready, preparing ad")}");
        if (!isReady)
            _controller.Prepare(AdPrepareHandler, placement);
    }

    public string CurrentPlacement() => _currentPlacement;

    /// <summary>Forgets the callback that was passed to <see cref="ShowAd"/>. An advert that is being shown isn't stopped.</summary>
    public void ResetAdCallbacks() => _adCallback = null;

    public void ShowAdNotAvailableToastMessage() =>
        InGameMessagesService.Instance.ShowRefusal("Ad isn’t available at the moment.\nPlease try again later.");

    // The files of the cross promotion are downloaded after the game has loaded, so that they don't slow its start.
    void AppLoadingCompletedEventHandler()
    {
        _hasLoaded = true;
        Core.GetService<CrossPromoService>()?.PrepareQueues();
        PrepareAdForShowing(defaultPlacement);
    }

    void TakeController()
    {
        _controller = Core.GetService<IAdvertisementsService>()?.GetRewardedController();
        VexoLog.Log($"{_className}: IAdvertisementsService {(_controller is null ? "controller is NULL!" : "Initialized!")}");
        _controller?.Finished += FinishedHandler;
        _controller?.PrepareFailed += ShowFailedHandler;
        _controller?.ShowFailed += ShowFailedHandler;
        if (_hasLoaded)
            AppLoadingCompletedEventHandler();
    }

    void DropController()
    {
        _controller?.Finished -= FinishedHandler;
        _controller?.PrepareFailed -= ShowFailedHandler;
        _controller?.ShowFailed -= ShowFailedHandler;
        _controller = null;
        ShowFailedHandler();
    }

    void AdPrepareHandler(bool isReady)
    {
        if (isReady)
        {
            VexoLog.Log($"{_className}: AdPrepareHandler -> Ad is ready for placement -> {_currentPlacement}");
            return;
        }
        VexoLog.Log($"{_className}: AdPrepareHandler -> Ad is NOT ready for placement -> {_currentPlacement}, "
            + $"preparing ad again in {RetrySeconds} seconds");
        _retry?.Kill();
        _retry = Jobs.After(RetrySeconds, () => PrepareAdForShowing(_currentPlacement));
    }

    void FinishedHandler(IRewardedAdResult result) =>
        Answer(result.WasSuccess, $"FinishedHandler -> Impression {(result.WasSuccess ? "succeeded" : "failed")}");

    void ShowFailedHandler() => Answer(false, nameof(ShowFailedHandler));

    // The callback may show the next advert, so it is called only after all state of the previous advert has been reset.
    void Answer(bool isWatched, string logLine)
    {
        if (!_isPending)
            return;
        (var callback, _adCallback, _isPending) = (_adCallback, null, false);
        GameManager.SetBlockPauseTimeOut(false);
        VexoLog.Log($"{_className}: {logLine}");
        if (!isWatched)
            ShowAdNotAvailableToastMessage();
        Guarded.Each(callback, isWatched);
    }
}
