/*
 * Asks the server for the album or for one collection, changes the number of unseen cards, and
 * opens the album popup. The popup's command gets its data through GetCollectionsAlbumDataCommand,
 * so opening the album also hands the fresh answer to CollectionsAlbumService.
 * UpdateAlbumNotificationCommand needs one of its two With methods called before it is executed.
 */
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.CollectionsAlbum;

public sealed class GetCollectionsAlbumDataCommand()
    : SessionCommand<AlbumData>(nameof(GetCollectionsAlbumDataCommand), HttpAPICommands.GET_ALBUM_DATA)
{
    public override string FailureText => "Error 'OnAlbumDataReceived', ex -> ";

    protected override void OnResponse(AlbumData answer)
    {
        // The service takes the answer before the base class handles it, so its album and its
        // count of owed decks are already up to date at that point.
        CollectionsAlbumService.Instance.UpdateAlbumData(answer);
        base.OnResponse(answer);
    }
}

public sealed class RequestCollectionData : ConvertableObject
{
    public int collectionId { get; set; }
}

public sealed class GetCollectionDataCommand(int collectionId) : SessionCommand<CollectionData>(
    nameof(GetCollectionDataCommand), HttpAPICommands.GET_COLLECTION_DATA, new RequestCollectionData { collectionId = collectionId })
{
    public override string FailureText => "Error 'OnCollectionDataReceived', ex -> ";
}

/// <summary>Sets the number of unseen cards, or reduces it.</summary>
public sealed class UpdateAlbumNotificationCommand : BasicCommand
{
    const string _commandName = nameof(UpdateAlbumNotificationCommand);

    int? _totalNotificationAmount;
    int? _deltaNotificationAmount;

    public UpdateAlbumNotificationCommand WithNotificationAmount(int total) => this.With(() => _totalNotificationAmount = total);

    public UpdateAlbumNotificationCommand WithNotificationToRemove(int delta) => this.With(() => _deltaNotificationAmount = delta);

    protected override void InternalExecute()
    {
        // A total wins over a delta. With neither, the subtraction yields null, which leads to the
        // last error below. With 5 stored unseen cards, removing 2 gives 3; with 1 stored,
        // removing 3 gives -2, which is raised to 0.
        var unseen = _totalNotificationAmount ?? (GameManager.GetUserData()?.amountOfNotDisplayedStamps ?? 0) - _deltaNotificationAmount;
        if (_deltaNotificationAmount < 0)
            VexoLog.LogError($"{_commandName}: The notification's delta can't be smaller then 0.");
        else if (unseen is { } count)
            DataLayer.Instance.UpdateAmountOfNotDisplayedStamps(Math.Max(0, count));
        else
            VexoLog.LogError($"{_commandName}: Can't execute command without setting the '_totalNotificationAmount' "
                + "and '_deltaNotificationAmount' parameter!");
    }
}

public sealed class ShowCollectionsAlbumPopupCommand()
    : GetPopupWithDataCommand<AlbumData>(PopupsNames.COLLECTIONS_ALBUM_POPUP, AssetBundleType.Collections_Album)
{
    protected override void RequestData(Action<AlbumData> onReceived, Action onFailed) =>
        new GetCollectionsAlbumDataCommand().WithResponseCallback(onReceived).WithFailedResponseCallback(onFailed).Execute();
}
