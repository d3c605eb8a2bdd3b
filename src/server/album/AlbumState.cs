using System.Text.Json.Nodes;

namespace Gemtide.Server;

sealed class AlbumState
{
    /// <summary>The number of copies of each card, by card id. A card that was never found has no entry.</summary>
    public Dictionary<int, int> Copies { get; set; } = [];

    /// <summary>The ids of new cards that the player hasn't looked at in the album yet.</summary>
    public HashSet<int> Unseen { get; set; } = [];

    public int SeenReports { get; set; }

    /// <summary>The decks whose opening the client hasn't shown yet. Their cards are in the album already.</summary>
    public List<JsonObject> Unopened { get; set; } = [];

    public int DecksGiven { get; set; }
    public HashSet<int> PaidCollections { get; set; } = [];

    /// <summary>
    /// The stars of all spare cards that were ever redeemed. This sum also tells which round of redeeming the player is in.
    /// </summary>
    public long RedeemedStars { get; set; }

    /// <summary>
    /// Adds the number of unseen cards to a record. The update count beside it tells the client which of two records is newer.
    /// </summary>
    public JsonObject WithUnseen(JsonObject record)
    {
        record["totalNotDisplayedStamps"] = Unseen.Count;
        record["notDisplayedUpdateCount"] = DecksGiven + SeenReports;
        return record;
    }

    public int CopiesOf(Card card) => Copies.GetValueOrDefault(card.Id);
}

/// <param name="Number">The card's place in its collection, counted from 1. Its picture has the same number.</param>
sealed record Card(int Collection, int Number, string Name, int Stars, int FromLevel)
{
    public int Id => Collection * 100 + Number;

    public JsonObject Show(int copies, bool isSeen, int level) => new()
    {
        ["stampId"] = Id,
        ["stampIdUI"] = Number,
        ["collectionId"] = Collection,
        ["name"] = Name,
        ["stampType"] = Stars,
        ["unlockFromLevel"] = FromLevel,
        ["isLocked"] = level < FromLevel,
        ["amount"] = copies,
        ["isDisplayed"] = isSeen,
    };
}
