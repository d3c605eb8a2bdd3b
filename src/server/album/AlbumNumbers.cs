namespace Gemtide.Server;

/// <param name="FromLevel">The player's level from which the card can be drawn, if that is higher than the collection's level.</param>
sealed record CardNumbers(string Name, int Stars, int FromLevel = 0) : IChecked
{
    public void Check(NumberCheck check) => check.That(Stars is >= 1 and <= 5, "a card has 1 to 5 stars.");
}

/// <param name="Cards">The cards, in the order in which their pictures are numbered.</param>
sealed record CollectionNumbers(string Name, int FromLevel, Prize Prize, CardNumbers[] Cards) : IChecked
{
    public const int Size = 9;

    public void Check(NumberCheck check) => check.That(Cards.Length == Size, $"a collection has {Size} cards.");
}

/// <param name="StarWeights">The weight of a card in the draw, by its stars. The first is for cards with one star.</param>
/// <param name="SureStars">At least one of the deck's cards has this many stars or more.</param>
/// <param name="Coins">What the deck is worth. A player who has no album yet gets these coins instead of the deck.</param>
sealed record DeckNumbers(int Cards, int[] StarWeights, int SureStars, long Coins) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(Cards is >= 1 and <= 6 && Coins > 0, "a deck holds 1 to 6 cards, and is worth some coins.");
        check.That(StarWeights.Length == 5 && StarWeights.Min() > 0, "starWeights: needs 5 above 0.");
    }
}

/// <param name="MissingCardFactor">
/// When the cards of a deck are drawn, the weight of a card that the player doesn't have yet is multiplied by this.
/// </param>
/// <param name="RedeemRounds">The prizes of each round of redeeming spare cards. After the last round the first comes again.</param>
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
