/*
 * Checks that a feature tutorial stays back while the village is open, appears once the board is
 * back, and closes when the button it explains is deactivated.
 */
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class FeatureTutorialTests
{
    [Fact]
    public void A_tutorial_waits_for_the_board_and_ends_if_its_button_disappears() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 3);
        game.OpenVillage();
        TutorialService.AddTutorial(TutorialService.ALBUM_TUTORIAL);
        game.Pass(1);
        Assert.False(PopupManager.IsAnyPopupInQueue());

        Feature.Location.LocationController.Instance.HideLocationView();
        game.ShowsPopup(PopupsNames.ALBUM_TUTORIAL);
        game.Tap("location/village");
        game.Pass(1);
        // The tap on the village button must leave the tutorial as the current popup.
        Assert.Equal(PopupsNames.ALBUM_TUTORIAL, PopupManager.Instance.CurrentPopup?.popupName);

        game.Find("features/album").SetActive(false);
        game.UntilNoPopup();
    });
}
