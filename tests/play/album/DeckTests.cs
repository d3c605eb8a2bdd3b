/*
 * Plays the opening of card decks, and the celebration of collections that they complete, against
 * a server whose state the tests prepare or change in mid-game. A deck waits in
 * AlbumState.Unopened until the client has shown it; its cards are already among the Copies by
 * then. Tests either put decks there with DeckOf or let the server grant them, then call WatchDeck
 * and CollectDeck in that order, since CollectDeck takes whichever popup is current. The remaining
 * tests disturb this path with lost messages, missing popups, relogins and automatic play, and
 * check that decks and prizes are neither lost nor repeated.
 */
using System.Text.Json.Nodes;
using Feature.CollectionsAlbum;
using Gemtide.Server;
using Vexo.Play;
using Vexo.UI;
using static Gemtide.Testing.PlayedGame;

namespace Gemtide.Play.Tests;

public sealed class DeckTests
{
    const string DeckPopup = PopupsNames.COLLECT_CARD_DECK_EXPERIENCE_POPUP;
    const string CompletedPopup = PopupsNames.COLLECTION_COMPLETED_POPUP;
    const string CollectPopup = PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE;

    /// <summary>
    /// Sixteen cards, 101 to 108 and 201 to 208. Only 109 and 209 are lacking, so a test can
    /// complete either collection by adding one card.
    /// </summary>
    static readonly int[] AllButTheBest = [.. Enumerable.Range(101, 8), .. Enumerable.Range(201, 8)];

    [Fact]
    public void A_won_deck_opens_after_its_prize_and_its_cards_are_counted() => Isolated.Run(() =>
    {
        using var game = Start(WithCards());
        game.Expect("NO ONE handled");
        game.UntilBoard();

        // An open popup keeps the queue busy, so the deck is granted while nothing else can be
        // shown. The prize popup may come only after this one is closed.
        new ShowOutOfCoinsPopupCommand().WithAutoShowPopup().Execute();
        game.ShowsPopup(PopupsNames.OUT_OF_COINS_POPUP);
        game.Server.Run(call => call.Grant(new Prize(Gift.CardDeck, 1, Deck.Purple), "freePrizes", Delivery.Pushed));
        game.Pass(1);
        game.Tap("panel/close");
        game.ShowsPopup(CollectPopup);
        game.Pass(3);
        // The server has already counted the cards, but the client must not reveal them early. The
        // check is made before and after the prize is collected, because the deck popup is the
        // first place where the cards may be seen.
        AssertNothingIsGivenAway();
        game.Tap("list/collect");
        game.ShowsPopup(DeckPopup);
        AssertNothingIsGivenAway();
        var celebrated = game.WatchDeck();
        game.Picture("album-deck");
        game.CollectDeck();

        var album = game.State<AlbumState>();
        // The album was empty at the start, so every different card in the deck is new and must
        // have been celebrated by name.
        Assert.Equal(album.Copies.Count, celebrated.Count);
        Assert.Empty(album.Unopened);
        game.AssertCountersAgree();
        Assert.Equal($"{album.Unseen.Count}", game.TextOf("album/badge/label"));
        game.PlayBestMove();

        void AssertNothingIsGivenAway()
        {
            // Comparing a tuple checks both values at once: stars would betray duplicates, and a
            // badge would betray new cards.
            Assert.Equal((0, null), (game.Counters.Stars, game.Shown("album/badge")));
            Assert.Equal("Rest", game.Find("stars/icon").Get<Animator>()!.StateName);
        }
    });

