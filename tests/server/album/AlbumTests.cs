/*
 * Checks what card decks bring, when a card stops counting as new, and what full collections and
 * duplicate cards pay. Hold and Grant prepare the player directly on the server, without a
 * request. The tests then send album commands or take pushes from the outbox, where they wait
 * because no socket is connected here. Expected prizes and promises are read from the content
 * through Numbers, so they follow its figures.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server.Tests;

public sealed class AlbumTests : ServerFixture
{
    const string DeckPush = "open_multiple_stamps_envelop";
    const string CompletePath = "album/complete_collection";
    const string RedeemPath = "album/convert_all_duplicate_stamps_to_points";

    [Fact]
    public void Decks_keep_their_promise_and_tell_of_each_card_as_it_was_before()
    {
        Server.ChangePlayer(player => player.Level = 4);
        Dictionary<int, int> held = [];
        var stars = 0;
        // Six rounds over the decks give cards the chance to come up again, and the player's
        // copies and stars add up from deck to deck.
        foreach (var (colour, promise) in Enumerable.Repeat(Numbers<AlbumNumbers>("album").Decks, 6).SelectMany(decks => decks))
        {
            Grant(colour);

            var push = Assert.Single(TakePushes(DeckPush));
            var cards = push["cardDecks"]![0]!["cards"]!.AsArray().Select(card => card!).ToList();
            Assert.Equal(promise.Cards, cards.DistinctBy(card => (int)card["stampId"]!).Count());
            Assert.Contains(cards, card => (int)card["stampType"]! >= promise.SureStars);
            Assert.All(cards, card => Assert.InRange((int)card["unlockFromLevel"]!, 1, 4));
            // The amount is the number of copies before this deck, 0 for a new card. So held may
            // be updated only after this check.
            Assert.All(cards, card => Assert.Equal(held.GetValueOrDefault((int)card["stampId"]!), (int)card["amount"]!));
            cards.ForEach(card => held[(int)card["stampId"]!] = held.GetValueOrDefault((int)card["stampId"]!) + 1);
            stars += cards.Sum(card => (int)card["starsAdded"]!);
            // No card is marked as displayed in this test, so each different card in held still
            // counts as not displayed.
            Assert.Equal($"{stars} {held.Count}", Pick(push, "updateStarsResult.stars", "totalNotDisplayedStamps"));
        }

        Assert.Equal(held, State<AlbumState>().Copies);
    }

    [Fact]
    public void Before_the_album_opens_a_deck_is_paid_in_coins()
    {
        var before = Server.ReadPlayer().Coins.Total;

        var message = Grant(Deck.Blue);

        var after = Server.ReadPlayer().Coins.Total;
        Assert.True(after > before);
        Assert.Equal($"1 {after - before} {after} \"gift\"", Pick(message, "giftType", "amount", "amountAfter", "couponSource"));
        Assert.Empty(TakePushes(DeckPush));
    }

    [Fact]
    public async Task A_deck_is_listed_until_it_was_shown_and_a_card_until_it_was_seen()
    {
        Server.ChangePlayer(player => player.Level = 3);
        Grant(Deck.Black);
        var user = await LogIn();
        var (deck, unseen) = (Assert.Single(user["pendingEnvelopes"]!.AsArray())!, (int)user["amountOfNotDisplayedStamps"]!);
        var card = (int)deck["cards"]![0]!["stampId"]!;

        await Post("album/delete_multiple_pending_envelopes", new { uniqIds = new[] { (string?)deck["uniqId"], "unknown", null } });
        // The card is named twice but counts once, and the unknown 9999 is passed over, so the
        // number falls by exactly one.
        await Post("album/set_stamps_is_displayed", new { stampIds = new[] { card, card, 9999 } });

        Assert.Equal($"[] {unseen - 1}", Pick(await Post("album/get_album"), "pendingEnvelopes", "totalNotDisplayedStamps"));
    }

    [Fact]
    public async Task A_collection_pays_once_and_only_when_it_is_full()
    {
        // Collection 1 consists of the nine cards 101 to 109. With eight of them the answer is a
        // plain false, not an error.
        Hold(Enumerable.Range(101, 8).ToDictionary(id => id, _ => 1));
        Assert.Equal("false null", Pick(await Post(CompletePath, new { collectionId = 1 }), "isSuccess", "error"));
        Server.ChangePlayer(player => player.State<AlbumState>().Copies[109] = 1);
        Assert.Equal("[1]", Pick(await LogIn(), "unpaidCollectionsIds"));

        Assert.Single((await Post(CompletePath, new { collectionId = 1 }))["messages"]!.AsArray());

        foreach (var collectionId in new[] { 1, 0, 7 })
            Assert.Equal("false null", Pick(await Post(CompletePath, new { collectionId }), "isSuccess", "messages"));
    }

    [Fact]
    public async Task Redeeming_pays_each_full_round_and_carries_the_rest()
    {
        // Nine of the ten copies of card 109 are duplicates worth 5 stars each. With the 20 stars
        // from before that makes 20 + 45 = 65: two full rounds of 30 and a rest of 5. One copy of
        // each card stays, so a second request finds nothing to redeem and is refused.
        Hold(new() { [101] = 1, [109] = 10 });
        Server.ChangePlayer(player => player.State<AlbumState>().RedeemedStars = 20);
        var prizes = Numbers<AlbumNumbers>("album").RedeemRounds.Take(2).SelectMany(round => round);

        var rounds = (await Post(RedeemPath))["completedRoundsArrayForUI"]!.AsArray();

        Assert.Equal(
            ["20 30", "0 30", "0 5"],
            rounds.Select(round => Pick(round, "numberOfStarsUserStartedTheRound", "numberOfStarsUserFinishedTheRedeem")));
        var paid = Assert.Single(TakePushes())["readMessagesResult"]!.AsArray();
        Assert.Equal(prizes.Select(prize => prize.Amount), paid.Select(message => (long)message!["amount"]!));
        Assert.Equal([1, 1], State<AlbumState>().Copies.Values);
        Assert.Equal("5 1", Pick(await Post("album/get_album"), "redeemData.numberOfStarsInRound", "redeemData.code"));
        await AssertRefused(RedeemPath);
    }

    [Fact]
    public async Task A_locked_collection_is_shown_but_not_an_unknown_one_nor_a_locked_album()
    {
        await AssertRefused("album/get_album");
        Hold([]);

        var page = await Post("album/get_collection", new { collectionId = 6 });

        Assert.Equal(9, page["stamps"]!.AsArray().Count(card => (bool)card!["isLocked"]!));
        await AssertRefused("album/get_collection", new { collectionId = 7 });
    }

    /// <summary>
    /// Replaces all the player's copies. At level 3 the album is open, but collection 6 is still
    /// locked.
    /// </summary>
    void Hold(Dictionary<int, int> copies) =>
        Server.ChangePlayer(player => (player.Level, player.State<AlbumState>().Copies) = (3, copies));

    /// <summary>
    /// Grants one deck inside a server call and returns the first message. Before the album opens
    /// this message is about coins; later the cards themselves are read from the DeckPush in the
    /// outbox.
    /// </summary>
    JsonNode Grant(Deck colour)
    {
        JsonNode? message = null;
        Server.Run(call => message = call.Grant(new Prize(Gift.CardDeck, 1, colour), "gift", Delivery.Answered)[0]);
        return message!;
    }
}
