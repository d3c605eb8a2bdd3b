using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.RainbowWheel;

/// <summary>Fetches the wheel and queues it. There is one for all spins.</summary>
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

                // No button leads to the wheel, and its spins are there.
                Jobs.After(SecondsToNextTry, LoginSession.Current.Guard(new ShowRainbowWheelCommand(isRepeat: true).Execute));
            })
            .Execute();
}
