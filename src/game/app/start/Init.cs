using Feature.FeaturesButton;
using Feature.IdlePopup;
using Vexo.Services;
using Vexo.UI;

namespace Vexo.App;

/// <summary>Asks for the configuration and brings up the services, in an order that they rely on.</summary>
public sealed class Init : Component
{
    protected override void OnCreated()
    {
        // The engine has already written the failure to the console.
        Background.TaskFailed += exception => VexoLog.Log(VexoLog.LogLevel.Critical, exception.Message, exception);
        new ConfigurationProvider().Initialize();

        SocketProvider.Instance.Initialize();
        VexoCore.AssetBundlesInitializer.Initialize();
        Assets.ProfileSpritesService.Instance.Initialize();
        PrizeMessageService.Instance.Initialize();
        FeaturesButtonsService.Instance.Initialize();
        IdlePopupService.Instance.Initialize();
        InGameMessagesService.Instance.Initialize();
        Play.TopUIService.Instance.Initialize();
        SideButtonsManager.Instance.Initialize();
    }

    protected override void OnUpdate()
    {
        if (DataLayer.Instance.UserData != null)
            Object.Destroy();
    }
}
