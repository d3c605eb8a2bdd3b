using Feature.FeaturesButton;
using Vexo.App;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>
/// Opens the album from the board. Its badge counts the cards that the player hasn't looked at yet. Cards in unopened decks aren't counted.
/// </summary>
public sealed class AlbumButton : LockableFeatureButton
{
    NotificationObject _notificationObject = null!;

    public static event Action? OnAlbumButtonClickEvent;

    public override void LoadFeature()
    {
        Guarded.Each(OnAlbumButtonClickEvent);
        Open(new ShowCollectionsAlbumPopupCommand());
    }

    protected override void OnStart()
    {
        base.OnStart();
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += UpdateNotification;
        VexoEventSystem.DataEvents.UpdatedAlbumNotification += UpdateNotification;
        ClosedDecks.Changed += UpdateNotification;
    }

    void UpdateNotification() => _notificationObject.SetNotificationAmount(
        (GameManager.GetUserData()?.amountOfNotDisplayedStamps ?? 0) - ClosedDecks.NewCardsAmount);
}
