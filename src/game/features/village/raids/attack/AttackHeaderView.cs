/*
 * Fills in the header of an attack and turns its two buttons into a switch between the list's
 * tabs. InitHeader has to run first: it stores the callback and leaves the header locked until
 * ShowHeader plays the intro. A press goes through Choose, which keeps the pressed button down,
 * releases the other and passes the panel to the owner. When the list has ended, the owner calls
 * ResetButtons so that both can be pressed again.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Feature.Location.AttackListPopup;

namespace Feature.Location;

/// <summary>
/// Shows the bet and the player who is attacked. Two buttons open the list of other targets and, once it is open, switch between its tabs.
/// </summary>
public sealed class AttackHeaderView : Component
{
    const string START_TRIGGER = "Start";
    const string END_TRIGGER = "End";
    const string UNPRESS_TRIGGER = "Unpress";

    Label _playerNameText = null!;
    Label _playerStarsText = null!;
    Label _currentBetText = null!;
    Image _playerAvatarImage = null!;
    VexoButton _revengeButton = null!;
    VexoButton _friendsButton = null!;
    CanvasGroup _canvasGroup = null!;
    Animator _animator = null!;
    Action<PanelType>? _onButtonActionCallback;

    public sealed record AttackHeaderViewData(
        PlayerData playerData, int playerStarsCount, int currentBetValue, Action<PanelType> OnButtonAction);

    public void InitHeader(AttackHeaderViewData data)
    {
        Object.SetActive(true);
        // Locked here because the island may still be loading; ShowHeader unlocks it.
        ToggleHeaderInteraction(false);
        _playerNameText.Text = Vexo.Utils.GetPlayerName(data.playerData) ?? "";
        _playerAvatarImage.ShowPlayer(data.playerData);
        _playerStarsText.Text = $"{data.playerStarsCount:N0}";
        _currentBetText.Text = $"{data.currentBetValue}";

        _onButtonActionCallback = data.OnButtonAction;
        _revengeButton.AddListener(OnRevengeButtonClicked);
        _friendsButton.AddListener(OnFriendsButtonClicked);
        // During the tutorial both buttons are hidden, so the player can't leave the given target.
        // Otherwise the revenge button is shown, and the friends button depends on the popup's
        // design settings.
        var isTutorial = TutorialService.IsFtueRunning;
        _revengeButton.Object.SetActive(!isTutorial);
        _friendsButton.Object.SetActive(!isTutorial && GameManager.GetAttackPopupDesign().enableAttackingFriends);
    }

    public void ShowHeader()
    {
        _animator.SetTrigger(START_TRIGGER);
        ToggleHeaderInteraction(true);
    }

    public void HideHeader() => _animator.SetTrigger(END_TRIGGER);

    public void ToggleHeaderInteraction(bool state) => _canvasGroup.Interactable = state;

    public void ResetButtons()
    {
        Unpress(_revengeButton);
        Unpress(_friendsButton);
    }

    void OnRevengeButtonClicked() => Choose(PanelType.Revenge, _revengeButton, _friendsButton);

    void OnFriendsButtonClicked() => Choose(PanelType.Friends, _friendsButton, _revengeButton);

    /// <summary>
    /// The pressed button is disabled while its tab is showing, so the callback is not called again
    /// for the same panel. It is released when the other button is pressed or by ResetButtons.
    /// </summary>
    void Choose(PanelType panel, VexoButton pressed, VexoButton other)
    {
        pressed.Interactable = false;
        Unpress(other);
        _onButtonActionCallback?.Invoke(panel);
    }

    static void Unpress(VexoButton button)
    {
        button.Interactable = true;
        button.PlayButtonAnimation(UNPRESS_TRIGGER);
    }
}
