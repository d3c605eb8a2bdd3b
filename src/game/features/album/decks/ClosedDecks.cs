namespace Feature.CollectionsAlbum;

/// <summary>
/// Decks whose cards the player has yet to see. The server has counted these cards already; the counters wait, so as not to give them away.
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

    /// <summary>The next login tells of them anew.</summary>
    public static void Clear() => Decks.Clear();
}
