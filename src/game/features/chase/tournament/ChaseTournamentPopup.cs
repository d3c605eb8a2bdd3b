/*
 * Builds the tournament popup from the response handed to InitPopup, which sets up the information
 * panel, bar, chest, timer and art, and then shows either the tasks or the ranking. The round
 * text, the points and the chest's prizes come from the shared data model instead of the argument,
 * so the model has to hold the tournament before the popup opens. The popup closes itself when the
 * timer reaches the end date.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;
using Timer = Vexo.UI.Timer;

namespace Feature.ChaseTournament;

/// <summary>
/// Shows the progress bar of the current round and the prize chest of the final round. Below them are the tasks or, once the first round is
/// completed, the ranking.
/// </summary>
public sealed class ChaseTournamentPopup : PopupBase
{
    const string CHASE_TOURNAMENT_FIRST_OPEN_KEY = "ChaseTournamentFirstOpenKey";
    const float TooltipDelay = 1;

    Animator _roundAnimator = null!;
    Image _lockScrollBar = null!;
    Label _progressionText = null!;
    Label _pointsInfoText = null!;
    Label _roundsText = null!;
    Label _optionalText = null!;
    Timer _timer = null!;
    ChestRewardTooltip _chestRewardTooltip = null!;
    VexoButton _tooltipButton = null!;
    EditorChestComposition _chestObject = null!;
    BarPickup _barPickup = null!;
    StickyLeaderBoard _stickyLeaderBoard = null!;
    ChaseTournamentLeaderboardUserPanel _stickyPanel = null!;
    ChaseTournamentLeaderboardUserPanel _leaderBoardUserPanelPrefab = null!;
    Transform _leaderBoardContainer = null!;
    ChaseTournamentTasks _tasksCategories = null!;
    VexoButton _infoButton = null!;
    ChaseTournamentInformationPopup _infoPopup = null!;
    Image _bigCurrencyIconImage = null!;
    Image _backgroundImage = null!;
    Image _bigGiftOpenImage = null!;
    Image _bigGiftCloseImage = null!;
    Label _debugEventText = null!;

    static ChaseTournamentDataModel Data => ChaseTournamentService.Data;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        // The popup data must be a ChaseTournamentResponse; an object of another type throws here.
        var tournament = (ChaseTournamentResponse)popupData!;
        _infoPopup.InitInfoPopup(tournament);
        _infoButton.AddListener(_infoPopup.OpenInfoPopup, resetButton: true);
        SetBar(tournament);
        SetChest(tournament);
        _timer.WithTimerName("ChaseTournamentPopup Timer").WithOnTimerEndedCallback(ClosePopup).SetTimer(tournament.endDate);
        SetDynamicAssets();
        // Has to come after InitInfoPopup, which deactivates the panel and would hide it again if
        // it ran later.
        TryFirstOpenInformationPopup();
        if (tournament.isLockedRound)
            SetLockRound(tournament);
        else
            SetUnlockedRound(tournament);
    }

    public override void ClosePopup() => ClosePopup("HuntPopup_Outro");

    public override void DestroyPopup()
    {
        ProfileSpritesService.UnloadAssets();
        base.DestroyPopup();
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"ChaseTournamentPopup: There was an exception while trying to initialize the chase tournament popup, ex -> {exception}";

    /// <summary>
    /// The bar's location is in per cent and the fill is a share, so 45 gives 0.45. Once all rounds
    /// are completed, the fill is 1 whatever the location says, the big gift is shown open, and no
    /// small gifts are placed.
    /// </summary>
    void SetBar(ChaseTournamentResponse tournament)
    {
        var isDone = tournament.isCompletedAllRounds;
        _roundsText.Text = Data.GetRoundText() ?? "";
        _progressionText.Text = isDone ? "COMPLETED" : Data.GetPointsBalance() ?? "";
        _lockScrollBar.FillAmount = isDone ? 1 : tournament.locationOnMainBar / BarPickup.MAX_FILL_AMOUNT;
        _bigGiftCloseImage.Object.SetActive(!isDone);
        _bigGiftOpenImage.Object.SetActive(isDone);
        if (!isDone)
            _barPickup.CreatePickup(tournament.rewardsMainBar, tournament.locationOnMainBar);
    }

    void SetChest(ChaseTournamentResponse tournament)
    {
        _chestObject.SetChestByRarity(tournament.lastRoundPrizeChestRarity);
        _chestRewardTooltip.SetRewards(Data.GetLastRoundPrizes() ?? []);
        _chestRewardTooltip.SetTooltipButton(_tooltipButton);
        _chestRewardTooltip.SetAnimationDirection(ChestRewardTooltip.AnimationDirection.Bottom);
        // The tooltip also opens by itself, one second after the chest is set up, without waiting
        // for a tap on its button.
        Jobs.After(TooltipDelay, _chestRewardTooltip.OpenTooltip, Object);
    }

    /// <summary>
    /// The design is null if the design list is missing or the id lies outside it. The texts then
    /// stay blank where the design would fill them, while the images still come from the model's
    /// Art.
    /// </summary>
    void SetDynamicAssets()
    {
        var design = Data.GetEventDesignData();
        _debugEventText.Object.SetActive(GameManager.IsDev());
        _debugEventText.Text = $"Event Name: {design?.eventName}\nEvent DesignId: {Data.GetEventDesignId()}";
        _optionalText.Text = design?.optionalChaseTournamentPopupText ?? "";
        _bigCurrencyIconImage.Dress(Data.Art.BigCurrencyIcon);
        _backgroundImage.Dress(Data.Art.Background);
        _bigGiftCloseImage.Dress(Data.Art.BigGiftClose);
        _bigGiftOpenImage.Dress(Data.Art.BigGiftOpen);
    }

    void TryFirstOpenInformationPopup()
    {
        if (ConstStoredPrefs.IsFirstTime(CHASE_TOURNAMENT_FIRST_OPEN_KEY))
            _infoPopup.OpenInfoPopup();
    }

    /// <summary>
    /// A locked round has no ranking yet, so the player sees the tasks and the goal. With 500
    /// points to complete, the text reads "Collect 500 to unlock".
    /// </summary>
    void SetLockRound(ChaseTournamentResponse tournament)
    {
        _roundAnimator.SetTrigger("Locked");
        _pointsInfoText.Text = $"Collect {tournament.totalRoundPointsToComplete} to unlock";
        _tasksCategories.InitTaskCategories(tournament, nameof(ChaseTournamentPopup));
    }

    /// <summary>
    /// Rows appear in the order of the response's list; nothing is sorted here. The player's own
    /// entry is shown twice, as a normal row and in the sticky panel, which is bound to that row
    /// after the loop.
    /// </summary>
    void SetUnlockedRound(ChaseTournamentResponse tournament)
    {
        _roundAnimator.SetTrigger("Unlocked");
        Transform? ownRow = null;
        foreach (var player in tournament.leaderboard ?? [])
        {
            // A missing isCurrentPlayer counts as false, so such a row is never taken for the
            // player's own.
            var data = new ChaseLeaderBoardData
            {
                playerData = player,
                ranking = player.rank,
                points = player.points,
                prizes = player.availablePrizesData,
                isLocalUser = player.isCurrentPlayer == true,
            };
            var row = _leaderBoardUserPanelPrefab.Instantiate(_leaderBoardContainer);
            row.SetUserPanel(data);
            if (!data.isLocalUser)
                continue;

            ownRow = row.Transform;
            _stickyPanel.SetUserPanel(data);
            _stickyPanel.SetAsSticky();
        }

        // If the player isn't in the list, there is no row to follow, and the sticky leaderboard
        // isn't initialized.
        if (ownRow != null)
            _stickyLeaderBoard.WithStickyFrame(_stickyPanel.Object).InitStickyLeaderBoard(ownRow);
    }
}
