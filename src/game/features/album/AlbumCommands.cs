using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.CollectionsAlbum;

public sealed class GetCollectionsAlbumDataCommand()
    : SessionCommand<AlbumData>(nameof(GetCollectionsAlbumDataCommand), HttpAPICommands.GET_ALBUM_DATA)
{
    protected override void OnResponse(AlbumData answer)
    {
        CollectionsAlbumService.Instance.UpdateAlbumData(answer);
        base.OnResponse(answer);
    }
}

public sealed class RequestCollectionData : ConvertableObject
{
    public int collectionId { get; set; }
}

public sealed class GetCollectionDataCommand(int collectionId) : SessionCommand<CollectionData>(
    nameof(GetCollectionDataCommand), HttpAPICommands.GET_COLLECTION_DATA, new RequestCollectionData { collectionId = collectionId });

public sealed class ShowCollectionsAlbumPopupCommand()
    : GetPopupWithDataCommand<AlbumData>(PopupsNames.COLLECTIONS_ALBUM_POPUP, AssetBundleType.Collections_Album)
{
    protected override void RequestData(Action<AlbumData> onReceived, Action onFailed) =>
        new GetCollectionsAlbumDataCommand().WithResponseCallback(onReceived).WithFailedResponseCallback(onFailed).Execute();
}
