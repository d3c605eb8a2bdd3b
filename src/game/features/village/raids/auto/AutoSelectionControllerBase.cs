using Vexo.App;
using Vexo.Play;

namespace Feature.Location;

/// <summary>
/// If a raid begins while the board is played automatically, this component plays the raid too: it counts down, makes the player's choice
/// and closes the summary.
/// </summary>
public abstract class AutoSelectionControllerBase : Component
{
    const float CloseSummaryDelay = 1;

    AutoSelectionTimer _autoSelectionTimerPrefab = null!;
    AutoSelectionTimer? _autoSelectionObject;
    SummaryView? _summaryView;
    bool _isAutoActive;

    protected static AppDesignDataObjects.AutoExperienceDesign Design => GameManager.GetAutoExperienceDesign() ?? new();

    public void SetSummary(SummaryView summaryView)
    {
        if (!_isAutoActive)
            return;

        _summaryView = summaryView;
        summaryView.OnFinishSummaryAnimation += CloseSummaryPopup;
    }

    /// <summary>Ends the automatic play of this raid. Called when the player acts.</summary>
    public virtual void CloseAutoSelection()
    {
        ToggleAutoActive(false);
        _summaryView?.OnFinishSummaryAnimation -= CloseSummaryPopup;
        if (_autoSelectionObject != null)
            _autoSelectionObject.CloseSelectionTimer();
    }

    protected void ToggleAutoActive(bool state) => _isAutoActive = state;

    protected void CreateAutoSelection(Action endCallback)
    {
        ToggleAutoActive(true);
        if (MatchManager.Instance.GetButtonState() != BestMoveButton.MoveButtonState.AutoMove)
            return;

        _autoSelectionObject = _autoSelectionTimerPrefab.Instantiate(Transform);
        _autoSelectionObject.InitAutoSelect(Design, endCallback);
    }

    void CloseSummaryPopup() => Jobs.After(CloseSummaryDelay, _summaryView!.CloseSummaryPopup, this);
}
