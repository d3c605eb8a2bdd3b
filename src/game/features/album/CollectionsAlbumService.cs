using Providers.AssetsProviders.VexoProviders;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CollectionsAlbum;

/// <summary>
/// Opens each card deck once, even if the server sends it several times, and then celebrates the collections that the cards have completed.
/// </summary>
public sealed partial class CollectionsAlbumService : SingletonObject<CollectionsAlbumService>, IPrizeMessageSubscriber
{
    const float PushPatienceSeconds = 2;
    const float RetrySeconds = 5;

    readonly CollectionsAlbumDataModel _dataModel = new();
    readonly List<CardDeck> _pendingCardDecks = [];
    readonly HashSet<string> _takenDeckIds = [];

    /// <summary>
    /// The decks that the player has seen. The next login may bring one of them again, if the report that it was shown hasn't reached the
    /// server.
    /// </summary>
    readonly HashSet<string> _shownDeckIds = [];
    CompletedCollectionsHandler _completedCollectionsHandler = null!;
    bool _isLoaded;
    int _unseenUpdateCount;

    /// <summary>
    /// How many decks the player has collected as prizes, minus how many decks the server has sent. The server sends decks by push, which
    /// can be late or get lost.
    /// </summary>
    long _decksOwed;

    protected override void Initialize()
    {
        _completedCollectionsHandler = new CompletedCollectionsHandler(onAnswered: CelebrateCollections);
        PrizeMessageService.Instance.SubscribeForMessages(this);
        PrizeMessageService.Instance.ShowInCollectPopup(REDEEM_STAMPS);
        SetGift(AvailablePrizes.CardDeck, OnDeckCollected);
        SocketProvider.Listen<CardDeckDataResponse>(SocketDelegateEnum.OPEN_MULTIPLE_CARD_DECKS, OnOpenMultipleCardDecks);
        PopupManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedStateHandler;
        VexoEventSystem.AppEvents.LoginCompleted += OnLoginCompleted;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += OnLoadingCompletedHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnRelogin;
        TutorialService.WhenFeatureOpens(FeatureType.CollectionsAlbum, () => TutorialService.AddTutorial(TutorialService.ALBUM_TUTORIAL));
    }

    public CollectionsAlbumDataModel GetDataModel() => _dataModel;

    public bool CanHandlePrize(Message message) => message is CardDeck { isHandled: false };

    public void HandlePrize(Message message) => HandlePendingCardDecks([(CardDeck)message]);

    public void UpdateAlbumData(AlbumData album)
    {
        _dataModel.UpdateAlbumData(album);
        var unpaid = album.userAlbumCollections.Where(collection => collection is { isCompleted: true, isCollected: false })
            .Select(collection => collection.collectionId);
        Take(album.pendingEnvelopes, unpaid, album, album.updateStarsResult);
        OpenDecksWhenPlayerIsFree();
    }

    public void UpdateUnseenCards(UnseenCards unseen)
    {
        if (unseen.totalNotDisplayedStamps is not { } total || unseen.notDisplayedUpdateCount < _unseenUpdateCount)
            return;

        _unseenUpdateCount = unseen.notDisplayedUpdateCount;
        new UpdateAlbumNotificationCommand().WithNotificationAmount(total).Execute();
    }

    /// <summary>
    /// Fetches the album, and tries again until that succeeds. Called when the number of unseen cards may be out of date.
    /// </summary>
    public void RefreshAlbum()
    {
        var session = LoginSession.Current;
        new GetCollectionsAlbumDataCommand { IsAwaited = false }
            .WithFailedResponseCallback(() => Jobs.After(RetrySeconds, session.Guard(RefreshAlbum)))
            .Execute();
    }

    public void ReportShown(CardDeck deck)
    {
        _shownDeckIds.Add(deck.uniqId);
        var (session, report) = (LoginSession.Current, new DisplayedCardDeck { uniqIds = [deck.uniqId] });
        new SessionCommand<EmptyRequest>(
                nameof(CardDeckOpeningExperiencePopup), HttpAPICommands.DELETE_MULTIPLE_DISPLAYED_CARD_DECKS, report)
        { FailureText = "Error 'SendDisplayedCardDeckIdToServer', ex -> ", IsAwaited = false }
            .WithFailedResponseCallback(() => Jobs.After(RetrySeconds, session.Guard(() => ReportShown(deck))))
            .Execute();
    }

    void OnOpenMultipleCardDecks(CardDeckDataResponse push)
    {
        var isLate = _decksOwed > 0;
        Take(push.cardDecks, push.newCompletedCollectionsIds, push, push.updateStarsResult);
        if (isLate)
            OpenDecksWhenPlayerIsFree();
    }

