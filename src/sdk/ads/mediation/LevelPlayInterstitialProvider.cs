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
        LocalMediation.Interstitial.LoadFailed += OnLoadFailed;
    }

    protected override void UnbindEvents()
    {
        base.UnbindEvents();
        LocalMediation.Interstitial.LoadFailed -= OnLoadFailed;
    }

    protected override void OnLoaded(MediatedAd ad)
    {
        NoteLoaded(ad);
        SetState(AdState.Ready);
    }

    protected override void OnClosed(MediatedAd ad)
    {
        base.OnClosed(ad);
        if (IsReady)
            SetState(AdState.Ready);
    }

    void OnLoadFailed(MediationError error)
    {
        LogIronSource("AdLoadFailedEvent", error);
        AvailabilityChanged?.Invoke(false);
        SetState(AdState.PrepareFailed);
    }
}
