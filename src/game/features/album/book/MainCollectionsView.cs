/*
 * Creates a button per collection and keeps the buttons by collection id, so that a single one can
 * be updated later. Clicks on the buttons are passed on through one event of the view, which
 * leaves the turning of the page to its subscriber.
 */
using Vexo.App;

namespace Feature.CollectionsAlbum;

/// <summary>The first page of the album, with one button for each collection.</summary>
public sealed class MainCollectionsView : ScrollableView
{
    readonly Dictionary<int, CollectionButton> _collectionButtons = [];
    CollectionButton _collectionButtonTemplate = null!;
    Transform _collectionButtonsContainer = null!;

    public event Action<CollectionButton>? OnCollectionButtonClickedEvent;

    public void Initialize(List<AlbumCollectionData> collections) => collections.ForEach(CreateCollectionButton);

    /// <summary>
    /// Throws if the id has no button, so Initialize must have run with that collection in its
    /// list.
    /// </summary>
    public void SetButtonUndisplayed(int collectionId) => _collectionButtons[collectionId].SetUndisplayed();

    void CreateCollectionButton(AlbumCollectionData collection)
    {
        var button = _collectionButtons[collection.collectionId] = _collectionButtonTemplate.Instantiate(_collectionButtonsContainer);
        button.Name = button.Name.Replace("(Clone)", $"_ID_{collection.collectionId}");
        button.Initialize(collection);
        // The event is read at the time of the click, so subscribers that join after Initialize
        // are called too.
        button.OnCollectionButtonClickedEvent += clicked => OnCollectionButtonClickedEvent?.Invoke(clicked);
        VexoLog.Log($"{nameof(MainCollectionsView)}: Created location view object with {collection}");
    }
}
