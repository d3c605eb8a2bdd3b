/*
 * Plays the card album of a running game as a player would and compares the labels, badges and
 * prizes on screen with what the starting cards must give. A test starts a game with chosen cards,
 * spoils server answers where it needs to, taps through the album and reads the result. Collector
 * is the starting hand of the paging tests, while the redeem tests build theirs from many copies
 * of one card. OpenRedeem goes through OpenAlbum, and Close ends on the board, where the album
 * badge can be read.
 */
using Gemtide.Server;
using Vexo.UI;
using static Gemtide.Testing.PlayedGame;

namespace Gemtide.Play.Tests;

public sealed class AlbumTests
{
    const string RedeemPopup = PopupsNames.REDEEM_CARDS_POPUP;

    /// <summary>
    /// The two delegates run in the order in which they are added, so the cards exist before three
    /// of them are marked as unseen. Collection 1 then has four different cards (101, 102, 105,
    /// 109), two of them unseen; collection 2 has only 204, also unseen.
    /// </summary>
    static readonly Action<PlayerState> Collector =
        WithCards(101, 101, 101, 102, 105, 109, 204) + (player => player.State<AlbumState>().Unseen = [102, 109, 204]);

    [Fact]
    public void Paging_shows_every_collection_and_cards_that_were_seen_leave_the_badges() => Isolated.Run(() =>
    {
        using var game = Start(Collector);
        game.OpenAlbum();
        game.Until(() => game.Shown("loader") == null);
        game.Picture("album-list");
        Assert.Equal("2", game.TextOf("CollectionButton_ID_1/notification/label"));
        game.Tap("CollectionButton_ID_3");
        Assert.Null(game.Shown("book/next"));

        // Both buttons are tapped with no wait between them. The first tap has to win, because
        // page 1 is expected below.
        game.Tap("CollectionButton_ID_1");
        game.Tap("CollectionButton_ID_2");
        UntilArrows(game, "next");
        game.Picture("album-page");
        // The three copies of 101 count once, which leaves 4 of 9. Slot 2 is new because 102 is
        // unseen, slot 1 shows duplicates of 101, and slot 3 is missing because 103 is not owned.
        Assert.Equal("4 / 9", game.TextOf("CollectionPage_1/progress/label"));
        game.Find("slot2/card/new");
        game.Find("slot1/card/duplicates");
        game.Find("slot3/missing");
        // Going on to page 2 also shows 204, the last unseen card, so no badge may be left at the
        // end. From page 3 on the first slot is locked rather than missing.
        for (var page = 2; page <= 6; page++)
        {
            game.Tap("book/next");
            UntilArrows(game, "previous");
            game.Find($"CollectionPage_{page}/cards/slot1/{(page == 2 ? "missing" : "locked")}");
        }

        Assert.Null(game.Shown("book/next"));
        game.Tap("tabs/album");
        game.Pass(1);
        Assert.Null(game.Shown("notification"));
        Close(game);
        Assert.Null(game.Shown("album/badge"));
        Assert.Empty(game.State<AlbumState>().Unseen);
    });

    [Fact]
    public void A_page_that_is_left_early_or_opened_again_at_once_keeps_its_pictures() => Isolated.Run(() =>
    {
        using var game = Start(Collector);
        game.OpenAlbum();
        // The answer comes after two seconds, when the page has already been left. Passing three
        // seconds lets it arrive while the list is showing, before the page is opened again.
        game.Network.Next("album/get_collection", Faults.Late(2));
        game.Tap("CollectionButton_ID_1");
        game.Tap("tabs/album");
        game.Pass(3);
        game.Tap("CollectionButton_ID_1");
        UntilArrows(game, "next");

        // This time the page is opened again only 0.3 seconds after it was left, and with no fault
        // in the network.
        game.Tap("tabs/album");
        game.Pass(0.3f);
        game.Tap("CollectionButton_ID_1");
        UntilArrows(game, "next");

        Assert.True(game.Find("slot9/card/picture").Get<Image>()!.Sprite != null);
        Close(game);
        // Page 1 has shown 102 and 109; page 2 was not opened, so 204 still counts.
        Assert.Equal("1", game.TextOf("album/badge/label"));
    });

