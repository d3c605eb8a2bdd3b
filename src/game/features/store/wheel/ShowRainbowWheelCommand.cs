using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.RainbowWheel;

/// <summary>Fetches the wheel and queues it, unless it is open or waiting already: there is one wheel for all spins.</summary>
public sealed class ShowRainbowWheelCommand : GetPopupWithDataCommand<RainbowWheelData>
{
    public ShowRainbowWheelCommand() : base(PopupsNames.RAINBOW_WHEEL_POPUP, AssetBundleType.Rainbow_Wheel) => WithAutoShowPopup();

    protected override void RequestData(Action<RainbowWheelData> onReceived, Action onFailed) =>
        new GetWheelDataCommand(onReceived).WithFailedResponseCallback(onFailed).Execute();

    protected override void Show(CommandPayload payload)
    {
        if (PopupManager.IsAnyPopupInQueueByAssetBundle(AssetBundleType.Rainbow_Wheel))
            OnCommandFailed();
        else
            base.Show(payload);
    }

    sealed class GetWheelDataCommand(Action<RainbowWheelData> onReceived) : HttpCommand
    {
        public override string FailureText => "Error 'OnRainbowDataReceived', ex -> ";

        protected override void InternalExecute() =>
            Post<RainbowWheelData>(HttpAPICommands.GET_RAINBOW_WHEEL, null, HttpRequestType.Regular, wheel =>
            {
                RainbowWheelService.Instance.GetDataModel().SetData(wheel);
                onReceived(wheel);
            });
    }
}
