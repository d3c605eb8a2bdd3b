namespace Vexo.App;

/// <summary>Requests the configuration and sets up the services. Some services rely on earlier ones, so their order matters.</summary>
public sealed class Init : Component
{
    protected override void OnCreated()
    {
        // The engine has written the failure to the console already. This sends it to the server's log.
        Background.TaskFailed += exception => VexoLog.Log(VexoLog.LogLevel.Critical, exception.Message, exception);
        new ConfigurationProvider().Initialize();

        // Reading Instance for the first time sets the service up.
        _ = Services.FirebaseDynamicLinksManager.Instance;
        _ = Services.Ads.AdsService.Instance;

        _ = Analytics.AdjustHelper.Instance;
        _ = SocketProvider.Instance;
        VexoCore.AssetBundlesInitializer.Initialize();
        _ = Assets.ProfileSpritesService.Instance;
        _ = Services.PrizeMessageService.Instance;
        _ = Services.LocalPushNotificationsService.Instance;
        _ = Services.OneSignalHandler.Instance;

        _ = Feature.Sales.SaleService.Instance;
        _ = Feature.CollectionsAlbum.CollectionsAlbumService.Instance;
        _ = Feature.Location.LocationController.Instance;
        _ = Feature.RainbowWheel.RainbowWheelService.Instance;
        _ = Feature.ChaseTournament.ChaseTournamentService.Instance;
        _ = Feature.FrenzoFeatures.FrenzoService.Instance;
        _ = Feature.ChaseChallenges.ChaseChallengesService.Instance;
        _ = NewsFeedService.Instance;

        _ = Feature.TreatStreak.TreatStreakService.Instance;
        _ = Feature.FriendsAndPerk.FriendsAndPerksService.Instance;
        _ = Feature.Tumbo.TumboService.Instance;
        _ = Feature.PartyTime.PartyTimeService.Instance;
        _ = Feature.DigMiniGame.DigMiniGameService.Instance;

        _ = Feature.FeaturesButton.FeaturesButtonsService.Instance;
        _ = Feature.IdlePopup.IdlePopupService.Instance;
        _ = UI.InGameMessagesService.Instance;
        _ = Play.TopUIService.Instance;

        _ = UI.SideButtonsManager.Instance;
    }

    protected override void OnUpdate()
    {
        if (DataLayer.Instance.UserData != null)
            Object.Destroy();
    }
}
