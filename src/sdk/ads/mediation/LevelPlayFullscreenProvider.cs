/*
 * Translates the events of one mediated fullscreen unit into provider states and results, for
 * kinds of advert that cover the screen. Subclasses supply the reaction to a finished load and the
 * wording of errors. A normal showing goes through WillShow, Showing and Finished.
 */
using Pelagon.StandIns;

namespace Pelagon.Advertisements.LevelPlay;

/// <summary>
/// The results used with LevelPlayFullscreenProvider must implement this, because its handlers cast
/// CurrentResult to it and would throw otherwise.
/// </summary>
public interface ILevelPlayAdResult
{
    MediatedAd? adInfo { get; set; }
}

public abstract class LevelPlayFullscreenProvider<T>(MediatedFullscreen unit) : LevelPlayProviderBase<T>, IPlacementCap
    where T : class, IAdResult
{
    public override bool IsReady => unit.IsLoaded;

    public bool IsCapped(string placement) => unit.CappedPlacements.Contains(placement);

    protected override void PrepareInternal(string placement)
    {
        // An advert that is already loaded is reported at once, as no load is started that could
        // raise Loaded.
        if (IsReady)
            SetState(AdState.Ready);
        else
            unit.Load();
    }

    protected override void ShowInternal(string placement)
    {
        // Only logged: the call still goes on to the unit.
        if (!IsReady)
            Log.Info($"[{TypeName}:ShowInternal] IronSource {unit.Format} is not ready while calling show!");
        SetState(AdState.WillShow);
        unit.Show(placement);
    }

    protected override void BindEvents()
    {
        unit.Loaded += OnLoaded;
        unit.Opened += OnOpened;
        unit.ShowFailed += OnShowFailed;
        unit.Clicked += OnClicked;
        unit.Closed += OnClosed;
    }

    /// <summary>
    /// Must mirror BindEvents, or a handler left behind would keep changing this provider's state.
    /// </summary>
    protected override void UnbindEvents()
    {
        unit.Loaded -= OnLoaded;
        unit.Opened -= OnOpened;
        unit.ShowFailed -= OnShowFailed;
        unit.Clicked -= OnClicked;
        unit.Closed -= OnClosed;
    }

    protected abstract void OnLoaded(MediatedAd ad);

    protected abstract string Describe(MediationError error);

    protected virtual void OnClosed(MediatedAd ad) => SetState(AdState.Finished);

    protected virtual void OnOpened(MediatedAd ad)
    {
        (CurrentResult.WasSuccess, ((ILevelPlayAdResult)CurrentResult).adInfo) = (true, ad);
        SetState(AdState.Showing);
    }

    protected virtual void OnShowFailed(MediationError error)
    {
        (CurrentResult.WasSuccess, CurrentResult.ErrorDescription) = (false, Describe(error));
        ((ILevelPlayAdResult)CurrentResult).adInfo = error.Ad;
        SetState(AdState.ShowFailed);
    }
}
