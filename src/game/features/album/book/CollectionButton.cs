/*
 * Shows one collection as a button with its progress, first prize, logo and number of unseen
 * cards. Initialize derives the state from the data, and that state selects the visible container,
 * the logo's colour and whether the button reacts. A click raises an event with the button itself,
 * from which a listener can read the collection's id.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

public sealed class CollectionButton : Component
{
    VexoButton _collectionButton = null!;
    SceneObject _activeStateContainer = null!;
    SceneObject _completedStateContainer = null!;
    SceneObject _lockedStateContainer = null!;
    Label _nameText = null!;
    Image _logoImage = null!;
    Color _lockedLogoColor = Color.White;
    Label _progressionText = null!;
    Image _progressionImage = null!;
    RewardContainer _prize = null!;
    Label _unlockedAtLevelText = null!;
    SceneObject _assetBundleLoader = null!;
    NotificationObject _notificationObject = null!;
    Label _debugText = null!;
    int _collectionId = -1;

    public event Action<CollectionButton>? OnCollectionButtonClickedEvent;

    public enum CollectionButtonState { NONE, Active, Completed, Locked }

    /// <summary>
    /// Completion is checked first, so a completed collection that isn't active still counts as
    /// Completed and stays clickable.
    /// </summary>
    public static CollectionButtonState GetCollectionState(AlbumCollectionData data) =>
        data.isCompleted ? CollectionButtonState.Completed : data.isActive ? CollectionButtonState.Active : CollectionButtonState.Locked;

    public int GetCollectionId() => _collectionId;

    public void Initialize(AlbumCollectionData data)
    {
        _collectionId = data.collectionId;
        var state = GetCollectionState(data);
        var isLocked = state == CollectionButtonState.Locked;
        _completedStateContainer.SetActive(state == CollectionButtonState.Completed);
        _activeStateContainer.SetActive(state == CollectionButtonState.Active);
        _lockedStateContainer.SetActive(isLocked);
        _nameText.Text = data.name ?? "";
        _progressionText.Text = $"{data.collectedStampsAmount} / {data.totalStamps}";
        // The cast keeps the fraction: 3 of 12 cards give 0.25, where integer division would give
        // 0.
        _progressionImage.FillAmount = data.collectedStampsAmount / (float)data.totalStamps;
        _prize.SetPrize(data.availablePrizes?.FirstOrDefault());
        _unlockedAtLevelText.Text = $"Unlock on\nIsland <color=#F4DD1E>{data.unlockFromLevel:N0}";
        _notificationObject.SetNotificationAmount(data.totalNotDisplayedStamps);
        _debugText.Text = GameManager.IsDev() ? $"Collection Id: {$"{data.collectionId}".ColorHex("ff0000")}" : "";

        _collectionButton.Interactable = !isLocked;
        _collectionButton.AddListener(() => OnCollectionButtonClickedEvent?.Invoke(this));
        _logoImage.Color = isLocked ? _lockedLogoColor : Color.White;
        var logo = new GetCollectionCardSpriteCommand().GetCollectionLogo();
        CollectionsAlbumService.ShowPicture(this, logo, data.collectionId, _logoImage, _assetBundleLoader);
    }

    /// <summary>
    /// Hides the badge only. The count in the album data stays as it is, so another Initialize with
    /// the same data sets it again.
    /// </summary>
    public void SetUndisplayed() => _notificationObject.ToggleActive(false);
}
