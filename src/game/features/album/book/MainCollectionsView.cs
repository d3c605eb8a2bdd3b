namespace Feature.CollectionsAlbum;

/// <summary>The album's first leaf: one button for each collection.</summary>
public sealed class MainCollectionsView : ScrollableView
{
    readonly Dictionary<int, CollectionButton> _collectionButtons = [];
    CollectionButton _collectionButtonTemplate = null!;
    Transform _collectionButtonsContainer = null!;

    public void Initialize(List<AlbumCollectionData> collections, Action<int> onChosen)
    {
        foreach (var collection in collections)
        {
            var button = _collectionButtons[collection.collectionId] = _collectionButtonTemplate.Instantiate(_collectionButtonsContainer);
            button.Name = button.Name.Replace("(Clone)", $"_ID_{collection.collectionId}");
            button.Initialize(collection, () => onChosen(collection.collectionId));
        }
    }

    public void SetButtonUndisplayed(int collectionId) => _collectionButtons[collectionId].SetUndisplayed();
}