    [Fact]
    public void After_failed_requests_the_buttons_work_and_the_badge_is_right() => Isolated.Run(() =>
    {
        using var game = Start(Collector);
        game.Expect("Not now.", "SendDisplayedCards");
        var refusal = Faults.Answer("""{ "error": "Not now." }""");
        // This refusal is used up by the first tap on the album button. OpenAlbum taps the same
        // button again, so it fails if the first attempt has left the button dead.
        game.Network.Next("album/get_album", refusal);
        game.Network.Next("album/get_collection", refusal);
        game.Network.Next("album/set_stamps_is_displayed", Faults.Dropped);
        game.UntilBoard();
        game.Tap("features/album");
        game.Pass(1);

        game.OpenAlbum();
        game.Network.Next("album/get_album", refusal);
        game.Tap("CollectionButton_ID_1");
        UntilArrows(game, "next");
        game.Tap("book/next");
        UntilArrows(game, "previous");

        Close(game);
        game.Pass(5);
        // Of the three unseen cards only 204 on page 2 has left the badge. The refusal was meant
        // for the page of collection 1, so 102 and 109 still count as unseen.
        Assert.Equal("2", game.TextOf("album/badge/label"));
    });

    [Fact]
    public void Without_a_count_in_the_answer_only_the_cards_of_this_page_leave_the_badge() => Isolated.Run(() =>
    {
        using var game = Start(Collector);
        // With an empty object as the answer the client has no count to copy and must subtract by
        // itself: 3 unseen cards less the 2 on page 1 gives 1.
        game.Network.Always("album/set_stamps_is_displayed", Faults.Changed(_ => "{}"));
        game.OpenAlbum();
        game.Tap("CollectionButton_ID_1");
        UntilArrows(game, "next");

        Close(game);

        Assert.Equal("1", game.TextOf("album/badge/label"));
    });

    [Fact]
    public void Redeeming_cards_can_fill_the_bar_several_times_and_brings_a_prize_each_time() => Isolated.Run(() =>
    {
        using var game = Start(WithCards([.. Enumerable.Repeat(109, 14), 101, 101]));
        OpenRedeem(game);
        game.Picture("album-redeem");
        // One copy of each card is kept, so the 66 stars come from 13 spare copies of 109 and one
        // spare 101.
        Assert.Equal("66", game.TextOf("stars-to-redeem/label"));

        game.Tap("panel/redeem");
        // These two taps come while the stars are still running into the bar. The popup must
        // survive them, since its bar is read below and a later tap closes it.
        game.Tap("panel/disabled");
        game.Tap($"{RedeemPopup}/panel/close");
        game.Until(() => game.TextOf("stars-to-redeem/label") == "0");
        // A prize costs 30 stars: 66 fills the bar twice and leaves 6, hence the two prizes
        // counted below.
        Assert.Equal("6 / 30", game.TextOf($"{RedeemPopup}/panel/bar/label"));
        game.Tap($"{RedeemPopup}/panel/close");
        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
        game.Pass(3);
        Assert.Equal(2, game.Find("list/prizes").Transform.ChildCount);
        game.Tap("list/collect");

        game.AssertCountersAgree();
        OpenRedeem(game);
        Assert.Equal("6 / 30", game.TextOf($"{RedeemPopup}/panel/bar/label"));
        game.Find("panel/disabled");
    });

    [Fact]
    public void Prizes_for_redeemed_cards_arrive_although_the_answer_was_lost() => Isolated.Run(() =>
    {
        using var game = Start(WithCards([.. Enumerable.Repeat(109, 8)]));
        game.Expect("RedeemCardsPopup: There was an error");
        // Dropped loses the answer after the server has done its work, so the cards are already
        // redeemed when the client sees an error.
        game.Network.Always("convert_all_duplicate_stamps_to_points", Faults.Dropped);
        OpenRedeem(game);

        game.Tap("panel/redeem");

        game.UntilGone(RedeemPopup);
        game.AssertCountersAgree();
    });

    [Fact]
    public void Prizes_for_redeemed_cards_are_shown_even_if_the_server_received_the_request_late() => Isolated.Run(() =>
    {
        using var game = Start(WithCards([.. Enumerable.Repeat(109, 8)]));
        game.UntilBoard();
        // The server is asked directly, past the client. No redeem popup is open to wait for the
        // answer, so the prize popup has to come up over the board.
        game.Server.Ask("album/convert_all_duplicate_stamps_to_points");
        game.ShowsPopup(PopupsNames.GENERIC_COLLECT_PRIZES_EXPERIENCE);
    });

    /// <summary>
    /// An arrow can be on screen before it accepts taps, so waiting for its presence is not enough.
    /// A hidden arrow gives null, which is not true, and the wait goes on.
    /// </summary>
    static void UntilArrows(PlayedGame game, string arrow) =>
        game.Until(() => game.Shown($"book/{arrow}")?.Get<VexoButton>()!.Interactable == true);

    static void OpenRedeem(PlayedGame game)
    {
        game.OpenAlbum();
        game.Tap("tabs/redeem");
        game.ShowsPopup(RedeemPopup);
    }

    static void Close(PlayedGame game)
    {
        game.Tap("stage/close");
        game.UntilBoard();
    }
}