    void Take(List<CardDeck>? decks, IEnumerable<int>? completedIds, UnseenCards unseenCards, StarsData? stars)
    {
        _decksOwed -= HandlePendingCardDecks(decks);
        _completedCollectionsHandler.HandleCompletedCollections(completedIds ?? []);
        CelebrateCollections();
        UpdateUnseenCards(unseenCards);
        if (stars != null)
            DataLayer.Instance.UpdateStarsAmount(stars);
    }

    /// <summary>Takes the decks that are not known yet, and returns their number.</summary>
    int HandlePendingCardDecks(List<CardDeck>? decks)
    {
        var unknown = decks?.FindAll(deck => _takenDeckIds.Add(deck.uniqId)) ?? [];
        foreach (var deck in unknown)
        {
            if (_shownDeckIds.Contains(deck.uniqId))
            {
                ReportShown(deck);
                continue;
            }

            _pendingCardDecks.Add(deck);
            ClosedDecks.Add(deck);
        }

        return unknown.Count;
    }

    void OnDeckCollected(Message prize)
    {
        _decksOwed += prize.amount;
        OpenPendingDecks();
        Jobs.After(PushPatienceSeconds, () =>
        {
            if (_decksOwed > 0)
                new GetCollectionsAlbumDataCommand().WithResponseCallback(_ => _decksOwed = 0).Execute();
        });
    }

    void OnPopupManagerChangedStateHandler(PopupManager.State state)
    {
        if (state == PopupManager.State.Idle)
            OpenDecksWhenPlayerIsFree();
    }

    // If a popup is about to show a deck as a prize, the deck opens only after that popup.
    void OpenDecksWhenPlayerIsFree() => MatchManager.Instance.WhenPlayerIsFree(() =>
    {
        if (!PrizeMessageService.Instance.IsAboutToShow(AvailablePrizes.CardDeck))
            OpenPendingDecks();
    });

    void OpenPendingDecks()
    {
        if (!_isLoaded)
            return;

        var decks = _pendingCardDecks.ToArray();
        _pendingCardDecks.Clear();
        foreach (var deck in decks)
        {
            var fetchPopup = LoginSession.Current.Guard(() => OpenOnceFetched(deck));
            Show(new ShowCollectCardDeckPopupCommand(deck).WithCommandFailedCallback(fetchPopup));
        }
    }

    // If the deck's popup has failed although its bundle is in storage, another download wouldn't help. The deck then opens after the next
    // login.
    void OpenOnceFetched(CardDeck deck)
    {
        if (!AssetBundlesManager.Instance.IsBundleInStorage($"{AssetBundleType.Card_Deck_Experience}"))
            AssetBundlesManager.Instance.GetBundleByType(AssetBundleType.Card_Deck_Experience, _ =>
            {
                _pendingCardDecks.Add(deck);
                OpenDecksWhenPlayerIsFree();
            });
    }

    // The prizes of a collection are requested only when they can be shown at once. If they were requested earlier and the game then ended,
    // the player would never see them.
    void CelebrateCollections() => MatchManager.Instance.WhenPlayerIsFree(() =>
    {
        if (_completedCollectionsHandler.GetCompletedCollectionData() is not { } paid)
        {
            if (_pendingCardDecks.Count == 0)
                _completedCollectionsHandler.SendNextUnpaid();
            return;
        }

        // The celebration doesn't wait for pending decks, because one of them may be a prize of this collection and should open afterwards.
        _completedCollectionsHandler.RemoveCollectionData(paid.collectionId);
        Show(new ShowCollectionCompletedPopupCommand(paid), () => PrizeMessageService.Instance.CollectUnhandled(paid.rewardMessages));
    });

    void Show(GetPopupCommand command, Action? onEnded = null) =>
        command.WithEndedCallback(LoginSession.Current.Guard(onEnded + CelebrateCollections)).ShowAndHoldBoard();

    void OnLoginCompleted() => HandlePendingCardDecks(GameManager.GetUserData()!.pendingEnvelopes);

    void OnLoadingCompletedHandler()
    {
        _isLoaded = true;
        _completedCollectionsHandler.HandleCompletedCollections(GameManager.GetUserData()!.unpaidCollectionsIds ?? []);
        CelebrateCollections();
        OpenDecksWhenPlayerIsFree();
    }

    void OnRelogin()
    {
        (_isLoaded, _decksOwed, _unseenUpdateCount) = (false, 0, 0);
        _pendingCardDecks.Clear();
        _takenDeckIds.Clear();
        _completedCollectionsHandler.Clear();
        ClosedDecks.Clear();
    }

    sealed class DisplayedCardDeck : ConvertableObject
    {
        public string[] uniqIds { get; set; } = [];
    }
}
