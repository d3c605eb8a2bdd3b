/*
 * Connects the single mediated banner to the provider states. ShowInternal displays a loaded
 * banner at once; otherwise it sets _showAfterLoad and starts loading, and OnLoaded finishes the
 * job. Hide, Destroy and a failed load clear that flag, which cancels the queued showing.
 */
using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

/// <summary>Always counts as ready. If Show is called before a banner has loaded, the banner appears as soon as it has loaded.</summary>
public sealed class LevelPlayBannerProvider : LevelPlayProviderBase<IBannerAdResult>, IHideableAdProvider, IDestroyableAdProvider
{
    bool _showAfterLoad;

    public override bool IsReady => true;

    static MediatedBanner Unit => LocalMediation.Banner;

    public override void Deinitialize()
    {
        base.Deinitialize();
        Unit.Destroy();
    }

    public void Hide()
    {
        Log.Info("[LevelPlay] Hiding banner");
        // Without this, a banner still loading would appear after it had been hidden.
        _showAfterLoad = false;
        Unit.Hide();
        SetState(AdState.Hidden);
    }

    public void Destroy()
    {
        Log.Info("[LevelPlay] Destroying banner");
        _showAfterLoad = false;
        Unit.Destroy();
        SetState(AdState.Hidden);
    }

    protected override IBannerAdResult CreateResult(string placement) => new BannerAdResult(placement);

    protected override void PrepareInternal(string placement) => Unit.Load();

    protected override void ShowInternal(string placement)
    {
        // A showing is already queued and its load is under way, so a repeated call must not start
        // a second load.
        if (_showAfterLoad && !Unit.IsLoaded)
        {
            Log.Info("[LevelPlay] Banner showing queued already, aborting show (waiting for banner to load)");
            return;
        }
        // Also clears the flag when OnLoaded calls this method: with the flag true and the banner
        // loaded, the check above lets the call through, the flag becomes false and the banner is
        // displayed.
        _showAfterLoad = !Unit.IsLoaded;
        if (_showAfterLoad)
        {
            Log.Info("[LevelPlay] Banner showing queued (preparing first)");
            LevelPlayUtils.EnsureIronSourceIsInitialized(Unit.Load);
            return;
        }
        Log.Info("[LevelPlay] Showing banner with bannerLoaded=true");
        CurrentResult.WasSuccess = true;
        Unit.Display(placement);
        SetState(AdState.Showing);
    }

    protected override void BindEvents()
    {
        Unit.Loaded += OnLoaded;
        Unit.LoadFailed += OnLoadFailed;
        Unit.Clicked += OnClicked;
    }

    protected override void UnbindEvents()
    {
        Unit.Loaded -= OnLoaded;
        Unit.LoadFailed -= OnLoadFailed;
        Unit.Clicked -= OnClicked;
    }

    protected override void OnClicked(MediatedAd ad)
    {
        LogIronSource($" I got BannerAdClickedEvent  {ad}");
        base.OnClicked(ad);
    }

    void OnLoaded(MediatedAd ad)
    {
        LogIronSource($" I got BannerAdLoadedEvent {ad}");
        NoteLoaded(ad);
        CurrentResult.WasSuccess = true;
        // Listeners hear Ready before the queued showing starts, so a queued banner goes through
        // Ready and then Showing.
        SetState(AdState.Ready);
        if (_showAfterLoad)
            ShowInternal(currentPlacement);
    }

    void OnLoadFailed(MediationError error)
    {
        LogIronSource($" I got BannerAdLoadFailedEvent, code: {error.Code}, description : {error.Description}");
        // If the flag stayed true, the check at the top of ShowInternal would turn away each later
        // call, and no new load would start from there.
        _showAfterLoad = false;
        SetState(AdState.ShowFailed);
    }
}
