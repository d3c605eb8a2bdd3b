namespace Vexo.App;

/// <summary>Asks for the configuration and brings up the services, in an order that they rely on.</summary>
public sealed class Init : Component
{
    protected override void OnCreated()
    {
        // The engine has already written the failure to the console.
        Background.TaskFailed += exception => VexoLog.Log(VexoLog.LogLevel.Critical, exception.Message, exception);
        new ConfigurationProvider().Initialize();

        // One line a feature. In its Initialize it says what it adds to the game: pushes, gifts, flow steps, login data.
        Services.FirebaseDynamicLinksManager.Instance.Initialize();
        Services.Ads.AdsService.Instance.Initialize();

        Analytics.AdjustHelper.Instance.Initialize();
        SocketProvider.Instance.Initialize();
        VexoCore.AssetBundlesInitializer.Initialize();
        Assets.ProfileSpritesService.Instance.Initialize();
        Services.PrizeMessageService.Instance.Initialize();
        Services.LocalPushNotificationsService.Instance.Initialize();
        Services.OneSignalHandler.Instance.Initialize();

        Feature.Sales.SaleService.Instance.Initialize();
        Feature.CollectionsAlbum.CollectionsAlbumService.Instance.Initialize();
        Feature.Location.LocationController.Instance.Initialize();
        Feature.RainbowWheel.RainbowWheelService.Instance.Initialize();
        Feature.ChaseTournament.ChaseTournamentService.Instance.Initialize();
        Feature.FrenzoFeatures.FrenzoService.Instance.Initialize();
        Feature.ChaseChallenges.ChaseChallengesService.Instance.Initialize();
        NewsFeedService.Instance.Initialize();

        Feature.TreatStreak.TreatStreakService.Instance.Initialize();
        Feature.FriendsAndPerk.FriendsAndPerksService.Instance.Initialize();
        Feature.Tumbo.TumboService.Instance.Initialize();
        Feature.PartyTime.PartyTimeService.Instance.Initialize();
        Feature.DigMiniGame.DigMiniGameService.Instance.Initialize();

        Feature.FeaturesButton.FeaturesButtonsService.Instance.Initialize();
        Feature.IdlePopup.IdlePopupService.Instance.Initialize();
        UI.InGameMessagesService.Instance.Initialize();
        Play.TopUIService.Instance.Initialize();

        UI.SideButtonsManager.Instance.Initialize();
    }

    protected override void OnUpdate()
    {
        if (DataLayer.Instance.UserData != null)
            Object.Destroy();
    }
}
