/*
 * Runs the life of one kind of advert, from preparation through showing to the callbacks, and then
 * prepares the next one. Show requests go through ShowAsync and PrepareAndShow to ShowInternal,
 * which hands over to the current provider. From there the provider drives the rest: its state
 * changes arrive in StateChangedHandler, and a finished or failed show ends in HandleFinish. The
 * base class chooses the provider and subscribes to it. _isCurrentlyShowing blocks calls of
 * Prepare while an advert is up, and the two stored tasks keep overlapping calls from starting the
 * same work twice.
 */
namespace Pelagon.Advertisements;

/// <summary>Shows the adverts of one kind, such as banners.</summary>
public abstract class AdUnitController<T> : AdUnitControllerBase<T>, IAdUnitController<T> where T : class, IAdResult
{
    const string DefaultPlacement = AdvertisementsService.DefaultPlacement;

    /// <summary>
    /// Milliseconds to wait before an advert is prepared again. The wait starts at First, and doubles each time while it is below Last.
    /// </summary>
    static readonly (int First, int Last) RetryDelayIntervalRange = (100, 10000);

    Action<bool>? _prepareResultCallback;
    Action<T>? _finishedCallback;
    /// <summary>
    /// Holds a Ready announcement that came while an advert was showing. RunDelayedExecutions makes
    /// it one frame after the show has ended.
    /// </summary>
    Action? _executeOnFinished;
    Task _prepareTask = Task.CompletedTask;
    Task _showTask = Task.CompletedTask;
    int _retryDelayInterval = RetryDelayIntervalRange.First;
    bool _isCurrentlyShowing;

    public event Action? Ready;
    public event Action? PrepareFailed;
    public event Action? WillShow;
    public event Action? Showing;
    public event Action? ShowFailed;
    public event Action? Clicked;
    public event Action<T>? Finished;

    public Action? Preparing { get; set; }
    public Action<AdState>? StateChanged { get; set; }
    public Action<bool>? AvailabilityChanged { get; set; }

    public bool IsReady
    {
        get
        {
            if (CurrentProvider is null)
            {
                Log.Info($"[{GetType().Name}] isReady returning false, as there is no provider "
                    + "(Selector not called? Or Prepare() not called with auto prepare off, or no providers)");
            }
            return CurrentProvider is { IsReady: true };
        }
    }

    /// <summary>
    /// True if a new advert may replace the one on screen. If false, show requests are ignored while an advert is on screen.
    /// </summary>
    protected virtual bool ShowsOverItself => false;

    string Prefix => $"[Advertisements:{GetType().Name}]";

    public override void Initialize()
    {
        base.Initialize();
        if (prepareOnFinished)
            DelayedPrepare("initialPlacement");
    }

    public void Prepare(Action<bool> prepareCallback, string placement = DefaultPlacement)
    {
        // The callback is added before the check because SendPrepareCallback takes it from this
        // field. If an advert is ready already, it is answered at once and nothing is prepared.
        _prepareResultCallback += prepareCallback;
        if (CurrentProvider is { IsReady: true })
            SendPrepareCallback(true);
        else
            Prepare(placement);
    }

    public void Prepare(string placement = DefaultPlacement)
    {
        if (_isCurrentlyShowing)
        {
            Log.Info($"{Tag()} Prepare was called while showing, is not allowed");
            return;
        }
        currentPlacement = placement;
        if (_prepareTask.IsCompleted)
            (_prepareTask = PrepareInternal(placement, immediate: false)).Forget();
        else
            Log.Info($"{Tag()} Prepare() was already running, doing nothing");
    }

    public void Show(Action<T> resultCallback, string placement = DefaultPlacement)
    {
        Log.Info($"{Prefix} Received Show with callback");
        _finishedCallback += resultCallback;
        Show(placement);
    }

    public void Show(string placement = DefaultPlacement) => ShowAsync(placement).Forget();

    /// <summary>The returned task doesn't wait until the advert is closed.</summary>
    public Task ShowAsync(string placement)
    {
        if (_isCurrentlyShowing && !ShowsOverItself)
            return Task.CompletedTask;
        currentPlacement = placement;
        // A call that arrives while an earlier one is still preparing joins that one, which shows
        // its own placement, so the provider isn't asked to show twice.
        return _showTask.IsCompleted ? _showTask = PrepareAndShow(placement) : _showTask;
    }

    protected virtual void ShowInternal(string placement)
    {
        if (CurrentProvider is not { } provider)
        {
            Log.Info($"{Tag()} Current provider is null (returned from selector {SelectorName}), cannot show.");
            return;
        }
        Log.Info($"{Tag()} Calling Show() using provider '{provider.GetType().Name}'.");

        // This makes Prepare do nothing. Otherwise, a call of Prepare before the advert appears would unsubscribe from the provider's
        // events.
        _isCurrentlyShowing = true;
        Announce(AdState.WillShow, WillShow);
        try
        {
            provider.Show(placement);
        }
        catch (Exception failure)
        {
            Log.Error($"{Tag()} Exception while showing {failure.Message}. Stack {failure.StackTrace}");
            // If the provider reported a failure or the end before it threw, HandleFinish has
            // cleared the flag already. Without this check the end of the show would be handled
            // twice.
            if (_isCurrentlyShowing)
                StateChangedHandler(AdState.ShowFailed);
        }
    }

