namespace Feature.CollectionsAlbum;

/// <summary>
/// The decks that the player hasn't opened yet. The server's totals already include their cards and stars. The counters on the screen leave
/// out a deck's cards and stars until the deck is opened, so as not to give its contents away.
/// </summary>
public static class ClosedDecks
{
    static readonly List<CardDeck> Decks = [];

    public static event Action? Changed;

    public static int Stars => NewCards.Sum(card => card.starsAdded);
    public static int NewCardsAmount => NewCards.Count();

    static IEnumerable<CardData> NewCards =>
        Decks.SelectMany(deck => deck.cards.DistinctBy(card => card.stampId)).Where(card => !card.isDisplayed);

    public static void Add(CardDeck deck)
    {
        if (deck.cards.TrueForAll(card => card.isDisplayed))
            return;

        Decks.Add(deck);
        Guarded.Each(Changed);
    }

    public static void Open(CardDeck deck)
    {
        if (Decks.Remove(deck))
            Guarded.Each(Changed);
    }

    /// <summary>Called before the player is logged in again. The answer to that login lists all unopened decks.</summary>
    public static void Clear() => Decks.Clear();
}
