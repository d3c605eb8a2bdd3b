namespace Gemtide.Server;

/// <param name="FromLevel">For a card that opens later than its collection.</param>
sealed record CardNumbers(string Name, int Stars, int FromLevel = 0) : IChecked
{
    public void Check(NumberCheck check) => check.That(Stars is >= 1 and <= 5, "a card has 1 to 5 stars.");
}

/// <param name="Cards">In the order of their pictures.</param>
sealed record CollectionNumbers(string Name, int FromLevel, Prize Prize, CardNumbers[] Cards) : IChecked
{
    public const int Size = 9;

    public void Check(NumberCheck check) => check.That(Cards.Length == Size, $"a collection has {Size} cards.");
}

/// <param name="StarWeights">The chance of each single card, by its stars.</param>
/// <param name="SureStars">One of the deck's cards has at least so many stars.</param>
/// <param name="Coins">Paid in its place to a player who has no album yet.</param>
sealed record DeckNumbers(int Cards, int[] StarWeights, int SureStars, long Coins) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(Cards is >= 1 and <= 6 && Coins > 0, "a deck holds 1 to 6 cards, and is worth some coins.");
        check.That(StarWeights.Length == 5 && StarWeights.Min() > 0, "starWeights: needs 5 above 0.");
    }
}

/// <param name="MissingCardFactor">How much likelier a card is while the player lacks it.</param>
/// <param name="RedeemRounds">The prizes of each round; after the last they begin again.</param>
sealed record AlbumNumbers(
    CollectionNumbers[] Collections, Dictionary<Deck, DeckNumbers> Decks, int MissingCardFactor, int StarsPerRound, Prize[][] RedeemRounds)
    : IChecked
{
    public void Check(NumberCheck check)
    {
        var level = check.Numbers<GameTuning>().FeatureLevels[Gate.CollectionsAlbum];
        var first = Collections.Where(each => each.FromLevel <= level)
            .SelectMany(each => each.Cards).Where(card => card.FromLevel <= level);
        check.That(Decks.Values.All(deck => first.Any(card => card.Stars >= deck.SureStars)), "decks: a sure card opens after the album.");
        check.That(Decks.Values.All(deck => first.Count() >= deck.Cards), "decks: the album opens with fewer cards than one holds.");
        check.That(Enum.GetValues<Deck>().All(deck => deck == Deck.None || Decks.ContainsKey(deck)), "decks: needs every colour.");
        check.Positive(MissingCardFactor);
        check.Positive(StarsPerRound);
        check.That(RedeemRounds.Length > 0 && RedeemRounds.All(prizes => prizes.Length > 0), "redeemRounds: each needs a prize.");
    }
}
