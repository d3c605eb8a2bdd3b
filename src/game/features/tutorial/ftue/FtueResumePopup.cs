/*
 * Asks a returning player whether to go on with the first tutorial or skip it, and carries out the
 * choice. FTUEService.StartTutorial runs the command, and the popup hides the tutorial while it is
 * open. Closing it brings the tutorial back. The skip button sends a request, and only an accepted
 * answer leads to Skip, which applies the received values and ends the tutorial.
 */
using Feature.FTUE;
using Feature.Location;
using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Vexo.Services.Tutorial;

public sealed class ShowFtueResumePopupCommand() : GetPopupCommand(PopupsPaths.FTUE_RESUME_POPUP)
{
    protected override void InternalExecute()
    {
        // With the switch off the base command isn't run, so no popup is loaded and the tutorial
        // simply goes on.
        if (!FTUEService.GetIsEnableSkipFtuePopup())
            return;

        WithAutoShowPopup();
        base.InternalExecute();
    }
}

public sealed class SkipTutorialResponse : ConvertableObject
{
    public int userLevel { get; set; }
    public long vexoCoins { get; set; }
    public int moves { get; set; }
    public int stars { get; set; }
    public int shields { get; set; }
    public int steal { get; set; }
    public int claw { get; set; }
    public int attack { get; set; }
    public int buildingLevels { get; set; }
}

/// <summary>Shown to a player who has left the game during the tutorial. They can go on with it or skip the rest.</summary>
public sealed class FtueResumePopup : PopupBase
{
    const string _className = nameof(FtueResumePopup);

    VexoButton _skipButton = null!;
    /// <summary>
    /// Set only after the server has accepted the skip, and tells DestroyPopup not to bring the
    /// tutorial back.
    /// </summary>
    bool _shouldSkip;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _skipButton.AddListener(OnSkipTutorialButtonPressed, resetButton: true);
        FTUEService.Instance.ToggleController(false);
    }

    public override void ClosePopup()
    {
        _skipButton.Interactable = false;
        base.ClosePopup();
    }

    public override void DestroyPopup()
    {
        // Also true after a refused skip. Showing the controller again restarts the current slide.
        if (!_shouldSkip)
            FTUEService.Instance.ToggleController(true);
        base.DestroyPopup();
    }

    void OnSkipTutorialButtonPressed()
    {
        // Both buttons are blocked until the answer, so the player can't send a second request or
        // return to a tutorial that the server is about to end.
        _skipButton.Interactable = false;
        ToggleCloseButtonInteraction(false);
        HttpProvider.PostData<SkipTutorialResponse>(HttpAPICommands.SKIP_TUTORIAL, new EmptyRequest(), HttpRequestType.Cached)
            .OnResultReceived(OnSkipResponse)
            .Send();
    }

    void OnSkipResponse(SkipTutorialResponse? response, HttpAPIError? error)
    {
        if (IsDestroyed)
            return;

        // A text in error means that the server refused; null or an empty text means that it
        // accepted.
        if (response is { error: null or "" })
        {
            Skip(response);
        }
        else if (response != null)
        {
            VexoLog.LogError($"{_className} - There is an error with the skip FTUE response : {response.error}");
            InGameMessagesService.Instance.ShowRefusal();
        }
        else
        {
            // The server may have skipped the tutorial although its answer was lost. OnRequestFailed logs in again to find out.
            VexoLog.LogError($"{_className} - There is an error with the http response : {error}");
            TutorialService.OnRequestFailed();
            return;
        }

        ClosePopup();
    }

    void Skip(SkipTutorialResponse totals)
    {
        _shouldSkip = true;
        var data = DataLayer.Instance;
        data.UpdateCoinsAmount(totals.vexoCoins, 0);
        data.UpdateMovesAmount(totals.moves, 0);
        data.UpdateShieldsAmount(totals.shields, 0);
        data.UpdateStarsAmount(totals.stars);
        data.UpdateUserLevel(new() { levelNumber = totals.userLevel });
        FTUEService.InitializeGameplayMissionsBarService();
        // The controller is hidden but still exists, so this call reaches KillFTUE and the final
        // report before the board is set up again.
        FTUEService.Instance.FinishTutorial();
        MatchManager.Instance.InitBoard();
        GameplayBottomUIManager.Instance.PlayUnlockingMoveButtonAnimation();
        if (LocationController.Instance.IsShowingLocation())
            LocationController.Instance.HideLocationView();
    }
}
