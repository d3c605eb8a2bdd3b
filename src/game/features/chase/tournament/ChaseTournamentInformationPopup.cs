/*
 * Fills a panel with the tournament's tasks, icons and chest, and plays its opening and closing
 * animations. ChaseTournamentPopup calls InitInfoPopup once while it sets itself up, and opens the
 * panel from its info button or on the first visit. The close button's interactable flag also
 * serves as the panel's state: opening sets it, and closing clears it.
 */
using Vexo;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.ChaseTournament;

/// <summary>Explains the tournament: the tasks that bring points, and the gifts that the points lead to.</summary>
public sealed class ChaseTournamentInformationPopup : Component
{
    Animator _infoPopupAnimator = null!;
    VexoButton _closeButton = null!;
    ChaseTournamentTasks _tasksCategories = null!;
    Image _smallCurrencyIconImage = null!;
    Image _bigGiftIconImage = null!;
    Image _smallGiftIconImage = null!;
    EditorChestComposition _chestObject = null!;

    public void InitInfoPopup(ChaseTournamentResponse tournament)
    {
        var art = ChaseTournamentService.Data.Art;
        Object.SetActive(false);
        _closeButton.AddListener(CloseInfoPopup);
        _tasksCategories.InitTaskCategories(tournament, nameof(ChaseTournamentInformationPopup));
        _smallCurrencyIconImage.Dress(art.SmallCurrencyIcon);
        _bigGiftIconImage.Dress(art.BigGiftClose);
        _smallGiftIconImage.Dress(art.SmallGiftClose);
        _chestObject.SetChestByRarity(tournament.lastRoundPrizeChestRarity);
    }

    public void OpenInfoPopup()
    {
        ToggleCloseButtonInteraction(true);
        Object.SetActive(true);
        _infoPopupAnimator.SetTrigger("Start");
    }

    /// <summary>Called by the close button and by a tap beside the panel.</summary>
    public void CloseInfoPopup()
    {
        // A tap during the closing animation ends here; otherwise it would trigger the animation
        // again and schedule a second hiding.
        if (!_closeButton.Interactable)
            return;

        ToggleCloseButtonInteraction(false);
        _infoPopupAnimator.SetTrigger("End");
        // Hiding waits for the length of the closing animation, which would be cut off if the
        // object were deactivated at once.
        Jobs.After(_infoPopupAnimator.GetAnimationDuration("GenericInfoPopup_ScaleAndRotate_Outro"), () => Object.SetActive(false), Object);
    }

    public void ToggleCloseButtonInteraction(bool state) => _closeButton.Interactable = state;
}
