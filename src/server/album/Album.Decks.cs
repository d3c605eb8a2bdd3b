using System.Text.Json.Nodes;
using Gemtide.Server.Rules;

namespace Gemtide.Server;

// A deck's cards are in the album as soon as the deck is granted. Later the client shows the deck being opened, and reports that. Until
// then the deck is listed as unopened.
sealed partial class Album
{
    /// <summary>What all decks of this colour have in common, such as the number of cards.</summary>
    public DeckNumbers Promise(Deck colour) => numbers.Decks[colour];

    /// <summary>
    /// The colour of the most valuable deck that the coins are worth, and how many such decks they are worth. The amount is 0 if the coins
    /// aren't worth a single deck.
    /// </summary>
    public (Deck Colour, long Amount) DecksWorth(long coins)
    {
        var (colour, deck) = numbers.Decks.OrderBy(deck => deck.Value.Coins).LastOrDefault(deck => deck.Value.Coins <= coins);
        return deck is null ? default : (colour, coins / deck.Coins);
    }

    static JsonArray UnopenedDecks(AlbumState album) => Wire.List(album.Unopened, deck => deck.DeepClone());

    static JsonObject MarkOpened(Call call)
    {
        var ids = call.Request["uniqIds"].Items.Select(id => id.Text).ToHashSet();
        call.State<AlbumState>().Unopened.RemoveAll(deck => ids.Contains((string?)deck["uniqId"]));
        return [];
    }

    void GiveDecks(Call call, Prize prize, JsonObject message)
    {
        if (!call.IsOpen(Gate.CollectionsAlbum))
        {
            PayInstead(call, new Prize(Gift.Coins, Promise(prize.Deck).Coins * prize.Amount), message);
            return;
        }

        var (album, stars) = (call.State<AlbumState>(), call.Player.Stars);
        var unpaid = Unpaid(album).ToArray();
        JsonObject[] decks = [.. Enumerable.Range(0, (int)prize.Amount).Select(_ => Open(call, album, prize.Deck))];
        album.Unopened.AddRange(decks);
        call.Push("open_multiple_stamps_envelop", album.WithUnseen(new JsonObject
        {
            ["cardDecks"] = Wire.List(decks, deck => deck.DeepClone()),
            ["updateStarsResult"] = new JsonObject
            {
                ["isChanged"] = call.Player.Stars > stars,
                ["starsDelta"] = call.Player.Stars - stars,
                ["stars"] = call.Player.Stars,
            },
            ["newCompletedCollectionsIds"] = Wire.List(Unpaid(album).Except(unpaid)),
        }));
    }

    static void PayInstead(Call call, Prize coins, JsonObject message)
    {
        message.Remove("envelopeId");
        foreach (var (key, value) in call.Grant(coins, (string?)message["couponSource"], Delivery.Answered)[0]!.AsObject())
            message[key] = value?.DeepClone();
    }

    JsonObject Open(Call call, AlbumState album, Deck colour)
    {
        var drawn = Draw(call, album, Promise(colour));

        // The client is told how many copies the player had before this deck, because it adds the new ones itself.
        var cards = Wire.List(drawn, card =>
        {
            var shown = card.Show(album.CopiesOf(card), isSeen: album.CopiesOf(card) > 0, call.Player.Level);
            shown["starsAdded"] = album.CopiesOf(card) > 0 ? 0 : card.Stars;
            return shown;
        });
        foreach (var card in drawn)
        {
            if ((album.Copies[card.Id] = album.CopiesOf(card) + 1) > 1)
                continue;
            album.Unseen.Add(card.Id);
            call.Player.Stars += card.Stars;
        }
        return new JsonObject { ["uniqId"] = $"{call.Player.Id}-{++album.DecksGiven}", ["typeId"] = (int)colour, ["cards"] = cards };
    }

    // A deck holds no card twice. One card must have at least SureStars. It is drawn first, because the other draws could use up all such
    // cards. In the deck it comes last, as the high point.
    Card[] Draw(Call call, AlbumState album, DeckNumbers deck)
    {
        List<Odds> left = [.. _cards.Where(card => card.FromLevel <= call.Player.Level).Select(card =>
            new Odds(card, deck.StarWeights[card.Stars - 1] * (album.CopiesOf(card) > 0 ? 1 : numbers.MissingCardFactor)))];
        var sure = Take(left.FindAll(odds => odds.Card.Stars >= deck.SureStars));
        return [.. Enumerable.Range(1, deck.Cards - 1).Select(_ => Take(left)), sure];

        Card Take(List<Odds> among)
        {
            var drawn = call.Random.Draw(among);
            left.Remove(drawn);
            return drawn.Card;
        }
    }

    sealed record Odds(Card Card, int Weight) : IWeighted;
}
