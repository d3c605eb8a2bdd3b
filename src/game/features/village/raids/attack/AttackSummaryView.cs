/*
 * Shows the result of an attack through the SummaryView it holds. Before it passes the data on, it
 * hides the bottom UI if the tutorial is running, and reports an impression whether it runs or
 * not.
 */
using Feature.FTUE;
using Vexo.Services.Tutorial;

namespace Feature.Location;

public sealed class AttackSummaryView : Component
{
    const int TutorialStep = 7;

    SummaryView _summaryView = null!;

    /// <summary>Hidden during the tutorial, to make room for the tutorial's speech bubble.</summary>
    SceneObject _bottomUIContainer = null!;

    public SummaryView GetSummaryView() => _summaryView;

    public void SetSummaryView(SummaryView.SummaryViewData data)
    {
        _bottomUIContainer.SetActive(!TutorialService.IsFtueRunning);
        FTUEClientEvents.Impression(FTUEClientEvents.ATTACK_SUMMARY, TutorialStep);
        _summaryView.SetSummaryView(data);
    }
}
