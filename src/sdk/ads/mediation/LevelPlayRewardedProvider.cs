using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

public sealed class LevelPlayRewardedAdResult(string placement) : RewardedAdResult(placement), ILevelPlayAdResult
{
    public MediatedAd? adInfo { get; set; }
}

/// <summary>It doesn't report a load that fails: whoever waits for it has a time-out.</summary>
public sealed class LevelPlayRewardedProvider() : LevelPlayFullscreenProvider<IRewardedAdResult>(LocalMediation.Rewarded)
{
    protected override IRewardedAdResult CreateResult(string placement) => new LevelPlayRewardedAdResult(placement);

    protected override string Describe(MediationError error) => $"{error.Code} description : {error.Description} adInfo = {error.Ad}";

    protected override void BindEvents()
    {
        base.BindEvents();
        LocalMediation.Rewarded.Watched += OnRewarded;
    }

    protected override void UnbindEvents()
    {
        base.UnbindEvents();
        LocalMediation.Rewarded.Watched -= OnRewarded;
    }

    protected override void OnLoaded(MediatedAd ad)
    {
        NoteLoaded(ad);
        if (State is AdState.Preparing or AdState.Finished)
            SetState(AdState.Ready);
    }

    void OnRewarded(MediatedAd ad)
    {
        LogIronSource("AdRewardedEvent", ad);
        CurrentResult.WasRewarded = true;
    }
}
