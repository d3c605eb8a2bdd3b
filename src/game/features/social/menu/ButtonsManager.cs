/*
 * Wires each button to the command that opens its feature, then arranges the buttons by the design
 * from the game's settings. Init does both, and stores the callback with which the menu closes
 * itself. GetButtonByType maps feature types to buttons, and CheckButtonDesign goes through it to
 * hide, show, order, name and register them.
 */
using Feature.CollectionsAlbum;
using Feature.FeaturesButton;
using Feature.FriendsAndPerk;
using Feature.Location;
using Feature.Location.Progression;
using Feature.TreatStreak;
using Feature.Tumbo;
using Vexo.App;

namespace Vexo.UI;

/// <summary>
/// The menu's buttons that open a feature. The server sets which of them are shown, in which order and with which names. A button is locked
/// until the player has reached the level that its feature needs.
/// </summary>
public sealed class ButtonsManager : Component
{
    VexoSettingsButton _coinStoreButton = null!;
    VexoSettingsButton _inviteFriendsButton = null!;
    VexoSettingsButton _friendsAndPerksButton = null!;
    VexoSettingsButton _collectionsAlbumButton = null!;
    VexoSettingsButton _locationViewButton = null!;
    VexoSettingsButton _newsFeedButton = null!;
    VexoSettingsButton _leaderboardButton = null!;
    VexoSettingsButton _mapProgressionButton = null!;
    VexoSettingsButton _tumboButton = null!;
    VexoSettingsButton _treatStreakButton = null!;
    /// <summary>
    /// Does nothing until Init replaces it, so the click handlers need no null check.
    /// </summary>
    Action _onClickCallback = () => { };

    /// <param name="onClickCallback">Called when a button opens its feature.</param>
    public void Init(Action onClickCallback)
    {
        _onClickCallback = onClickCallback;
        Opens(_coinStoreButton, "CoinStore", () => new ShowCoinStorePopupCommand());
        Opens(_inviteFriendsButton, "Invite", () => new ShowFriendsAndPerksPopupCommand(FriendsPopupType.InviteFriend));
        Opens(_friendsAndPerksButton, "Friends", () => new ShowFriendsAndPerksPopupCommand(FriendsPopupType.FriendsAndPerks));
        Opens(_collectionsAlbumButton, "Album", () => new ShowCollectionsAlbumPopupCommand());
        Opens(_newsFeedButton, "NewsFeed", () => new ShowNewsFeedPopupCommand());
        Opens(_leaderboardButton, "Leaderboard", () => new ShowLeaderboardPopupCommand());
        Opens(_mapProgressionButton, "LocationProgression", () => new ShowLocationsProgressionPopupCommand());
        Opens(_tumboButton, "Tumbo", () => new ShowTumboPopupCommand());
        Opens(_treatStreakButton, "Treat Streak", () => new ShowTreatStreakPopupCommand().WithOpenFromButton(true));
        // This button doesn't use Opens, because its command reports whether the location was
        // opened, and the menu should stay if it wasn't.
        _locationViewButton.AddListener(OpenLocationPopup, resetButton: true);
        CheckButtonDesign();
    }

    /// <summary>
    /// Returns null for a type without a button, and CheckButtonDesign skips such types. A new
    /// button has to be added here too, or the design can neither hide nor order it.
    /// </summary>
    public VexoSettingsButton? GetButtonByType(FeatureType type) => type switch
    {
        FeatureType.CollectionsAlbum => _collectionsAlbumButton,
        FeatureType.TreatStreak => _treatStreakButton,
        FeatureType.Tumbo => _tumboButton,
        FeatureType.CoinStore => _coinStoreButton,
        FeatureType.InviteFriends => _inviteFriendsButton,
        FeatureType.FriendsAndPerks => _friendsAndPerksButton,
        FeatureType.LocationView => _locationViewButton,
        FeatureType.NewsFeed => _newsFeedButton,
        FeatureType.Leaderboard => _leaderboardButton,
        FeatureType.MapProgression => _mapProgressionButton,
        _ => null,
    };

    /// <summary>
    /// Takes a function instead of a command, so that each click executes a new one. The callback
    /// doesn't depend on the outcome: if the popup fails to open, that is only logged. The popup's
    /// name is used just for that log line.
    /// </summary>
    void Opens(VexoSettingsButton button, string popup, Func<GetPopupCommand> command) => button.AddListener(() =>
    {
        command()
            .WithWaitingPlayer()
            .WithCommandFailedCallback(() => VexoLog.Log($"ButtonsManager: Error opening {popup} popup"))
            .Execute();
        _onClickCallback();
    }, resetButton: true);

    void OpenLocationPopup() => new OpenLocationPopupCommand().WithIsLocationOpenedCallback(isOpened =>
    {
        if (isOpened)
            _onClickCallback();
    }).Execute();

    void CheckButtonDesign()
    {
        // Without a design the buttons keep their present state, and none is registered with
        // FeaturesButtonsService.
        if (GameManager.GetGSettingsPopupDesign()?.FeatureButtonsDesign is not { } design)
        {
            VexoLog.LogError("ButtonsManager: Missing settingsDesign!");
            return;
        }

        // If the design lists buttons, they are all hidden first and the loop below shows the
        // listed ones. If the list is null or empty, they are all shown and the loop has nothing
        // to do.
        foreach (var type in Enum.GetValues<FeatureType>())
            GetButtonByType(type)?.Object.SetActive(design.ButtonsOrderArray is not { Length: > 0 });

        // Distinct keeps the first of equal entries: Tumbo, CoinStore, Tumbo becomes Tumbo,
        // CoinStore. A repeated type would move its button again and subscribe it twice.
        foreach (var type in design.ButtonsOrderArray?.Distinct() ?? [])
        {
            if (GetButtonByType(type) is not { } button)
                continue;

            button.Object.SetActive(true);
            // The buttons are moved one after another in the list's order, and that sequence
            // arranges them.
            button.Transform.MoveToFront();
            FeaturesButtonsService.Instance.SubscribeSideButton(button, type);
            // If several entries name the same button, the last one wins.
            if (design.ButtonsOverrideNameArray?.LastOrDefault(entry => Names(entry.Key, type)) is { } caption)
                button.SetButtonName(caption.Value);
        }

        FeaturesButtonsService.Instance.RefreshSideButtons();
    }

    /// <summary>
    /// Ignores case, so the key "coinstore" fits CoinStore. The ordinal comparison gives the same
    /// result in each culture, even where "i" and "I" aren't a pair.
    /// </summary>
    static bool Names(string key, FeatureType type) => key.Equals(type.ToString(), StringComparison.OrdinalIgnoreCase);
}
