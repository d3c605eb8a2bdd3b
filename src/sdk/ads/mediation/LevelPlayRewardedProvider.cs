/*
 * Turns the events of LocalMediation.Rewarded into provider states, log lines and the reward flag
 * of the current result. The handlers log first and then pass the event to the base class, except
 * for loading and rewarding, which are dealt with here. A reward changes no state; it is only
 * noted in the result that Show created.
 */
using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

public sealed class LevelPlayRewardedAdResult(string placement) : RewardedAdResult(placement), ILevelPlayAdResult
{
    public MediatedAd? adInfo { get; set; }
}

/// <summary>Doesn't report failed loads, because the code that waits for an advert stops waiting after a while.</summary>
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
        // Must match the subscription in BindEvents, or a provider that has been shut down would
        // still mark results as rewarded.
        LocalMediation.Rewarded.Watched -= OnRewarded;
    }

    protected override void OnLoaded(MediatedAd ad)
    {
        LogIronSource($" I got OnRewardedVideoAvailabilityChangedEvent, adInfo: {ad}");
        NoteLoaded(ad);
        // A load that is reported while an advert is showing or clicked must not overwrite that
        // state, though NoteLoaded has already recorded its revenue and availability. From
        // Finished, a load leads back to Ready without a new Prepare.
        if (State is AdState.Preparing or AdState.Finished)
            SetState(AdState.Ready);
    }

    protected override void OnOpened(MediatedAd ad)
    {
        LogIronSource($" I got OnRewardedVideoAdOpenedEvent adInfo: {ad}");
        base.OnOpened(ad);
    }

    protected override void OnShowFailed(MediationError error)
    {
        LogIronSource($" I got OnRewardedVideoAdShowFailedEvent, code :  {Describe(error)}");
        base.OnShowFailed(error);
    }

    protected override void OnClicked(MediatedAd ad)
    {
        LogIronSource($"I got OnRewardedVideoAdClickedEvent, name = {LocalMediation.RewardName} adInfo = {ad}");
        base.OnClicked(ad);
    }

    protected override void OnClosed(MediatedAd ad)
    {
        LogIronSource($" I got OnRewardedVideoAdClosedEvent adInfo revenue: {ad.Revenue}");
        base.OnClosed(ad);
    }

    void OnRewarded(MediatedAd ad)
    {
        LogIronSource($" I got OnRewardedVideoAdRewardedEvent, amount = {LocalMediation.RewardAmount} "
            + $"name = {LocalMediation.RewardName} adInfo = {ad}");
        // CurrentResult is still the object made by the latest Show, so the flag lands on the
        // advert that was watched.
        CurrentResult.WasRewarded = true;
    }
}
