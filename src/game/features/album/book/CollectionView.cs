/*
 * Fetches a collection when its page is first shown, fills the card slots and reports the new
 * cards to the server as seen. TurnTo draws the page from the kept data or starts a fetch, whose
 * answer arrives in OnFetched. SetCollectionView then starts the pictures and the report.
 * Initialize must come before TurnTo, because it sets the id that the requests and pictures use.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>The album page of one collection. A hidden page keeps its card data, but unloads its pictures.</summary>
public sealed class CollectionView : ScrollableView
{
    Image _collectionLogoImage = null!;
    SceneObject _assetBundleLoader = null!;
    SceneObject _progressBarObject = null!;
    SceneObject _completedProgressBarObject = null!;
    Image _progressBarImage = null!;
    Label _progressBarText = null!;
    RewardContainer _prize = null!;
    CardContainer[] _cardContainers = [];
    CollectionData? _collectionData;
    int _collectionId;
    /// <summary>
    /// Stops a second request if the player leaves the page and returns before the answer.
    /// </summary>
    bool _isFetching;
    /// <summary>
    /// Cleared only by a failure. After a success the kept data has no new cards left, and it isn't
    /// fetched again.
    /// </summary>
    bool _isReporting;

    /// <summary>Raised when the page's data and pictures have been loaded, or have failed to load.</summary>
    public event Action? OnCollectionAssetsLoadedEvent;

    /// <summary>Raised when the server has recorded that the player has seen the new cards of this page.</summary>
    public event Action? OnCardsSeenEvent;

    public void Initialize(int collectionId)
    {
        _collectionId = collectionId;
        Name = Name.Replace("(Clone)", $"_{collectionId}");
    }

    public override void TurnTo(bool isForward)
    {
        base.TurnTo(isForward);
        if (_collectionData != null)
            SetCollectionView(_collectionData);
        else if (!_isFetching)
            Fetch();
    }

    protected override void Hide()
    {
        base.Hide();
        CollectionsAlbumService.UnloadAssetsByCollectionId(_collectionId);
    }

    void Fetch()
    {
        _isFetching = true;
        new GetCollectionDataCommand(_collectionId)
            .WithResponseCallback(OnFetched)
            .WithFailedResponseCallback(() => OnFetched(null))
            .Execute();
    }

    void OnFetched(CollectionData? data)
    {
        (_isFetching, _collectionData) = (false, data);
        // The player may have left the page by now. The data is kept for the next TurnTo, but no
        // pictures are loaded, since Hide has already done its unloading. After a failure the data
        // is null, so the next TurnTo fetches again.
        if (!IsActiveAndEnabled)
            return;

        if (data == null)
            OnCollectionAssetsLoadedEvent?.Invoke();
        else
            SetCollectionView(data);
    }

    void SetCollectionView(CollectionData data)
    {
        _completedProgressBarObject.SetActive(data.isCompleted);
        _progressBarObject.SetActive(!data.isCompleted);
        _progressBarText.Text = $"{data.collectedStampsAmount} / {data.totalStamps}";
        _progressBarImage.FillAmount = data.collectedStampsAmount / (float)data.totalStamps;
        _prize.SetPrize(data.isCollected ? null : data.availablePrizes?.FirstOrDefault());

        // Counts the logo and the slots that get a card: 9 slots and 7 cards give 1 + 7 = 8. It
        // must be set before the loop, because a locked slot calls back at once. Each call has its
        // own counter, so late callbacks from an earlier showing don't disturb it.
        var awaited = 1 + Math.Min(_cardContainers.Length, data.stamps.Count);
        foreach (var (slot, card) in _cardContainers.Zip(data.stamps))
            slot.Initialize(card, CheckIfLoadedAssets);
        var logo = new GetCollectionCardSpriteCommand().GetCollectionLogo();
        CollectionsAlbumService.ShowPicture(this, logo, _collectionId, _collectionLogoImage, _assetBundleLoader, CheckIfLoadedAssets);
        SendDisplayedCards(data.stamps.FindAll(card => card.IsNew));

        void CheckIfLoadedAssets()
        {
            if (--awaited == 0 && IsActiveAndEnabled)
                OnCollectionAssetsLoadedEvent?.Invoke();
        }
    }

    void SendDisplayedCards(List<CardData> cards)
    {
        if (cards.Count == 0 || _isReporting)
            return;

        _isReporting = true;
        var report = new DisplayedCardsRequest { stampIds = [.. cards.Select(card => card.stampId)] };
        new SessionCommand<UnseenCards>(nameof(CollectionView), HttpAPICommands.SET_CARDS_IS_DISPLAYED, report)
        { FailureText = "Error 'SendDisplayedCards', ex -> " }
            .WithResponseCallback(OnSeen)
            .WithFailedResponseCallback(OnFailed)
            .Execute();

        void OnSeen(UnseenCards answer)
        {
            cards.ForEach(card => card.isDisplayed = true);
            // Without a total from the server, the stored number is reduced by the cards reported
            // here. A total goes through the service, which ignores it if its update count is
            // lower than the last one.
            if (answer.totalNotDisplayedStamps is null)
                new UpdateAlbumNotificationCommand().WithNotificationToRemove(cards.Count).Execute();
            else
                CollectionsAlbumService.Instance.UpdateUnseenCards(answer);
            if (!IsDestroyed)
                OnCardsSeenEvent?.Invoke();
        }

        // The server may have received the report although the request failed. The refreshed album contains the right number of unseen
        // cards.
        void OnFailed()
        {
            // The cards still count as new, so the next showing of the page can report them again.
            _isReporting = false;
            CollectionsAlbumService.Instance.RefreshAlbum();
        }
    }

    sealed class DisplayedCardsRequest : ConvertableObject
    {
        public int[] stampIds { get; set; } = [];
    }
}
