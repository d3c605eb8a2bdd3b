using Feature.FeaturesButton;
using Vexo.App;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>The album as a book: leaf 0 lists the collections, and each of them has the leaf of its id.</summary>
public sealed class CollectionsAlbumPopup : PopupBase
{
    const string COLLECTION_ALBUM_FIRST_OPEN_KEY = "CollectionAlbumFirstOpenKey";
    const float ArrowsDelay = 1;

    readonly Dictionary<int, ScrollableView> _scrollableViewsList = [];
    VexoButton _albumTabButton = null!;
    VexoButton _redeemTabButton = null!;
    VexoButton _storeTabButton = null!;
    VexoButton _leftArrowButton = null!;
    VexoButton _rightArrowButton = null!;
    VexoButton _infoButton = null!;
    MainCollectionsView _mainCollectionsView = null!;
    CollectionView _collectionViewTemplate = null!;
    Transform _viewsContainer = null!;
    InfoPopup _infoPopup = null!;
    CanvasGroup _canvasGroup = null!;
    AlbumData _album = null!;
    int _currentCollectionId;
    JobHandle? toggleArrowButtonsJob;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _album = (AlbumData)popupData!;
        _scrollableViewsList[0] = _mainCollectionsView;
        _mainCollectionsView.Initialize(_album.userAlbumCollections, ShowCollectionView);

        _albumTabButton.AddListener(() => ShowCollectionView(0));
        _redeemTabButton.AddListener(() => LeaveFor(new ShowRedeemCardsPopupCommand(_album.redeemData)));
        _storeTabButton.AddListener(() => LeaveFor(new ShowCoinStorePopupCommand()));
        _storeTabButton.Object.SetActive(
            ShowCoinStorePopupCommand.IsStoreListed && FeaturesButtonsService.Instance.IsFeatureOpenForLevel(FeatureType.CoinStore));
        _leftArrowButton.AddListener(() => ShowCollectionView(_currentCollectionId - 1));
        _rightArrowButton.AddListener(() => ShowCollectionView(_currentCollectionId + 1));
        ShowControls();

        _infoPopup.Initialize();
        _infoPopup.OnInformationCloseButtonClickedEvent += () => _infoPopup.TogglePopup(false);
        _infoButton.AddListener(ShowInformation);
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

    void LeaveFor(GetPopupCommand popup)
    {
        ClosePopup();
        popup.WithAutoShowPopup().Execute();
    }

    void ShowCollectionView(int collectionId)
    {
        if (collectionId == _currentCollectionId)
            return;

        var (old, target) = (_scrollableViewsList[_currentCollectionId], GetCollectionViewById(collectionId));
        var isForward = collectionId > _currentCollectionId;
        _currentCollectionId = collectionId;
        ToggleArrowButtonsInteraction(false);
        ShowControls();
        target.TurnTo(isForward);
        old.TurnFrom(isForward);
        SoundManager.PlaySound(Vexo.Utils.RandomSign() > 0 ? "CollectionsAlbumTurnPageOpen" : "CollectionsAlbumTurnPageClose");
    }

    ScrollableView GetCollectionViewById(int collectionId)
    {
        if (_scrollableViewsList.TryGetValue(collectionId, out var known))
            return known;

        var page = _collectionViewTemplate.Instantiate(_viewsContainer);
        page.Initialize(collectionId);
        page.OnCardsSeenEvent += () => _mainCollectionsView.SetButtonUndisplayed(collectionId);
        page.OnCollectionAssetsLoadedEvent += () =>
        {
            if (collectionId == _currentCollectionId)
                toggleArrowButtonsJob ??= Jobs.After(ArrowsDelay, () => ToggleArrowButtonsInteraction(true), this);
        };
        return _scrollableViewsList[collectionId] = page;
    }

    void ShowControls()
    {
        _infoButton.Object.SetActive(_currentCollectionId == 0);
        _leftArrowButton.Object.SetActive(_currentCollectionId > 1);
        _rightArrowButton.Object.SetActive(_currentCollectionId > 0 && _currentCollectionId < _album.userAlbumCollections.Count);
    }

    void ToggleArrowButtonsInteraction(bool state)
    {
        toggleArrowButtonsJob?.Kill();
        toggleArrowButtonsJob = null;
        _leftArrowButton.Interactable = _rightArrowButton.Interactable = state;
    }

    void ShowInformation()
    {
        SoundManager.PlaySound("CollectionsAlbumInformationPopup");
        _infoPopup.TogglePopup(true);
    }

    void TryFirstOpenInformationPopup()
    {
        if (ConstStoredPrefs.IsFirstTime(COLLECTION_ALBUM_FIRST_OPEN_KEY))
            ShowInformation();
    }
}
