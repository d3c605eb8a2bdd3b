/*
 * Turns between the pages of the album, with the current page number as the state that the rest
 * depends on. Page 0 is registered by InitPopup, while a collection's page is created on the first
 * visit and reused later. Collection buttons, arrows and the album tab all go through
 * ShowCollectionView, which picks both pages, locks the arrows, updates the controls and starts
 * the two turns. The other two tabs close the album and execute the command of another popup.
 */
using Feature.FeaturesButton;
using Vexo.App;
using Vexo.UI;
using static Feature.CollectionsAlbum.AlbumTabButton;

namespace Feature.CollectionsAlbum;

/// <summary>
/// The album, shown as a book. Page 0 lists the collections, and the number of every other page is the id of its collection.
/// </summary>
public sealed class CollectionsAlbumPopup : PopupBase
{
    const string COLLECTION_ALBUM_FIRST_OPEN_KEY = "CollectionAlbumFirstOpenKey";
    const float ArrowsDelay = 1;

    readonly Dictionary<int, ScrollableView> _scrollableViewsList = [];
    AlbumTabButton _albumTabButton = null!;
    AlbumTabButton _redeemTabButton = null!;
    AlbumTabButton _storeTabButton = null!;
    VexoButton _leftArrowButton = null!;
    VexoButton _rightArrowButton = null!;
    VexoButton _infoButton = null!;
    MainCollectionsView _mainCollectionsView = null!;
    CollectionView _collectionViewTemplate = null!;
    Transform _viewsContainer = null!;
    CollectionsAlbumInfoPopup _infoPopup = null!;
    CanvasGroup _canvasGroup = null!;
    int _currentCollectionId;
    /// <summary>
    /// Holds a job only while the arrows wait to be unlocked. ToggleArrowButtonsInteraction kills
    /// it and sets it back to null, also when the job itself makes the call.
    /// </summary>
    JobHandle? toggleArrowButtonsJob;

    static CollectionsAlbumDataModel DataModel => CollectionsAlbumService.Instance.GetDataModel();

    AlbumTabButton[] Tabs => [_albumTabButton, _redeemTabButton, _storeTabButton];

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _scrollableViewsList[0] = _mainCollectionsView;
        _mainCollectionsView.Initialize(DataModel.GetAlbumCollectionsData());
        _mainCollectionsView.OnCollectionButtonClickedEvent += button => ShowCollectionView(button.GetCollectionId());

        foreach (var tab in Tabs)
        {
            tab.Initialize();
            tab.OnTabClickedEvent += OnTabClickedEventHandler;
        }

        _albumTabButton.SetState(TabState.Selected);
        // The store tab needs both conditions: the store is listed, and the feature is open for
        // the player's level.
        _storeTabButton.Object.SetActive(
            ShowCoinStorePopupCommand.IsStoreListed && FeaturesButtonsService.Instance.IsFeatureOpenForLevel(FeatureType.CoinStore));
        _leftArrowButton.AddListener(() => ShowCollectionView(_currentCollectionId - 1));
        _rightArrowButton.AddListener(() => ShowCollectionView(_currentCollectionId + 1));
        ShowControls();

        _infoPopup.InitializeWith(_infoButton);
        TryFirstOpenInformationPopup();
    }

    public override void ClosePopup()
    {
        _canvasGroup.BlocksTaps = false;
        ClosePopup("CollectionAlbum_Outro");
    }

    public override void DestroyPopup()
    {
        base.DestroyPopup();
        CollectionsAlbumService.UnloadAssets();
    }

    /// <summary>
    /// A click on the album tab returns from any collection to page 0. If page 0 is already shown,
    /// ShowCollectionView returns early and nothing turns.
    /// </summary>
    void OnTabClickedEventHandler(AlbumTabButton clicked)
    {
        foreach (var tab in Tabs)
            tab.SetState(tab == clicked ? TabState.Select : TabState.UnSelected);

        if (clicked == _albumTabButton)
            ShowCollectionView(0);
        else if (clicked == _redeemTabButton)
            LeaveFor(new ShowRedeemCardsPopupCommand(DataModel.GetRedeemData()));
        else
            LeaveFor(new ShowCoinStorePopupCommand());
    }

    void LeaveFor(GetPopupCommand popup)
    {
        ClosePopup();
        popup.WithWaitingPlayer().Execute();
    }

    void ShowCollectionView(int collectionId)
    {
        if (collectionId == _currentCollectionId)
            return;

        // Both pages are looked up before the current number changes, because the old page is
        // found by that number.
        var (old, target) = (_scrollableViewsList[_currentCollectionId], GetCollectionViewById(collectionId));
        var isForward = collectionId > _currentCollectionId;
        _currentCollectionId = collectionId;
        ToggleArrowButtonsInteraction(false);
        ShowControls();
        // The order of these two calls decides which page lies on top. Both can move their page to
        // the front, and the last one wins. From page 2 to 3, page 3 comes forward first and page
        // 2 then covers it while turning away. From 3 to 2, only page 2 moves to the front.
        target.TurnTo(isForward);
        old.TurnFrom(isForward);
        SoundManager.PlaySound(Vexo.Utils.RandomSign() > 0 ? "CollectionsAlbumTurnPageOpen" : "CollectionsAlbumTurnPageClose");
    }

    ScrollableView GetCollectionViewById(int collectionId) =>
        _scrollableViewsList.GetValueOrDefault(collectionId) ?? CreateCollectionView(collectionId);

    ScrollableView CreateCollectionView(int collectionId)
    {
        var page = _collectionViewTemplate.Instantiate(_viewsContainer);
        page.Initialize(collectionId);
        page.OnCardsSeenEvent += () => _mainCollectionsView.SetButtonUndisplayed(collectionId);
        page.OnCollectionAssetsLoadedEvent += () =>
        {
            // A page may finish loading after the player has turned on, so only the current page
            // may unlock the arrows. If the event comes again during the delay, the job that is
            // already scheduled is kept.
            if (collectionId == _currentCollectionId)
                toggleArrowButtonsJob ??= Jobs.After(ArrowsDelay, () => ToggleArrowButtonsInteraction(true), this);
        };
        return _scrollableViewsList[collectionId] = page;
    }

    void ShowControls()
    {
        // Relies on the collection ids running from 1 to the total count without gaps. With 10
        // collections, page 0 has only the info button, page 1 only the right arrow, page 10 only
        // the left one, and the pages between have both arrows.
        _infoButton.Object.SetActive(_currentCollectionId == 0);
        _leftArrowButton.Object.SetActive(_currentCollectionId > 1);
        _rightArrowButton.Object.SetActive(_currentCollectionId > 0 && _currentCollectionId < DataModel.GetTotalCollectionsCount());
    }

    void ToggleArrowButtonsInteraction(bool state)
    {
        toggleArrowButtonsJob?.Kill();
        toggleArrowButtonsJob = null;
        _leftArrowButton.Interactable = _rightArrowButton.Interactable = state;
    }

    void TryFirstOpenInformationPopup()
    {
        if (ConstStoredPrefs.IsFirstTime(COLLECTION_ALBUM_FIRST_OPEN_KEY))
            _infoPopup.TogglePopup(true);
    }
}
