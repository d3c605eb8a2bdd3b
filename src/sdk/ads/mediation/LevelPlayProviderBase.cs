/*
 * Carries an advert from Prepare to Show, while subclasses supply the network calls and event
 * handlers. Initialize binds the events and has to come first, because the outcome of Prepare
 * arrives through them. Prepare has LevelPlayUtils start the network before PrepareInternal runs.
 * Show creates the result that the event handlers then fill in through CurrentResult.
 */
using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

/// <summary>The base class of the providers whose adverts come from an advert network.</summary>
public abstract class LevelPlayProviderBase<T> : StateEventBase, IAdUnitProvider<T> where T : class, IAdResult
{
    protected string currentPlacement = AdvertisementsService.DefaultPlacement;

    T? _currentResult;

    public T CurrentResult => _currentResult ??= CreateResult(currentPlacement);
    public Action<bool>? AvailabilityChanged { get; set; }
    public double ExpectedRevenue { get; private set; }
    public abstract bool IsReady { get; }

    public void Initialize()
    {
        BindEvents();
        LevelPlayUtils.FollowConsent();
    }

    // The advert network keeps running when the SDK restarts. Without UnbindEvents, it would go on sending events to this provider.
    public virtual void Deinitialize() => UnbindEvents();

    public void Prepare(string placement)
    {
        Log.Info($"[{TypeName}]: prepare starting (state {State})");
        currentPlacement = placement;
        // The placement has been stored by now even if nothing else happens: after Prepare("shop")
        // on a ready advert, Show("") uses "shop".
        if (IsReady && State != AdState.PreInitialization)
        {
            Log.Info($"[{TypeName}]: Prepare not starting (already in state {State})");
            return;
        }
        SetState(AdState.Preparing);
        if (!LevelPlayUtils.ironSourceInitialized)
            Log.Info($"[{TypeName}]: prepare starting, Initializing IronSource (state {State})");
        // Runs at once if the network is up, otherwise later. The lambda keeps its own placement,
        // so another Prepare in the meantime doesn't change it.
        LevelPlayUtils.EnsureIronSourceIsInitialized(() => PrepareInternal(placement));
    }

    public void Show(string placement)
    {
        Log.Info($"[{TypeName}]: Show starting (state {State})");
        placement = string.IsNullOrEmpty(placement) ? currentPlacement : placement;
        if (State != AdState.Ready)
            Prepare(placement);
        // A new result before each ShowInternal keeps WasClicked of the last show from being
        // carried over.
        _currentResult = CreateResult(placement);
        ShowInternal(placement);
    }

    protected abstract T CreateResult(string placement);

    protected abstract void PrepareInternal(string placement);

    protected abstract void ShowInternal(string placement);

    protected abstract void BindEvents();

    protected abstract void UnbindEvents();

    protected void LogIronSource(string description) => Log.Info($"[{TypeName}:IS] {description}");

    protected void NoteLoaded(MediatedAd ad)
    {
        // An advert without a revenue leaves the previous figure in place: 0.004 followed by null
        // stays 0.004.
        ExpectedRevenue = ad.Revenue ?? ExpectedRevenue;
        AvailabilityChanged?.Invoke(true);
    }

    protected virtual void OnClicked(MediatedAd ad)
    {
        CurrentResult.WasClicked = true;
        SetState(AdState.Clicked);
    }
}
