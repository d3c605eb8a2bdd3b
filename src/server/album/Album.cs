/*
 * Describes the album to the client and pays one prize for each full collection. The cards are
 * built once from the configured numbers, while a player's progress lives in AlbumState, which the
 * handlers registered in Map fetch through the call. Whether a collection is full is worked out
 * from the copies held each time; only the payment is stored, in PaidCollections. Collection ids
 * count from 1, so the numbers of a collection are at index id - 1.
 */
using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The card album: the cards that the player holds, and a prize for each full collection.</summary>
sealed partial class Album(AlbumNumbers numbers) : IFeature
{
    const string CouponSource = "collectionCompleted";

    /// <summary>
    /// The third card of the second collection gets the id 203 (see Card.Id). A card opens at the
    /// higher of the two levels: with 10 for the collection and the default 0 for the card, that is
    /// 10.
    /// </summary>
    readonly Card[] _cards =
    [
        .. from collection in numbers.Collections.Index()
           from card in collection.Item.Cards.Index()
           let level = Math.Max(collection.Item.FromLevel, card.Item.FromLevel)
           select new Card(collection.Index + 1, card.Index + 1, card.Item.Name, card.Item.Stars, level),
    ];

    IEnumerable<int> CollectionIds => Enumerable.Range(1, numbers.Collections.Length);

    public void Map(FeatureMap map)
    {
        map.State<AlbumState>("album");
        map.Command("album/get_album", DescribeAlbum);
        map.Command("album/get_collection", DescribePage);
        map.Command("album/set_stamps_is_displayed", MarkSeen);
        map.Command("album/delete_multiple_pending_envelopes", MarkOpened);
        map.Command("album/complete_collection", PayCollection);
        map.Command("album/convert_all_duplicate_stamps_to_points", Redeem);
        map.Gives(Gift.CardDeck, GiveDecks);
        map.Hear<LoggingIn>((call, login) =>
        {
            var album = call.State<AlbumState>();
            login.User["pendingEnvelopes"] = UnopenedDecks(album);
            login.User["amountOfNotDisplayedStamps"] = album.Unseen.Count;
            login.User["unpaidCollectionsIds"] = Wire.List(Unpaid(album));
        });
    }

    IEnumerable<Card> CardsOf(int collection) => _cards.Where(card => card.Collection == collection);

    /// <summary>
    /// The query runs anew whenever it is enumerated, so it follows later changes to the album.
    /// GiveDecks therefore keeps an array of the result from before the draw to compare with.
    /// </summary>
    IEnumerable<int> Unpaid(AlbumState album) =>
        CollectionIds.Except(album.PaidCollections).Where(id => CardsOf(id).All(card => album.CopiesOf(card) > 0));

    JsonObject DescribeAlbum(Call call)
    {
        call.RequireOpen(Gate.CollectionsAlbum);
        var album = call.State<AlbumState>();
        return album.WithUnseen(new JsonObject
        {
            ["userAlbumCollections"] = Wire.List(CollectionIds, id => DescribeCollection(call, id)),
            ["pendingEnvelopes"] = UnopenedDecks(album),
            ["updateStarsResult"] = new JsonObject { ["stars"] = call.Player.Stars },
            ["redeemData"] = DescribeRedeeming(call, album),
        });
    }

    JsonObject DescribeCollection(Call call, int id)
    {
        var (album, collection) = (call.State<AlbumState>(), numbers.Collections[id - 1]);
        // Counts different cards, not copies: eight cards of nine, one of them held three times,
        // give 8, and the collection isn't complete.
        var held = CardsOf(id).Count(card => album.CopiesOf(card) > 0);
        return new JsonObject
        {
            ["collectionId"] = id,
            ["name"] = collection.Name,
            ["unlockFromLevel"] = collection.FromLevel,
            ["isActive"] = call.Player.Level >= collection.FromLevel,
            ["isCompleted"] = held == collection.Cards.Length,
            ["isCollected"] = album.PaidCollections.Contains(id),
            ["totalStamps"] = collection.Cards.Length,
            ["collectedStampsAmount"] = held,
            ["totalNotDisplayedStamps"] = CardsOf(id).Count(card => album.Unseen.Contains(card.Id)),
            ["availablePrizes"] = Prize.Show([Catalogue.OfUse(call, collection.Prize)]),
        };
    }

    JsonObject DescribePage(Call call)
    {
        call.RequireOpen(Gate.CollectionsAlbum);
        // Without a usable id this is 0, which the check below refuses before it could serve as an
        // index.
        var (album, id) = (call.State<AlbumState>(), call.Request["collectionId"].Int ?? 0);
        call.Require(CollectionIds.Contains(id), "There is no such collection.");
        var page = DescribeCollection(call, id);
        // A card that was never found isn't in Unseen either, so it is shown as displayed, with
        // the amount 0.
        page["stamps"] = Wire.List(CardsOf(id), card =>
            card.Show(album.CopiesOf(card), !album.Unseen.Contains(card.Id), call.Player.Level));
        return page;
    }

    static JsonObject MarkSeen(Call call)
    {
        var album = call.State<AlbumState>();
        album.Unseen.ExceptWith(call.Request["stampIds"].Items.Select(id => id.Int ?? 0));
        // Raises the update count even if no id matched: 3 decks and 2 reports give 5, and this
        // report makes it 6, so the client can tell that this answer is newer.
        album.SeenReports++;
        return album.WithUnseen([]);
    }

    // If no prize is due, this doesn't refuse the request, because the client would send a refused one again and again.
    JsonObject PayCollection(Call call)
    {
        var (album, id) = (call.State<AlbumState>(), call.Request["collectionId"].Int ?? 0);
        // Unknown, incomplete and already paid collections all end here, so the index below is
        // valid.
        if (!Unpaid(album).Contains(id))
            return new JsonObject { ["isSuccess"] = false };

        // From now on Unpaid leaves this collection out, so a repeated request gets no second
        // prize.
        album.PaidCollections.Add(id);
        var messages = call.Grant(Catalogue.OfUse(call, numbers.Collections[id - 1].Prize), CouponSource, Delivery.Answered);
        return new JsonObject { ["isSuccess"] = true, ["messages"] = messages };
    }
}
