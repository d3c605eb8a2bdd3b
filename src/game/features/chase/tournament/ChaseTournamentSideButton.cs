/*
 * Keeps the tournament's side button in step with the tournament service and its data model.
 * InitButton subscribes three handlers to static events and then runs two of them directly, so
 * that the button also shows data that arrived earlier. After that, a data update refreshes the
 * rank and the countdown, and a task update sends points flying and may open the widget. When the
 * countdown ends, the tournament is switched off and a request for new data is scheduled.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.Play;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>Shows the player's rank and the time left. The points that the player wins fly to this button.</summary>
public sealed class ChaseTournamentSideButton : SideButtonBase
{
    const float GET_NEXT_CHALLENGE_DELAY = 300;

    ButtonTimerObject _timerObject = null!;
    ChaseTournamentWidget _widget = null!;
    Label _rankText = null!;
    Image _sideButtonIconImage = null!;
    Image _bigGiftIconImage = null!;
    JobHandle? _delayNextChallengeJob;

    public static event Action? OnChaseTournamentSideButtonClickEvent;

    static ChaseTournamentService Service => ChaseTournamentService.Instance;
    static ChaseTournamentDataModel Data => ChaseTournamentService.Data;

    public override bool IsButtonActive() => Service.IsChaseTournamentAvailable();

    public override void InitButton()
    {
        base.InitButton();
        _timerObject.WithTimerName(nameof(ChaseTournamentSideButton)).WithTimerEndedCallback(OnTimerFinished).HideTimer();
        // The three events are static and outlive the button, so each subscription needs its
        // counterpart in OnDestroyed. Without it, a destroyed button would still be called.
        ChaseTournamentService.OnUpdateTaskDataEvent += OpenWidget;
        ChaseTournamentService.OnFinishedDownloadingDynamicImagesEvent += OnFinishedDownloadingDynamicImagesEventHandler;
        ChaseTournamentDataModel.OnChaseTournamentDataUpdateEvent += UpdateData;
        OnFinishedDownloadingDynamicImagesEventHandler();
        UpdateData();
    }

    public override void OnClickSideButton()
    {
        Guarded.Each(OnChaseTournamentSideButtonClickEvent);
        Open(new ShowChaseTournamentPopupCommand().WithCheckIfTournamentExist(!Service.IsTournamentActive()));
    }

    public void UpdateData()
    {
        UpdateRank();
        SetTimer();
    }

    /// <summary>
    /// A missing result and a rank below 1 both fail the pattern and show "-", while rank 3 shows
    /// "3".
    /// </summary>
    public void UpdateRank() => _rankText.Text = Data.GetPlayerRank() is { rank: >= 1 and var rank } ? $"{rank}" : "-";

    public void SetTimer()
    {
        // An end date that has passed leaves the timer as it is, so a late data update can't set a
        // countdown that is already over.
        if (Data.GetEndDate() is var end && end > Clock.UtcNow)
            _timerObject.WithEndDate(end).UpdateTimer();
    }

    /// <summary>
    /// Shows the points that were won, and opens the widget if the player has reached a gift. The copy of this button in the village does
    /// nothing, so that the same gift isn't collected twice.
    /// </summary>
    public void OpenWidget()
    {
        if (Service.GetChaseSideButton() != this)
            return;

        // The design caps the emission: with 250 task points and a maxPointsAmount of 20, the
        // amount is 20.
        var points = new PlayFlyEffectCommand()
            .WithIcon(Data.Art.BigCurrencyIcon)
            .WithEmissionAmount(Math.Min(Data.GetTaskPoints(), GameManager.GetChaseTournamentSettingsDesign().maxPointsAmount));
        new UpdateChaseChallengesCommand()
            .WithFlyEffectCommand(points)
            .WithTargetTransform(Transform)
            .WithReachTargetCallback(() => _button?.PlayButtonAnimation("Catch"))
            .Execute();
        if (Data.CanOpenWidget())
            _widget.OpenWidget(autoCloseWidget: true);
    }

    public void OnTimerFinished()
    {
        Service.ToggleTournamentActive(false);
        // Replaces the job of an earlier countdown, so that two finished countdowns don't lead to
        // two requests.
        _delayNextChallengeJob?.Kill();
        _delayNextChallengeJob = Jobs.After(GET_NEXT_CHALLENGE_DELAY, () => new GetChaseTournamentDataCommand().Execute(), Object);
    }

    public void OnFinishedDownloadingDynamicImagesEventHandler()
    {
        _sideButtonIconImage.Dress(Data.Art.SideButtonIcon);
        _bigGiftIconImage.Dress(Data.Art.BigGiftClose);
    }

    protected override void OnDestroyed()
    {
        ChaseTournamentService.OnUpdateTaskDataEvent -= OpenWidget;
        ChaseTournamentService.OnFinishedDownloadingDynamicImagesEvent -= OnFinishedDownloadingDynamicImagesEventHandler;
        ChaseTournamentDataModel.OnChaseTournamentDataUpdateEvent -= UpdateData;
    }
}
