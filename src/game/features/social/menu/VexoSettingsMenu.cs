/*
 * Controls whether the menu is open, which of its two pages is shown and what the three switches
 * say. ShowMenu and CloseMenu both go through Toggle, which sets the state, starts the animation
 * and raises the static event to which SettingsButton listens. OnStart wires the buttons and hands
 * CloseMenu to ButtonsManager, so that opening a feature closes the menu. The switches are read
 * afresh whenever the settings page is opened.
 */
using Feature.EditProfile;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;

namespace Vexo.UI;

/// <summary>
/// The menu, which slides in from the right. Its main page shows the player and buttons that open features, the other page has the
/// settings.
/// </summary>
public sealed class VexoSettingsMenu : Component
{
    /// <summary>
    /// These four are animator triggers and must match the names in the menu's animator.
    /// </summary>
    const string START = "Start";
    const string END = "End";
    const string SETTINGS = "Settings";
    const string BACK = "Back";
    /// <summary>
    /// The switches write only full volume or silence, but SetToggles shows any volume above zero
    /// as on, for example 0.3.
    /// </summary>
    const float ON = 1;
    const float OFF = 0;

    Animator _animator = null!;
    CanvasGroup _panel = null!;
    VexoButton _closeButton = null!;
    VexoButton _backgroundButton = null!;
    VexoButton _settingsButton = null!;
    VexoButton _backButton = null!;
    VexoButton _editProfileButton = null!;
    VexoButton _editAvatarButton = null!;
    ButtonsManager _buttonsManager = null!;
    Image _userProfileImage = null!;
    Label _userNameText = null!;
    Label _environmentText = null!;
    VexoToggle _soundToggle = null!;
    VexoToggle _musicToggle = null!;
    VexoToggle _notificationToggle = null!;
    SceneObject _debugButtonsContainer = null!;
    /// <summary>
    /// True while the menu is open, on either page, not just on the settings page.
    /// </summary>
    bool _isShowingSettingsMenu;

    /// <summary>Raised when the menu opens (true) or closes (false).</summary>
    public static event Action<bool>? OnToggleSettingsMenuEvent;

    static AudioSettings Volumes => GameSettings.Instance!.GetModule<AudioSettings>();

    /// <summary>
    /// The onFailed callback lets the caller put its switch back when the server doesn't accept the
    /// choice. Switching reminders off doesn't withdraw the permission.
    /// </summary>
    public static void OnNotificationToggleChanged(bool toggle, Action? onFailed = null)
    {
        // A player who switches reminders on thereby allows them, so the game needn't ask later.
        if (toggle)
            NotificationPermission.Grant();
        new ToggleNotificationsCommand(toggle).WithFailedResponseCallback(onFailed).Execute();
    }

    /// <summary>
    /// The same menu object is shown again and again, so the name and picture are refreshed at each
    /// opening.
    /// </summary>
    public void ShowMenu()
    {
        var player = GameManager.GetPlayerData()!;
        _userNameText.Text = "Hi " + Utils.GetPlayerName(player);
        _userProfileImage.ShowPlayer(player);
        // The menu may have been closed on the settings page, where TurnPage had disabled this
        // button.
        _settingsButton.Interactable = true;
        Toggle(isShown: true);
    }

    public void CloseMenu()
    {
        // A closed menu ignores the call, so the animation, sound and event aren't repeated.
        // SettingsButton relies on this at a relogin, when the menu may be open or closed.
        if (_isShowingSettingsMenu)
            Toggle(isShown: false);
    }

    protected override void OnStart()
    {
        _closeButton.AddListener(CloseMenu, resetButton: true);
        _backgroundButton.AddListener(CloseMenu, resetButton: true);
        _settingsButton.AddListener(OnSettingsButtonClicked, resetButton: true);
        _backButton.AddListener(OnBackButtonClicked, resetButton: true);
        _editProfileButton.AddListener(OnEditProfileClicked, resetButton: true);
        _editAvatarButton.AddListener(OnEditProfileClicked, resetButton: true);
        _soundToggle.AddListener(OnSoundToggleChanged, resetButton: true);
        _musicToggle.AddListener(OnMusicToggleChanged, resetButton: true);
        // The switch has already moved when the request is sent. If the request fails, SetToggles
        // moves it back to the stored setting.
        _notificationToggle.AddListener(isOn => OnNotificationToggleChanged(isOn, onFailed: SetToggles), resetButton: true);

        _environmentText.Text = $"Environment: {GameManager.CurrentEnvironment}";
        _environmentText.Object.SetActive(GameManager.CurrentEnvironment != ConfigurationProvider.Environment.Production);
        _debugButtonsContainer.SetActive(GameManager.IsDev());
        _buttonsManager.Init(CloseMenu);
    }

    static void OnSoundToggleChanged(bool isOn) => Volumes.SoundVolume = isOn ? ON : OFF;

    static void OnMusicToggleChanged(bool isOn) => Volumes.MusicVolume = isOn ? ON : OFF;

    void Toggle(bool isShown)
    {
        // While the menu closes, it takes no taps. Otherwise a double click on one of its buttons would open the button's popup twice.
        _isShowingSettingsMenu = _panel.BlocksTaps = _backgroundButton.Interactable = isShown;
        _animator.SetTrigger(isShown ? START : END);
        SoundManager.PlaySound("PopupOpenCloseEffect");
        // Comes last, so listeners find the menu's state already changed.
        Guarded.Run(isShown, static shown => OnToggleSettingsMenuEvent?.Invoke(shown));
    }

    void OnSettingsButtonClicked()
    {
        SetToggles();
        TurnPage(toSettings: true);
    }

    void SetToggles()
    {
        // A failed notification request can call this after a relogin has destroyed the menu.
        if (IsDestroyed)
            return;

        _soundToggle.SetToggle(SoundController.SoundVolume > OFF);
        _musicToggle.SetToggle(SoundController.MusicVolume > OFF);
        _notificationToggle.SetToggle(LocalPushNotificationsService.Instance.AreRemindersWanted());
    }

    void OnBackButtonClicked() => TurnPage(toSettings: false);

    /// <summary>
    /// Just one of the two buttons is enabled at a time, so the trigger for the page that is
    /// already shown can't be set by another click.
    /// </summary>
    void TurnPage(bool toSettings)
    {
        (_settingsButton.Interactable, _backButton.Interactable) = (!toSettings, toSettings);
        _animator.SetTrigger(toSettings ? SETTINGS : BACK);
    }

    /// <summary>
    /// Serves both the profile and the avatar button. Both are disabled until the command has
    /// ended, so the popup can't be requested twice, and the menu closes once the command has
    /// completed.
    /// </summary>
    void OnEditProfileClicked()
    {
        AllowEditing(false);
        new ShowEditProfilePopupCommand()
            .WithWaitingPlayer()
            .WithCommandCompletedCallback(_ => CloseMenu())
            .WithEndedCallback(() => AllowEditing(true))
            .Execute();
    }

    void AllowEditing(bool state) => _editProfileButton.Interactable = _editAvatarButton.Interactable = state;
}
