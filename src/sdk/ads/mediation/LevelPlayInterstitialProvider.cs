/*
 * Turns the events of LocalMediation.Interstitial into provider states and log lines. The handlers
 * for opening, failed shows, clicks and closing log the event and hand over to the base class,
 * while those for loading set the state themselves. A load leads to Ready and a failed load to
 * PrepareFailed, the two ways out of the Preparing state that Prepare sets.
 */
using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

public sealed class LevelPlayInterstitialAdResult(string placement) : InterstitialAdResult(placement), ILevelPlayAdResult
{
    public MediatedAd? adInfo { get; set; }
}

public sealed class LevelPlayInterstitialProvider() : LevelPlayFullscreenProvider<IInterstitialAdResult>(LocalMediation.Interstitial)
{
    protected override IInterstitialAdResult CreateResult(string placement) => new LevelPlayInterstitialAdResult(placement);

    protected override string Describe(MediationError error) => error.Description;

    protected override void BindEvents()
    {
        base.BindEvents();
        // UnbindEvents has to remove this same handler, or a provider that has been shut down
        // would still change its state.
        LocalMediation.Interstitial.LoadFailed += OnLoadFailed;
    }

    protected override void UnbindEvents()
    {
        base.UnbindEvents();
        LocalMediation.Interstitial.LoadFailed -= OnLoadFailed;
    }

    protected override void OnLoaded(MediatedAd ad)
    {
        LogIronSource($" I got OnInterstitialAdReadyEvent, state is {State}");
        // NoteLoaded comes first, so ExpectedRevenue is up to date when listeners hear of Ready.
        NoteLoaded(ad);
        SetState(AdState.Ready);
    }

    protected override void OnOpened(MediatedAd ad)
    {
        LogIronSource($" I got OnInterstitialAdOpenedEvent, not triggering the response  adInfo: {ad}");
        base.OnOpened(ad);
    }

    protected override void OnShowFailed(MediationError error)
    {
        LogIronSource($" I got OnInterstitialAdShowFailedEvent, adIndo {error.Ad} code :  {error.Code}, "
            + $"description : {error.Description}");
        base.OnShowFailed(error);
    }

    protected override void OnClicked(MediatedAd ad)
    {
        LogIronSource($" I got OnInterstitialAdClickedEvent  adInfo: {ad}");
        base.OnClicked(ad);
    }

    protected override void OnClosed(MediatedAd ad)
    {
        LogIronSource($" I got OnInterstitialAdClosedEvent adInfo: {ad}");
        base.OnClosed(ad);
        // Another advert may already be loaded. Ready is set after the base handler has run, so
        // that it is the state that remains; in any other state, Show would call Prepare first.
        if (IsReady)
            SetState(AdState.Ready);
    }

    void OnLoadFailed(MediationError error)
    {
        LogIronSource($" I got OnInterstitialAdLoadFailedEvent, code: {error.Code}, description : {error.Description} state is {State}");
        AvailabilityChanged?.Invoke(false);
        SetState(AdState.PrepareFailed);
    }
}
