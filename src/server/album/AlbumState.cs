using System.Text.Json.Nodes;

namespace Gemtide.Server;

sealed class AlbumState
{
    /// <summary>By card id; a card that was never found has no entry.</summary>
    public Dictionary<int, int> Copies { get; set; } = [];

    /// <summary>The cards whose page the player hasn't opened since they were found.</summary>
    public HashSet<int> Unseen { get; set; } = [];

    public int SeenReports { get; set; }

    /// <summary>The decks that the client hasn't reported as shown. Their cards are in the album already.</summary>
    public List<JsonObject> Unopened { get; set; } = [];

    public int DecksGiven { get; set; }
    public HashSet<int> PaidCollections { get; set; } = [];

    /// <summary>All spare stars that were ever redeemed; the rounds follow from them.</summary>
    public long RedeemedStars { get; set; }

    /// <summary>Adds the number of unseen cards to a record, with a count by which the client knows one that was overtaken.</summary>
    public JsonObject WithUnseen(JsonObject record)
    {
        record["totalNotDisplayedStamps"] = Unseen.Count;
        record["notDisplayedUpdateCount"] = DecksGiven + SeenReports;
        return record;
    }

    public int CopiesOf(Card card) => Copies.GetValueOrDefault(card.Id);
}

/// <param name="Number">Its place in the collection, and its picture; from 1, like the collections.</param>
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