    [Fact]
    public void A_deck_from_a_mission_opens_after_the_prize_popup_though_a_pack_came_in_between() => Isolated.Run(() =>
    {
        const string Rounds = """[[{ "symbol": "Red", "count": 20, "prizes": [{ "gift": "CardDeck", "amount": 1, "deck": "Brown" }] }]]""";
        using var game = Start(
            WithCards(101), server: Edits.Server(Edits.NoPacks + Edits.In("missions", json => json["rounds"] = JsonNode.Parse(Rounds))));
        // The first string is the upper row. Swapping (2, 1) with (2, 0) brings the r down and
        // makes three in the bottom row, which takes the mission from 19 past the 20 it asks for.
        game.SetBoard("M.r", "rr.");
        game.Server.ChangePlayer(player => player.State<MissionState>().Progress = 19);
        game.Swap(new(2, 1), new(2, 0));
        game.Shows("pack/card");

        // Waiting for either popup makes a wrong order fail at the next line, with the deck in
        // view, instead of running into a timeout.
        game.Until(() => game.Shown(CollectPopup) != null || game.Shown(DeckPopup) != null);
        Assert.NotNull(game.Shown(CollectPopup));
        game.Pass(1);
        game.Tap("list/collect");
        game.WatchDeck();
    });

    [Fact]
    public void A_deck_is_not_shown_again_when_the_server_has_not_heard_of_its_showing() => Isolated.Run(() =>
    {
        using var game = Launch(WithCards(101) + (player => player.State<AlbumState>().Unopened = [DeckOf([101], 0)]));
        game.Expect("cant reach host");
        // The client's report that the deck was shown goes nowhere, so after the relogin the
        // server still lists the deck as unopened. The client has to recognise it and stay silent,
        // without troubling the player with a notice.
        game.Network.Always("pending_envelopes", Faults.Refused);
        game.WatchDeck();
        game.CollectDeck();

        game.Relogin();
        game.Pass(2);
        Assert.Null(game.Shown(DeckPopup));
        Assert.Empty(game.Notices);
        game.Network.Heal();
        // Once the network works, the report must be repeated without any action of the player,
        // within ten seconds.
        game.Until(() => game.State<AlbumState>().Unopened.Count == 0, 10);
    });

    [Fact]
    public void A_deck_whose_popup_is_missing_opens_as_soon_as_that_can_be_fetched() => Isolated.Run(() =>
    {
        using var game = Launch(WithCards() + (player => player.State<AlbumState>().Unopened = [DeckOf([102], 0), DeckOf([103], 1)]));
        game.Expect("card_deck_experience", "Card_Deck_Experience", "Command failed!");
        // The popup itself cannot be fetched. Eight seconds and a move follow, to show that the
        // waiting decks do not block the board.
        game.Network.Always("card_deck_experience", Faults.Status(404));
        game.UntilBoard();
        game.Pass(8);
        game.PlayBestMove();

        game.Network.Heal();
        // Both decks were kept in their order. Each one celebrates exactly its own card, which
        // also shows that neither was opened unseen during the outage.
        foreach (var card in (string[])["Card 102", "Card 103"])
        {
            Assert.Equal([card], game.WatchDeck());
            game.CollectDeck();
        }

        game.UntilNoPopup();
        Assert.Empty(game.State<AlbumState>().Unopened);
    });

    [Fact]
    public void Decks_of_every_size_wait_for_the_loader_and_open_once() => Isolated.Run(() =>
    {
        // Seven decks: first 101, 102, 101, then six that start at 201 and hold one to six cards.
        // Select passes the index to DeckOf as the number, which gives each deck its own uniqId.
        int[][] decks = [[101, 102, 101], .. Enumerable.Range(1, 6).Select(count => Enumerable.Range(201, count).ToArray())];
        using var game = Launch(WithCards(101) + (player => player.State<AlbumState>().Unopened = [.. decks.Select(DeckOf)]));
        game.Until(() => game.Shown(DeckPopup) != null);
        Assert.Equal(1, game.Loadings);

        // Card 101 is already owned, so only 102 is celebrated. The two copies of 101 share one
        // place behind the new card, and their label ends in 3: one owned copy plus two from the
        // deck.
        Assert.Equal(["Card 102"], game.WatchDeck());
        Assert.Equal(["Card 102", "Card 101"], Cards(game).Select(card => card.Transform.Find("name").Get<Label>()!.Text));
        Assert.EndsWith("3", game.TextOf("CardContainer (2)/card/duplicates/label"));
        game.CollectDeck();
        foreach (var deck in decks[1..])
        {
            game.WatchDeck();
            game.Picture($"album-deck-{deck.Length}");
            // The popup has places for more cards than a small deck needs. Unused ones are
            // inactive but still found among the children, so only active cards are counted.
            Assert.Equal(deck.Length, Cards(game).Count(card => card.IsActiveAndEnabled));
            game.CollectDeck();
        }

        // After a relogin the server would offer any deck whose showing was not recorded. An empty
        // queue proves that all seven are settled.
        game.Relogin();
        game.Pass(3);
        Assert.False(PopupManager.IsAnyPopupInQueue());
    });

