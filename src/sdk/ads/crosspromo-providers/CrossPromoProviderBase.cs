/*
 * Turns the adverts of CrossPromoService into provider states that a controller can follow.
 * Prepare reports Ready at once or starts a polling task, and Show fetches an advert, subscribes
 * to its events and displays it. The event handlers then fill in CurrentResult before they change
 * the state, so listeners find a complete result. Deinitialize cancels the polling and drops the
 * subscriptions.
 */
using Pelagon.CrossPromo;

namespace Pelagon.Advertisements.CrossPromoProvider;

/// <summary>
/// Offers the publisher's adverts for its own games (cross-promotion) in the same way as the adverts of an advert network.
/// </summary>
public abstract class CrossPromoProviderBase<T>(AdUnit adUnit) : StateEventBase, IAdUnitProvider<T>, ICrossPromoProvider
    where T : class, IAdResult
{
    /// <summary>
    /// In milliseconds, the pause between two checks for an available advert.
    /// </summary>
    const int RetryDelay = 500;

    /// <summary>
    /// The advert fetched by the last Show. It is null before the first Show, if none was
    /// available, and once the advert has been hidden.
    /// </summary>
    protected IAd? currentAd;

    readonly Dictionary<string, string> _trackingParameters = [];
    /// <summary>
    /// Cancelled in Deinitialize, which ends a pending wait and also silences the missing-service
    /// error in IsReady.
    /// </summary>
    readonly CancellationTokenSource _stopped = new();
    string? _currentPlacement;
    T? _currentResult;
    /// <summary>
    /// Starts out completed, so that the first Prepare may begin a wait. Later calls begin another
    /// only when the last one has ended, which keeps it to one polling task at a time.
    /// </summary>
    Task _waitTask = Task.CompletedTask;

    public AdUnit AdUnit => adUnit;
    public double ExpectedRevenue => 0;

    public T CurrentResult
    {
        get
        {
            if (_currentResult is null)
                Log.Info($"[{TypeName}] Creating result");
            // Created on first use and then kept, so that all handlers of one showing write to the
            // same object.
            return _currentResult ??= CreateResult(_currentPlacement ?? AdvertisementsService.DefaultPlacement);
        }
    }

    public bool IsReady
    {
        get
        {
            if (Service is null && !_stopped.IsCancellationRequested)
                Log.Error("[Advertisements:CrossPromoProvider] No Cross-Promotion service found.");
            return Service?.IsAdAvailable(adUnit) ?? false;
        }
    }

    static CrossPromoService? Service => Core.GetService<CrossPromoService>();

    public void Initialize() { }

    public void Deinitialize()
    {
        _stopped.Cancel();
        Unsubscribe();
    }

    /// <summary>
    /// A key that is added again replaces its earlier value.
    /// </summary>
    public void AddTrackingParameter(string key, string value) => _trackingParameters[key] = value;

    public void Prepare(string placement)
    {
        if (Service is not { } service)
        {
            Log.Error($"[{TypeName}:Prepare] No cross promo service sound, aborting");
            return;
        }
        service.PrepareQueues();
        Log.Info($"[{TypeName}:Prepare] placement : {placement}");
        if (_currentPlacement != null && _currentPlacement != placement)
            Log.Info($"[{TypeName}:Prepare] CrossPromo Placement changed");
        _currentPlacement = placement;
        if (IsReady)
            SetState(AdState.Ready);
        else if (_waitTask.IsCompleted)
            (_waitTask = WaitForAdReady(_stopped.Token)).Forget();
        else
            Log.Info($"[{TypeName}:{TypeName}:Prepare] Wait for Ad task was not null (still waiting).");
    }

    public virtual void Show(string placement)
    {
        if (_currentPlacement != null && _currentPlacement != placement)
            Log.Info($"[{TypeName}:Show] CrossPromo Placement changed : was {_currentPlacement} new {placement}");
        Log.Info($"[{TypeName}:Show] CrossPromo showing ad");
        // Must come before GetAndSubscribeAd, which requests the advert for this placement.
        // CurrentResult uses it as well.
        _currentPlacement = string.IsNullOrEmpty(placement) ? AdvertisementsService.DefaultPlacement : placement;
        // Makes the next read of CurrentResult create a new object, so the outcome of an earlier
        // advert doesn't carry over.
        _currentResult = null;
        if (GetAndSubscribeAd() is not { } ad)
        {
            Log.Error($"[{TypeName}:{TypeName}:Show] No ad to show");
            SetState(AdState.ShowFailed);
            return;
        }
        foreach (var (key, value) in _trackingParameters)
            ad.AddTrackingParam(key, value);
        // Set before Show, because an event raised during that call may already move the state on
        // to Showing or ShowFailed.
        SetState(AdState.WillShow);
        ad.Show();
    }

    protected abstract T CreateResult(string placement);

    protected virtual void OnHiddenHandler()
    {
        CurrentResult.WasSuccess = true;
        // Has to run before currentAd is cleared, since Unsubscribe reaches the advert through
        // that field.
        Unsubscribe();
        currentAd = null;
        SetState(AdState.Finished);
    }

    protected void OnAdShownHandler()
    {
        CurrentResult.WasSuccess = true;
        Log.Info($"[{TypeName}:{TypeName}:OnAdShownHandler] ");
        SetState(AdState.Showing);
    }

    // Needs no time-out, because the code that calls Prepare stops waiting after a while.
    async Task WaitForAdReady(CancellationToken token)
    {
        Log.Info($"[{TypeName}:{TypeName}:StartWaitTask] Starting task.");
        Log.Info($"[{TypeName}:WaitForAdReady] Starting wait for ad, state is {State}, isReady={IsReady}");
        SetState(AdState.Preparing);
        // Checks first and waits afterwards. With a delay of 500 ms, the message for pass 1 comes
        // after about 500 ms and the one for pass 3 after about 1500 ms; later passes are silent.
        for (var pass = 0; !IsReady; pass++)
        {
            if (pass is 1 or 3)
                Log.Info($"[{TypeName}:WaitForAdReady] Waiting for ad.");
            await Until.Passed(RetryDelay, token);
        }
        Log.Info($"[{TypeName}:{TypeName}] WaitForAdReady completed, ad is ready. isReady= {IsReady}");
        // Show may have been called during the wait. Setting Ready then would overwrite the state
        // of an advert that is on its way or on screen.
        if (State is not (AdState.WillShow or AdState.Showing or AdState.Clicked))
            SetState(AdState.Ready);
    }

    IAd? GetAndSubscribeAd()
    {
        // Releases the previous advert first, so its late events can't change the new result. If
        // the service returns the same advert again, this also prevents its handlers from running
        // twice.
        Unsubscribe();
        currentAd = Service?.GetAd(adUnit, _currentPlacement);
        Log.Info($"[{TypeName}] Getting and subscribing ad. New ad exists ? {currentAd != null}");
        currentAd?.Shown += OnAdShownHandler;
        currentAd?.ShowFailed += OnFailedToShowHandler;
        currentAd?.Clicked += OnClickedHandler;
        currentAd?.Hidden += OnHiddenHandler;
        return currentAd;
    }

    void Unsubscribe()
    {
        currentAd?.Shown -= OnAdShownHandler;
        currentAd?.ShowFailed -= OnFailedToShowHandler;
        currentAd?.Clicked -= OnClickedHandler;
        currentAd?.Hidden -= OnHiddenHandler;
    }

    void OnFailedToShowHandler()
    {
        Log.Info($"[{TypeName}:{TypeName}:OnFailedToShowHandler] ");
        (CurrentResult.WasSuccess, CurrentResult.ErrorDescription) = (false, $"[{TypeName}] Failed to show Ad");
        Unsubscribe();
        SetState(AdState.ShowFailed);
    }

    void OnClickedHandler()
    {
        CurrentResult.WasClicked = true;
        SetState(AdState.Clicked);
    }
}
