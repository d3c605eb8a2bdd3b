/*
 * Turns a tutorial name into a popup and opens it in two stages. InternalExecute picks the popup's
 * asset and hands over to the base command; once that completes, the callback waits for
 * MatchManager to find the board free before it calls Show.
 */
using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Vexo.Services.Tutorial;

/// <summary>Loads the tutorial of a feature, and opens it when the player is on the board, where the feature's button is.</summary>
public sealed class ShowFeatureTutorialPopupCommand(string tutorialName) : GetPopupCommand
{
    const string _commandName = nameof(ShowFeatureTutorialPopupCommand);

    protected override void InternalExecute()
    {
        var popupName = tutorialName switch
        {
            TutorialService.CHASE_TOURNAMENT_TUTORIAL => PopupsPaths.CHASE_TUTORIAL,
            TutorialService.TUMBO_TUTORIAL => PopupsPaths.TUMBO_TUTORIAL,
            TutorialService.ALBUM_TUTORIAL => PopupsPaths.ALBUM_TUTORIAL,
            TutorialService.DIG_TUTORIAL => PopupsPaths.DIG_TUTORIAL,
            _ => null,
        };
        if (popupName == null)
        {
            // An unknown name fails the command here, before the base class is asked to load
            // anything.
            VexoLog.LogError($"{_commandName}: Tutorial name of -> {tutorialName} does not have a tutorial configured!");
            OnCommandFailed();
            return;
        }

        // The name, path and callback must be set before base.InternalExecute runs the command
        // with them.
        WithAssetName(popupName)
            .WithAssetPath($"{PopupsPaths.PREFABS}/{popupName}")
            .WithCommandCompletedCallback(payload => MatchManager.Instance.WhenBoardIsFree(() => Show(payload)));
        base.InternalExecute();
    }

    protected override Popup Describe(CommandPayload payload) => base.Describe(payload).WithPopupType(Popup.PopupTypeEnum.Tutorial);
}