    [Fact]
    public void Taps_speed_up_a_deck_but_skip_no_new_card() => Isolated.Run(() =>
    {
        using var game = Start(WithCards() + (player => player.State<AlbumState>().Unopened = [DeckOf([102, 103, 104], 0)]));
        game.Shows(DeckPopup);
        var start = Time.UnscaledNow;
        // Holds the scene objects and not the names. A celebration that is seen before and after a
        // tap is the same object and counts once.
        HashSet<SceneObject> celebrations = [];

        // Looks for a celebration both before the tap and after two steps, since a tap can end one
        // card and bring up the next. The limit of 100 taps ends the loop if the popup does not
        // close.
        for (var tap = 0; tap < 100 && game.Shown(DeckPopup) != null; tap++)
        {
            if (game.Shown("NewCard") is { } shown)
                celebrations.Add(shown);
            game.Tap(Screen.Size / 2);
            game.Step(2);
            if (game.Shown("NewCard") is { } next)
                celebrations.Add(next);
        }

        Assert.Equal(3, celebrations.Count);
        Assert.InRange(Time.UnscaledNow - start, 0, 2);
        game.UntilBoard(seconds: 1);
    });

    [Fact]
    public void A_deck_whose_push_was_lost_is_requested_from_the_server() => Isolated.Run(() =>
    {
        using var game = Start(WithCards());
        game.Expect("NO ONE handled");
        game.UntilBoard();

        game.Server.Run(call =>
        {
            call.Grant(new Prize(Gift.CardDeck, 1, Deck.Brown), null, Delivery.Pushed);
            // Clearing the outbox in the same call removes the push before it can be sent. The
            // client hears nothing of the deck and has to ask for it by itself.
            call.Player.Outbox.Clear();
        });

        game.WatchDeck();
        game.CollectDeck();
        game.AssertCountersAgree();
        game.Find("album/badge");
    });

