/*
 * Plays the friends popup from the player's side: answering requests, sending invitations,
 * claiming perks and removing friends, with and without network trouble. Each test starts a game,
 * opens the popup through Open and taps rows by names that contain the player's id. Results are
 * then compared on two sides, the server's FriendsState and the rows on screen, because the two
 * can drift apart when an answer is late, cut or lost.
 */
using Feature.FriendsAndPerk;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class FriendsTests
{
    const string Close = "FriendsAndPerksPopup/panel/close";

    [Fact]
    public void Requests_are_accepted_declined_and_sent_and_a_friend_is_removed_only_on_yes() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var requests = game.State<FriendsState>().Requests;
        Open(game, "to-friends");
        var suggested = FriendsAndPerksService.Instance.GetFriendsSuggestions()[0]._id;
        game.Picture("friends");

        // The first answer comes late. Until then, a second tap on the same row must send nothing, and taps on other rows must work.
        game.Network.Next("accept_friend_request", Faults.Late(1));
        // The second button belongs to the row whose accept is still under way. If its tap were
        // sent as a denial, the first player could be missing from the friends compared below.
        foreach (var button in new[] { "request/accept", "request/deny" })
            game.Tap($"player-{requests[0]}/{button}");
        foreach (var button in new[] { $"{requests[1]}/request/accept", $"{requests[2]}/request/deny", $"{suggested}/send" })
        {
            game.Tap($"player-{button}");
            game.UntilGone($"player-{button}");
            game.Step(2);
        }

        // Longer than the delay of one second, so the late answer has arrived by now.
        game.Pass(1.5f);
        Assert.Equal(requests[..2].Order(), game.State<FriendsState>().Friends.Order());
        // The result is null only if both the heading and the tab's marker are gone, as the second
        // is looked up when the first is missing.
        Assert.Null(game.Shown("RequestsHeading") ?? game.Shown("requests-tab/marker"));

        game.Tap("friends-tab");
        game.Pass(0.4f);
        game.Tap($"friend-{requests[1]}/burger");
        // The same question is answered twice: "no" must leave both friends in place, "yes" must
        // leave one. Server state and visible rows are checked after each answer.
        foreach (var (answer, left) in new[] { ("no", 2), ("yes", 1) })
        {
            game.Pass(0.4f);
            game.Tap($"friend-{requests[1]}/remove");
            game.Pass(0.4f);
            game.Picture("friends-question");
            game.Tap($"question/panel/{answer}");
            game.Pass(0.6f);
            Assert.Equal(left, game.State<FriendsState>().Friends.Count);
            Assert.Equal(left, game.Find("friends/list/view/rows").Transform.ChildCount);
        }

        game.Tap(Close);
        game.UntilNoPopup();
        // Gives the suggested player time to answer the request sent earlier. On reopening, the
        // approval and the new friend must both show.
        game.Pass(20);
        Open(game, "to-friends");
        Assert.True(game.ShowsText("APPROVED"));
        game.Tap("friends-tab");
        game.Pass(0.4f);
        game.Picture("friends-list");
        Assert.NotNull(game.Shown($"friend-{suggested}"));
    });

    [Fact]
    public void Invitations_bring_perks_and_the_final_reward() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.State<FriendsState>().Requests.Clear());
        Open(game, "to-invite");
        game.Picture("friends-invite");
        foreach (var button in new[] { "share-link", "send-message", "share-link", "share-link", "share-link" })
        {
            // Emptied before every tap. Otherwise the link from the previous round would satisfy
            // the wait at once, and a dead button would go unnoticed.
            Device.Clipboard = "";
            game.Tap(button);
            game.Until(() => Device.Clipboard.Contains("Click this link to join me https://"));
        }

        game.Tap(Close);
        game.UntilNoPopup();
        // The invited friends need time to join, and their perks can be claimed only after that.
        game.Clock.Advance(TimeSpan.FromMinutes(55));
        Open(game, "to-friends");
        game.Pass(5);
        game.Picture("friends-perks");
        // Reverse copies the rows before the loop starts, so rows that vanish when claimed don't
        // disturb it. Each round waits until its row is destroyed.
        foreach (var perk in game.Find("perks/list/view/rows").Transform.Children.Reverse())
        {
            game.Tap($"{perk.Name}/claim");
            game.Until(() => !perk);
        }

        game.Pass(3);
        game.Picture("friends-no-perks");
        Assert.True(game.ShowsText("Your first five invited friends bring a perk each."));
        game.Tap("invite-friends");
        game.Pass(0.4f);
        game.Picture("friends-final");
        game.Tap("completion/collect");
        game.Shows("progression/collected");
        game.Tap(Close);

        game.AssertCountersAgree();
        var numbers = new ContentFiles(Folders.Shipped).Numbers<InvitationNumbers>("invitations");
        // Starts from 50 moves and adds one perk per friend and the final reward, as set in the
        // shipped content. Changed amounts need no edit here, but the five invitations above are
        // fixed and must match FriendsForFinalReward.
        Assert.Equal(50 + numbers.FriendsForFinalReward * numbers.Perk.Amount + numbers.FinalReward.Amount, game.Counters.Moves);
    });

    [Fact]
    public void A_friend_whose_answer_was_lost_leaves_the_requests_all_the_same() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var captain = game.State<FriendsState>().Requests[0];
        Open(game, "to-friends");
        game.Expect("JsonReaderException", "accept a friend request");
        // The server handles the request, but its answer arrives cut and can't be parsed. The row
        // must leave the requests anyway, and the friend must be listed.
        game.Network.Next("accept_friend_request", Faults.Cut);
        game.Tap($"player-{captain}/request/accept");
        game.UntilGone($"player-{captain}/request/accept");
        game.Tap("friends-tab");
        game.Shows($"friend-{captain}");
    });

    [Fact]
    public void The_lists_catch_up_after_an_outage_of_which_the_player_hears_once() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var captain = game.State<FriendsState>().Requests[0];
        Open(game, "to-friends");
        game.Expect("cant reach host");
        game.Network.Always("", Faults.Dropped);
        game.Tap($"player-{captain}/request/accept");
        game.Pass(60);
        // A full minute of outage may produce these two notices once each, in this order, however
        // many requests fail in that time.
        Assert.Equal([ConnectionNotice.SlowConnection, ConnectionNotice.ConnectionLost], game.Notices);
        Assert.NotNull(game.Shown($"player-{captain}/request/accept"));
        game.Network.Heal();
        // Nothing is tapped after the network heals, so the popup has to catch up by itself within
        // 45 seconds.
        game.UntilGone($"player-{captain}/request/accept", seconds: 45);
    });

    /// <summary>
    /// Both shortcuts lead to the same popup. Waiting for it here lets callers tap its rows right
    /// away.
    /// </summary>
    static void Open(PlayedGame game, string shortcut)
    {
        game.InMenu(shortcut);
        game.ShowsPopup(PopupsNames.FRIENDS_AND_PERKS_POPUP);
    }
}
