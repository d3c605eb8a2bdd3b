using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Feature.CollectionsAlbum;

// In the names below, a "stamp" is a card, and an "envelope" is a deck of cards.
public class UnseenCards : ConvertableObject
{
    /// <summary>Null if the server hasn't sent this count.</summary>
    public int? totalNotDisplayedStamps { get; set; }
    public int notDisplayedUpdateCount { get; set; }
}

public sealed class AlbumData : UnseenCards
{
    /// <summary>The collections, sorted by id. The first one has the id 1.</summary>
    public List<AlbumCollectionData> userAlbumCollections { get; set; } = [];
    public List<CardDeck>? pendingEnvelopes { get; set; }
    public RedeemData redeemData { get; set; } = new();
    public StarsData? updateStarsResult { get; set; }
}

public sealed class AlbumCollectionData
{
    public int collectionId { get; set; }
    public int unlockFromLevel { get; set; }
    public string? name { get; set; }
    public bool isActive { get; set; }
    public bool isCompleted { get; set; }

    /// <summary>True if the player has been given the prizes for completing the collection.</summary>
    public bool isCollected { get; set; }
    public int totalStamps { get; set; }
    public int collectedStampsAmount { get; set; }
    public int totalNotDisplayedStamps { get; set; }
    public List<Message>? availablePrizes { get; set; }

    public override string ToString() => $"Collection -> ID = {collectionId} | Name = {name}";
}

public sealed class CollectionData : ConvertableObject
{
    public int collectionId { get; set; }
    public bool isCollected { get; set; }
    public bool isCompleted { get; set; }
    public bool isActive { get; set; }
    public int totalStamps { get; set; }
    public int collectedStampsAmount { get; set; }
    public List<Message>? availablePrizes { get; set; }
    public List<CardData> stamps { get; set; } = [];
}

public sealed class CardData
{
    /// <summary>How many copies of the card the player has. For a card in a deck, the copies in that deck aren't counted.</summary>
    public int amount { get; set; }
    public bool isDisplayed { get; set; }
    public int stampId { get; set; }

    /// <summary>The number of the card's picture within its collection.</summary>
    public int stampIdUI { get; set; }

    /// <summary>The card's rarity, from 1 to 5 stars.</summary>
    public int stampType { get; set; }
    public int unlockFromLevel { get; set; }
    public string name { get; set; } = "";
    public string? reColorHex { get; set; }
    public int collectionId { get; set; }
    public bool isLocked { get; set; }
    public int starsAdded { get; set; }

    internal bool IsNew => amount >= 1 && !isDisplayed;
}

public sealed class CardDeck : Message
{
    public CardDeckType typeId { get; set; }
    public string uniqId { get; set; } = "";

    /// <summary>One entry for each card in the deck. The same card may appear several times.</summary>
    public List<CardData> cards { get; set; } = [];
}

public sealed class CardDeckDataResponse : UnseenCards
{
    public StarsData? updateStarsResult { get; set; }
    public List<CardDeck>? cardDecks { get; set; }
    public List<int>? newCompletedCollectionsIds { get; set; }
}

public sealed class RedeemData
{
    public int numberOfStarsInRound { get; set; }
    public int numberOfStarsToCompleteRound { get; set; }
    public int numberOfStarsToRedeem { get; set; }
    public int code { get; set; }

    /// <summary>How far the bar of the current round is filled, in per cent.</summary>
    public float redeemLocationOnBar { get; set; }
    public List<Message>? availablePrizesData { get; set; }

    public bool CanRedeem() => code != 1;
}

public sealed class RedeemRound
{
    public int numberOfStarsUserStartedTheRound { get; set; }
    public int numberOfStarsUserFinishedTheRedeem { get; set; }
    public int numberOfStarsToCompleteTheRound { get; set; }

    /// <summary>The prizes to show at the end of this round: the next round's prizes, or this round's own if it is the last.</summary>
    public List<Message>? availablePrizesData { get; set; }
}

public sealed class ConvertResponseData : ConvertableObject
{
    public List<RedeemRound>? completedRoundsArrayForUI { get; set; }
}