    /// <summary>
    /// The cases are: nothing fails, the request for the prize is refused once, or the celebration
    /// popup can never be fetched. In all three both collections must be paid.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("album/complete_collection")]
    [InlineData("collections_album")]
    public void Collections_are_celebrated_after_the_deck_and_bring_one_prize_whatever_fails(string? failing) => Isolated.Run(() =>
    {
        // Seventeen cards: collection 2 is complete and unpaid from the start, and collection 1
        // lacks 109.
        using var game = Launch(WithCards([.. AllButTheBest, 209]));
        if (failing == "collections_album")
            game.Network.Always(failing, Faults.Status(404));
        else if (failing != null)
            game.Network.Next(failing, Faults.Answer("""{ "error": "Not now." }"""));
        game.Expect(failing == null ? [] : [""]);
        game.Server.Run(call =>
        {
            // Decks are random, so they are granted until the eighteenth card, 109, has turned up.
            // At least one grant is certain, as the count starts at 17, so the list has a first
            // deck to keep when the others are removed.
            while (call.State<AlbumState>().Copies.Count < 18)
                call.Grant(new Prize(Gift.CardDeck, 1, Deck.Black), null, Delivery.Answered);
            call.State<AlbumState>().Unopened.RemoveRange(1, call.State<AlbumState>().Unopened.Count - 1);
        }, game.Server.ReadPlayer().Id);
        game.UntilLoaded();

        game.WatchDeck();
        game.CollectDeck();
        // One celebration for each of the two collections. If the popup cannot be fetched there is
        // nothing to tap, and the prizes have to arrive without it.
        for (var collection = 0; collection < 2 && failing != "collections_album"; collection++)
        {
            game.ShowsPopup(CompletedPopup);
            game.Pass(1.2f);
            game.Picture("album-completed");
            game.Tap($"{CompletedPopup}/panel/collect");
            game.Tap($"{CompletedPopup}/panel/collect");
            game.Pass(0.3f);
        }

        game.Pass(3);
        game.AssertCountersAgree();
        // Sorted, because the order in which the two collections are paid does not matter here.
        Assert.Equal([1, 2], game.State<AlbumState>().PaidCollections.Order());
        game.PlayBestMove();
    });

    [Fact]
    public void A_deck_from_a_completed_collection_opens_after_the_celebration() => Isolated.Run(() =>
    {
        // All nine cards of collection 1 are owned, so it is due for its prize at once. The prize,
        // that of the first collection in the list, is replaced by a green deck.
        using var game = Launch(WithCards([.. Enumerable.Range(101, 9)]), server: Edits.Server(Edits.In("album", json =>
            json["collections"]![0]!["prize"] = JsonNode.Parse("""{ "gift": "CardDeck", "amount": 1, "deck": "Green" }"""))));
        // The push with the new deck overtakes the answer that brings the prize. The deck must
        // still wait until the celebration has been collected.
        game.Network.PushesComeFirst = true;

        game.ShowsPopup(CompletedPopup);
        game.Tap($"{CompletedPopup}/panel/collect");
        game.Tap($"{CompletedPopup}/panel/collect");
        game.WatchDeck();
        game.CollectDeck();

        game.Until(() => game.State<AlbumState>().Unopened.Count == 0);
    });

    [Fact]
    public void A_collection_is_celebrated_though_the_game_ended_while_its_last_deck_was_opening() => Isolated.Run(() =>
    {
        using var game = Start(WithCards([.. Enumerable.Range(101, 9)]) + (player =>
        {
            // The server already counts all nine cards, but the deck with 109 is still unopened.
            // The collection must therefore stay unpaid while this deck is on screen.
            player.State<AlbumState>().Unopened = [DeckOf([109], 0)];
            player.Coins.Set(1000);
        }));
        game.ShowsPopup(DeckPopup);
        game.Pass(1);
        Assert.Empty(game.State<AlbumState>().PaidCollections);

        // The relogin comes in the middle of the opening. The next popup expected is the
        // celebration, so it must not depend on the deck having been collected.
        game.Relogin();
        game.ShowsPopup(CompletedPopup);
        game.Tap($"{CompletedPopup}/panel/collect");
        game.Tap($"{CompletedPopup}/panel/collect");

        game.AssertCountersAgree();
        Assert.Equal([1], game.State<AlbumState>().PaidCollections);
    });

    [Fact]
    public void A_collection_that_is_completed_during_a_failed_swap_is_celebrated_after_it() => Isolated.Run(() =>
    {
        using var game = Launch(WithCards([.. Enumerable.Range(101, 9)]));
        // The server is asked first and so pays at once, but its answer is held back until chips
        // are moving while the game still waits for the player's turn. That is the moment of a
        // swap that makes no match.
        game.Network.Next("complete_collection", async (ask, timeOut) =>
        {
            var answer = await ask();
            await Until.True(() => MatchManager.Instance is { IsWaitingForPlayerTurn: true, IsAtRest: false }, timeOut);
            return answer;
        });
        game.UntilBoard();
        // Without this wait the swap could be over before the request is made, and the answer
        // would find no moving chips to arrive among.
        game.Until(() => game.State<AlbumState>().PaidCollections.Count > 0);
        game.Swap(new(4, 4), new(5, 4));

        game.ShowsPopup(CompletedPopup);
    });

