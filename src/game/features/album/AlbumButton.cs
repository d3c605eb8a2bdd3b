using Feature.FeaturesButton;
using Vexo.App;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>The board's way to the album. Its badge counts the cards that the player hasn't seen there yet.</summary>
public sealed class AlbumButton : FeatureButton
{
    SceneObject _lockObject = null!;
    Label _levelText = null!;
    NotificationObject _notificationObject = null!;

    public override void SetAvailable() => UnLock();

    public override void UnLock() => SetLocked(false);

    public override void Lock(FeatureData featureData)
    {
        _levelText.Text = $"Unlock at \nIsland {$"{featureData.unlockFromLevel}".ColorHex("#F3ED2C")}";
        SetLocked(true);
    }

    public override void LoadFeature()
    {
        ToggleButtonInteraction(false);
        new ShowCollectionsAlbumPopupCommand().WithAutoShowPopup().WithEndedCallback(() => ToggleButtonInteraction(true)).Execute();
    }

    protected override void OnStart()
    {
        base.OnStart();
        AddListener(LoadFeature);
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += UpdateNotification;
        VexoEventSystem.DataEvents.UpdatedAlbumNotification += UpdateNotification;
    }

    void SetLocked(bool isLocked)
    {
        _lockObject.SetActive(isLocked);
        ToggleButtonInteraction(!isLocked);
    }

    void UpdateNotification() => _notificationObject.SetNotificationAmount(GameManager.GetUserData()?.amountOfNotDisplayedStamps ?? 0);
}
