using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.RainbowWheel;

/// <summary>Fetches the prize wheel from the server and opens it.</summary>
public sealed class ShowRainbowWheelCommand : GetPopupWithDataCommand<RainbowWheelData>
{
    const float SecondsToNextTry = 10;

    readonly bool _isRepeat;

    public ShowRainbowWheelCommand(bool isRepeat = false) : base(PopupsNames.RAINBOW_WHEEL_POPUP, AssetBundleType.Rainbow_Wheel)
    {
        _isRepeat = isRepeat;
        WithAutoShowPopup();
    }

    protected override void RequestData(Action<RainbowWheelData> onReceived, Action onFailed) =>
        new SessionCommand<RainbowWheelData>("GetWheelDataCommand", HttpAPICommands.GET_RAINBOW_WHEEL)
        { FailureText = "Error 'OnRainbowDataReceived', ex -> ", IsAwaited = !_isRepeat }
            .WithResponseCallback(RainbowWheelService.Instance.GetDataModel().SetData + onReceived)
            .WithFailedResponseCallback(() =>
            {
                onFailed();

                // Without the wheel the player can't use their spins, and no button in the game opens it. So the command runs again later.
                Jobs.After(SecondsToNextTry, LoginSession.Current.Guard(new ShowRainbowWheelCommand(isRepeat: true).Execute));
            })
            .Execute();
}
