using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.CollectionsAlbum;

/// <summary>One request of the album, with its answer's type. Several may be under way on one path, and none outlives its login.</summary>
public abstract class AlbumCommand<TAnswer>(string path, ConvertableObject? request, HttpRequestType type = HttpRequestType.Regular)
    : HttpCommand where TAnswer : ConvertableObject
{
    readonly int _session = VexoEventSystem.AppEvents.Session;
    Action<TAnswer>? _onResponseCallback;

    bool IsCurrent => _session == VexoEventSystem.AppEvents.Session;

    public AlbumCommand<TAnswer> WithResponseCallback(Action<TAnswer>? callback)
    {
        _onResponseCallback = callback;
        return this;
    }

    protected override void InternalExecute() => Post<TAnswer>(path, request, type, canBeSendTwice: true, onAccepted: answer =>
    {
        if (IsCurrent)
            OnResponse(answer);
    });

    protected virtual void OnResponse(TAnswer answer) => _onResponseCallback?.Invoke(answer);

    protected override void HandleFailedResponse()
    {
        if (IsCurrent)
            base.HandleFailedResponse();
    }
}

public sealed class GetCollectionsAlbumDataCommand() : AlbumCommand<AlbumData>(HttpAPICommands.GET_ALBUM_DATA, null)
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

public sealed class GetCollectionDataCommand(int collectionId)
    : AlbumCommand<CollectionData>(HttpAPICommands.GET_COLLECTION_DATA, new RequestCollectionData { collectionId = collectionId });

public sealed class ShowCollectionsAlbumPopupCommand()
    : GetPopupWithDataCommand<AlbumData>(PopupsNames.COLLECTIONS_ALBUM_POPUP, AssetBundleType.Collections_Album)
{
    protected override void RequestData(Action<AlbumData> onReceived, Action onFailed) =>
        new GetCollectionsAlbumDataCommand().WithResponseCallback(onReceived).WithFailedResponseCallback(onFailed).Execute();
}