    protected override void StateChangedHandler(AdState newState)
    {
        switch (newState)
        {
            // While an advert is on screen this matches no case, so the listeners aren't told of a
            // preparation that runs behind it.
            case AdState.Preparing when !_isCurrentlyShowing:
                Announce(newState, Preparing);
                break;
            case AdState.PrepareFailed:
                Announce(newState, PrepareFailed);
                SendPrepareCallback(false);
                DelayedPrepareCall(currentPlacement).Forget();
                break;
            case AdState.Ready:
                _retryDelayInterval = RetryDelayIntervalRange.First;
                if (_isCurrentlyShowing)
                    _executeOnFinished = AnnounceReady;
                else
                    AnnounceReady();
                break;
            case AdState.Showing:
                _isCurrentlyShowing = true;
                Announce(newState, Showing);
                break;
            case AdState.Clicked:
                Announce(newState, Clicked);
                break;
            case AdState.ShowFailed or AdState.Finished:
                HandleFinish(hasFailed: newState == AdState.ShowFailed);
                break;
        }
    }

    void DelayedPrepare(string placement) => Jobs.After(0, () => Prepare(placement));

    async Task PrepareAndShow(string placement)
    {
        try
        {
            // A preparation that is already running is awaited rather than started again. An
            // exception is only logged, and the show still goes on to ShowInternal, which gives up
            // if there is no provider.
            await (_prepareTask.IsCompleted ? _prepareTask = PrepareInternal(placement, immediate: true) : _prepareTask);
        }
        catch (Exception failure)
        {
            Log.Error($"{Tag(nameof(Show))}: Exception while preparing {failure.Message}.");
        }
        // Deinitialize empties Providers, so a show that was still preparing at that time stops
        // here.
        if (Providers.Count > 0)
            ShowInternal(placement);
    }

    void Announce(AdState state, Action? listeners)
    {
        Guarded.Each(StateChanged, state);
        Guarded.Each(listeners);
    }

    void AnnounceReady()
    {
        SendPrepareCallback(true);
        Announce(AdState.Ready, Ready);
    }

    /// <summary>
    /// Empties the field before it calls anyone, so a callback that asks for another preparation
    /// can register for the next answer. The waiting callbacks get one answer each and run before
    /// AvailabilityChanged, which stays registered.
    /// </summary>
    void SendPrepareCallback(bool isReady)
    {
        (var waiting, _prepareResultCallback) = (_prepareResultCallback, null);
        Guarded.Each(waiting + AvailabilityChanged, isReady);
    }

    // Resets the state before it calls the listeners, so that a listener can request the next advert immediately.
    void HandleFinish(bool hasFailed)
    {
        _isCurrentlyShowing = false;
        // The result has to be read while CurrentProvider is still set. Setting it to null below
        // also unsubscribes, so later state changes of this provider are ignored until it is
        // chosen again.
        if (CurrentProvider is not { CurrentResult: var result } provider)
        {
            Log.Error($"{Tag()} Current provider is null");
            return;
        }
        (var waiting, _finishedCallback, CurrentProvider) = (_finishedCallback, null, null);
        result.ProviderType = provider.GetType();
        if (hasFailed)
        {
            (result.WasSuccess, result.ErrorDescription) = (false, $"{result.ErrorDescription} [ShowFailed]");
            Announce(AdState.ShowFailed, ShowFailed);
        }
        Log.Info($"{Prefix} Finished state reached  ({provider.GetType().Name}), result :{result}");
        // The selector hears of the result first, then the lasting listeners, then the callbacks
        // given to Show, which are called once.
        Guarded.Each(currentSelector.OnFinished + Finished + waiting, result);
        Guarded.Each(StateChanged, AdState.Finished);
        RunDelayedExecutions().Forget();
    }

    async Task RunDelayedExecutions()
    {
        await Until.NextFrame();
        Interlocked.Exchange(ref _executeOnFinished, null)?.Invoke();
        await Until.NextFrame();
        await DelayedPrepareCall(currentPlacement);
    }

    async Task DelayedPrepareCall(string placement)
    {
        if (!prepareOnFinished || Providers.Count == 0)
            return;
        // Starting at 100, the waits double to 200, 400 and so on up to 6400 and 12800. There the
        // doubling stops, because 12800 is no longer below 10000. An advert that gets ready sets
        // the wait back to 100. The value is copied because it can change during the wait.
        var delay = _retryDelayInterval;
        await Until.Passed(delay);
        Log.Info($"{Prefix} Retrying prepare after {delay} ms.");
        if (_retryDelayInterval < RetryDelayIntervalRange.Last)
            _retryDelayInterval *= 2;
        Prepare(placement);
    }
}
