using Vexo.App;

namespace Feature.CollectionsAlbum;

/// <summary>The album as the server last told of it.</summary>
public sealed class CollectionsAlbumDataModel
{
    AlbumData? _albumData;

    public void UpdateAlbumData(AlbumData album) => _albumData = album;

    public AlbumData? GetAlbumData()
    {
        if (_albumData == null)
            VexoLog.LogError($"{nameof(CollectionsAlbumDataModel)}: albumData is null!");
        return _albumData;
    }

    public List<AlbumCollectionData> GetAlbumCollectionsData() => GetAlbumData()?.userAlbumCollections ?? [];

    public int GetTotalCollectionsCount() => GetAlbumCollectionsData().Count;

    /// <summary>The unseen cards of the collection at this place, which is its id less one.</summary>
    public int GetDisplayedCards(int index) => GetAlbumCollectionsData().ElementAtOrDefault(index)?.totalNotDisplayedStamps ?? 0;

    public RedeemData GetRedeemData() => GetAlbumData()?.redeemData ?? new();
}
