/*
 * Holds the dig game's requests to the server and the command that opens its popup. Opening first
 * checks IsDue and then fetches the stage through GetDigMiniGameDataCommand, which also stores it
 * in the data model. Digging at a tile is a separate request.
 */
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.DigMiniGame;

/// <summary>Opens the dig game if the player can play it now.</summary>
public sealed class ShowDigMiniGamePopupCommand()
    : GetPopupWithDataCommand<DigMiniGameData>(PopupsNames.DIG_MINI_GAME_POPUP, AssetBundleType.Dig_Mini_Game)
{
    protected override bool IsDue => DigMiniGameService.Instance.IsDigMiniGameActive() && DigMiniGameService.Instance.IsDigEnableByLevel();

    protected override void RequestData(Action<DigMiniGameData> onReceived, Action onFailed) =>
        new GetDigMiniGameDataCommand().WithResponseCallback(onReceived).WithFailedResponseCallback(onFailed).Execute();
}

public sealed class GetDigMiniGameDataCommand() : SessionCommand<DigMiniGameData>(
    nameof(GetDigMiniGameDataCommand), HttpAPICommands.GET_DIG_MINI_GAME_DATA, new EmptyRequest(), HttpRequestType.Cached)
{
    public override string FailureText => "Error 'OnDigMiniGameDataReceived', ex -> ";

    protected override void OnResponse(DigMiniGameData answer)
    {
        // Stored before the base class handles the answer, so the model is up to date by then. The
        // model ignores an answer older than its own data.
        DigMiniGameService.Instance.GetDataModel().SetMiniGameData(answer);
        base.OnResponse(answer);
    }
}

public sealed class OpenDigMiniGameTileCommand(int row, int column) : SessionCommand<OpenTileResponse>(
    nameof(OpenDigMiniGameTileCommand), HttpAPICommands.OPEN_TILE, new OpenTileRequest { rowIndex = row, colIndex = column })
{
    public override string FailureText => "Error,  ";
    public override string RefusalText => "There was an error in the server's response -> ";

    // Opts out of retries, because this request asks the server to open a tile and doesn't merely
    // read data.
    protected override bool Retries => false;
}
