using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CollectionsAlbum;

public sealed class ShowCollectCardDeckPopupCommand(CardDeck deck)
    : GetPopupCommand(PopupsNames.COLLECT_CARD_DECK_EXPERIENCE_POPUP, AssetBundleType.Card_Deck_Experience)
{
    // Popups of the type BoardFeature open before most others, for example before a prize wheel that the player has won together with the
    // deck.
    protected override Popup Describe(CommandPayload payload) =>
        base.Describe(payload).WithData(deck).WithPopupType(Popup.PopupTypeEnum.BoardFeature);
}

/// <summary>
/// Opens a card deck and deals its cards. At each card that is new to the player, the dealing stops until that card has been celebrated.
/// </summary>
public sealed class CardDeckOpeningExperiencePopup : PopupBase
{
    const string _className = nameof(CardDeckOpeningExperiencePopup);
    const string SKIP = "Skip";
    const string RestState = "Dealt";
    const int MostCards = 6;

    // These times match the animation clip that deals the cards: seconds until the first card has landed, and between two cards.
    const float FirstLandingSeconds = 1.416f;
    const float LandingGapSeconds = 0.1666f;

    readonly List<CollectExperienceCardContainer> _containers = [];
    readonly Queue<(CardData Card, float Delay)> _newCardsQueue = [];
    Transform _cardsContainer = null!;
    CollectExperienceCardContainer _cardContainerPrefab = null!;
    Image _sleeveOpenImage = null!;
    Image _sleeveSemiOpenImage = null!;
    Image _sleeveClosedImage = null!;
    Image _bodyImage = null!;
    List<CardPackAssets> _cardPackAssetsList = [];
    NewCardExperience _newCardExperience = null!;
    JobHandle? _appearSounds;
    JobHandle? _nextLanding;
    CardDeck _deck = null!;
    bool _areStarsOut;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        _deck = (CardDeck)popupData!;
        CollectionsAlbumService.Instance.ReportShown(_deck);
        var cards = HandleCardDuplications(_deck.cards);
        if (cards.Count is 0 or > MostCards || _cardPackAssetsList.Find(art => art.cardPackType == _deck.typeId) is not { } assets)
        {
            VexoLog.LogError($"{_className}: Error getting assets for cardDeckType of -> {_deck.typeId} with {cards.Count} cards!");
            DestroyPopup();
            return;
        }

        (_sleeveOpenImage.Sprite, _sleeveSemiOpenImage.Sprite) = (assets._sleeveOpenSprite, assets._sleeveSemiOpenSprite);
        (_sleeveClosedImage.Sprite, _bodyImage.Sprite) = (assets._sleeveClosedSprite, assets._bodySprite);
        InitializeCardContainers(cards);
        AwaitNextNewCard();
        Jobs.After(0.5f, () => SoundManager.PlaySound("CardDeckOpenEffect"), this);
        _appearSounds = Jobs.Repeat(0.7f, 0.2f, cards.Count, () => SoundManager.PlaySound("CardAppearEffect"), this);
    }

    /// <summary>
    /// While the cards are being dealt, this only skips ahead. Later it closes the popup, but not before all new cards are celebrated.
    /// </summary>
    public override void ClosePopup()
    {
        if (_popupAnimator!.StateName != RestState)
        {
            _appearSounds?.Kill();
            _popupAnimator.SetTrigger(SKIP);
            if (_nextLanding is not { IsScheduled: true })
                return;

            _nextLanding.Kill();
            OpenNextNewExperience();
        }
        else if (_newCardsQueue.Count == 0)
        {
            ClosePopup("CollectionDeck_OpeningExperience_1Card_Outro");
        }
    }

    public override void DestroyPopup()
    {
        base.DestroyPopup();
        CollectionsAlbumService.UnloadAssets();
        if (!_areStarsOut)
            ClosedDecks.Open(_deck);
    }

    /// <summary>
    /// Called by the animation clip when all cards have been dealt, and by this popup when the last new card has been celebrated.
    /// </summary>
    public void ShowStarsAnimation()
    {
        if (_newCardsQueue.Count > 0 || _areStarsOut)
            return;

        _areStarsOut = true;
        _containers.ForEach(container => container.FlyStar(onLanded: () => ClosedDecks.Open(_deck)));
        CloseByItselfInAutomaticPlay();
    }

    // If a deck contains several copies of a card, only the last one is shown. Its amount then includes all of them.
    static List<CardData> HandleCardDuplications(List<CardData> cards)
    {
        var merged = cards.FindAll(card => card == cards.FindLast(other => other.stampId == card.stampId));
        foreach (var card in merged)
            card.amount += cards.Count(other => other.stampId == card.stampId);
        return merged;
    }

    void InitializeCardContainers(List<CardData> cards)
    {
        var delay = FirstLandingSeconds;
        foreach (var (index, card) in cards.Index())
        {
            var container = _cardContainerPrefab.Instantiate(_cardsContainer);
            container.Name = $"CardContainer ({index + 1})";
            container.SetCollectionCard(card, index, cards.Count);
            _containers.Add(container);
            if (card.IsNew)
            {
                _newCardsQueue.Enqueue((card, delay));
                delay = 0;
            }

            delay += LandingGapSeconds;
        }
    }

    void AwaitNextNewCard()
    {
        var isDealt = _popupAnimator!.StateName == RestState;
        if (_newCardsQueue.TryPeek(out var next) && !isDealt)
            _nextLanding = Jobs.After(next.Delay, OpenNextNewExperience, this);
        else if (_newCardsQueue.Count > 0)
            OpenNextNewExperience();
        else if (isDealt)
            ShowStarsAnimation();
    }

    void OpenNextNewExperience()
    {
        _popupAnimator!.Speed = 0;
        _newCardExperience.Instantiate(Transform).WithFinishCallback(() =>
        {
            _popupAnimator.Speed = 1;
            _newCardsQueue.Dequeue();
            AwaitNextNewCard();
        }).OpenNewCardExperience(_newCardsQueue.Peek().Card);
    }

    public sealed class CardPackAssets
    {
        public CardDeckType cardPackType;
        public Sprite _sleeveOpenSprite = null!;
        public Sprite _sleeveSemiOpenSprite = null!;
        public Sprite _sleeveClosedSprite = null!;
        public Sprite _bodySprite = null!;
    }
}
