using Vexo.App;

namespace Feature.CollectionsAlbum;

/// <summary>The latest album that the server has sent.</summary>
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

    /// <summary>How many cards of a collection the player hasn't looked at yet. The index is the collection's id minus 1.</summary>
    public int GetDisplayedCards(int index) => GetAlbumCollectionsData().ElementAtOrDefault(index)?.totalNotDisplayedStamps ?? 0;

    public RedeemData GetRedeemData() => GetAlbumData()?.redeemData ?? new();
}