    [Theory]
    [InlineData(1)]
    [InlineData(50)]
    public void Automatic_play_goes_on_after_a_deck_and_the_collection_that_it_has_filled(int moves) => Isolated.Run(() =>
    {
        using var game = Start(WithCards([.. AllButTheBest, 209]) + (player =>
        {
            // Collection 2 counts as paid, so only collection 1, once 109 is found, can bring a
            // celebration.
            player.State<AlbumState>().PaidCollections = [2];
            player.Moves.Set(moves);
        }));
        game.Expect("NO ONE handled");
        game.UntilBoard();
        game.Network.Always("complete_collection", Faults.Late(0.3));
        game.Hold("best-move", 1.3f);
        game.Server.Run(call =>
        {
            // Each round throws away the previous deck together with its push. A deck without 109
            // leaves the count at 17 and is dropped in the next round; the one that raises it to
            // 18 ends the loop and is the only one to reach the client.
            for (var album = call.State<AlbumState>(); album.Copies.Count < 18;)
            {
                album.Unopened.Clear();
                call.Player.Outbox.Clear();
                call.Grant(new Prize(Gift.CardDeck, 1, Deck.Black), null, Delivery.Pushed);
            }
        });

        game.WatchDeck();
        game.Pass(3);
        // No button is tapped in this test after the hold. The deck must stay long enough to be
        // seen, then give way to the celebration, which must also close by itself before further
        // turns are made.
        game.ShowsPopup(DeckPopup);
        game.ShowsPopup(CompletedPopup);
        Assert.True(MatchManager.Instance.IsAtRest);
        game.UntilGone(CompletedPopup, seconds: 10);
        var turns = game.Gameplay.Turns;
        game.Until(() => game.Gameplay.Turns > turns);
    });

    [Fact]
    public void The_island_that_opens_the_album_brings_a_deck_and_a_hand_that_points_at_it() => Isolated.Run(() =>
    {
        // The last building is one step short of the others, so finishing the island takes the
        // player from level 2 to 3, the level that the locked album button names.
        using var game = Start(OnIsland(2, coins: 1_000_000, 5, 5, 5, 5, 4));
        game.UntilBoard();
        game.Tap("features/album");
        Assert.Contains("3", game.TextOf("album/lock/level"));
        game.FinishIsland();

        game.WatchDeck();
        game.CollectDeck();
        game.ShowsPopup(PopupsNames.TREAT_STREAK_POPUP);
        game.Tap("stage/close");
        game.AssertCountersAgree();
        game.Tap("Location003/panel/close");
        game.ShowsPopup(PopupsNames.ALBUM_TUTORIAL);
        // The hand points at the album button, and a tap there must open the album even though the
        // tutorial popup is showing.
        game.Tap("features/album");

        game.ShowsPopup(PopupsNames.COLLECTIONS_ALBUM_POPUP);
    });

    /// <summary>
    /// Includes inactive cards, so callers that count the cards of a deck have to filter them.
    /// </summary>
    static List<CollectionCard> Cards(PlayedGame game) => game.Find($"{DeckPopup}/panel/cards").GetAllInChildren<CollectionCard>();

    // The player already had card 101. All other cards are new.
    static JsonObject DeckOf(int[] ids, int number) => new()
    {
        ["uniqId"] = $"deck-{number}",
        ["typeId"] = 1 + number % 5,
        ["cards"] = Wire.List(ids, id => new Card(id / 100, id % 100, $"Card {id}", 1 + id % 5, 3).Show(id == 101 ? 1 : 0, id == 101, 3)),
    };
}
