using Feature.Games;
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.DigMiniGame;

/// <summary>It fails quietly while no dig runs for the player.</summary>
public sealed class ShowDigMiniGamePopupCommand()
    : GetPopupWithDataCommand<DigMiniGameData>(PopupsNames.DIG_MINI_GAME_POPUP, AssetBundleType.Dig_Mini_Game)
{
    protected override bool IsDue => DigMiniGameService.Instance.IsDigMiniGameActive() && DigMiniGameService.Instance.IsDigEnableByLevel();

    protected override void RequestData(Action<DigMiniGameData> onReceived, Action onFailed) =>
        new GetDigMiniGameDataCommand().WithResponseCallback(onReceived).WithFailedResponseCallback(onFailed).Execute();
}

public sealed class GetDigMiniGameDataCommand : HttpCommand
{
    const string Failure = "GetDigMiniGameDataCommand: Error 'OnDigMiniGameDataReceived', ex -> ";

    Action<DigMiniGameData>? _onResponseCallback;

    public GetDigMiniGameDataCommand WithResponseCallback(Action<DigMiniGameData>? callback)
    {
        _onResponseCallback += callback;
        return this;
    }

    protected override void InternalExecute() =>
        HttpProvider.PostData<DigMiniGameData>(HttpAPICommands.GET_DIG_MINI_GAME_DATA, new EmptyRequest(), HttpRequestType.Cached)
            .Send(Failure, Failure, OnDigMiniGameDataReceived, HandleFailedResponse);

    void OnDigMiniGameDataReceived(DigMiniGameData data)
    {
        DigMiniGameService.Instance.GetDataModel().SetMiniGameData(data);
        _onResponseCallback?.Invoke(data);
    }
}

/// <summary>Several can be under way at once, and none is tried again.</summary>
public sealed class OpenDigMiniGameTileCommand(int row, int column) : HttpCommand
{
    const string _commandName = nameof(OpenDigMiniGameTileCommand);

    Action<OpenTileResponse> _onSuccess = _ => { };

    public OpenDigMiniGameTileCommand WithSuccessResponse(Action<OpenTileResponse> callback)
    {
        _onSuccess = callback;
        return this;
    }

    protected override void InternalExecute()
    {
        var request = new OpenTileRequest { rowIndex = row, colIndex = column };
        HttpProvider.PostData<OpenTileResponse>(HttpAPICommands.OPEN_TILE, request, canBeSendTwice: true).disableRetry().Send(
            $"{_commandName}: Error,  ",
            $"{_commandName}: There was an error in the server's response -> ",
            _onSuccess,
            HandleFailedResponse);
    }
}
