/*
 * Plays the party's five gifts, which become ready 30 minutes apart, and checks the badge, the
 * notice for the next gift, and how the popup behaves on early closing, waiting and failure. The
 * first test reaches the party by finishing an island; the others begin in StartAtTheParty, with
 * the popup already open.
 */
using Feature.PartyTime;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class PartyTests
{
    const string Popup = PopupsNames.PARTY_TIME_POPUP;

    [Fact]
    public void The_party_opens_with_its_island_and_leaves_with_its_last_gift() => Isolated.Run(() =>
    {
        using var game = PlayedGame.ArriveOnIsland(4);
        game.ShowsPopup(Popup);
        game.Picture("party-offer");
        game.Tap("remindMe");
        game.UntilGone("remindMe");
        PopupManager.Instance.CurrentPopup!.ClosePopup();
        game.Pass(1);
        game.Relogin();

        foreach (var (index, gift) in new[] { "left", "middle", "right", "left", "middle" }.Index())
        {
            game.Shows("PartyTime/badge");
            game.OpenBySideButton("PartyTime", Popup);
            Assert.StartsWith($"Gift {index + 1} of 5", game.TextOf("gift-number/label"));
            game.Tap($"{gift}/gift");
            // This second tap must not collect another gift: the count after the loop allows five
            // requests for five rounds.
            game.Tap("right/gift");
            game.Pass(2);
            Assert.Equal(index < 4 ? $"GIFT {index + 2} OF 5 IN" : null, game.Shown("nextCollect")?.Get<Label>()!.Text);
            game.Picture($"party-{gift}");
            game.Tap("offer/collect");
            game.Pass(2);
            game.Tap("stage/close");
            game.Settle();
            Assert.Null(game.Shown("PartyTime/badge"));

            // The player uses another program when the next gift becomes ready.
            var (isMore, calls) = (game.State<PartyState>().Stage < 5, game.CallsForAttention);
            game.Focus(false);
            game.Clock.Advance(TimeSpan.FromMinutes(30));
            game.Pass(6);
            // While the window is out of focus, the notice is held back and the game calls for
            // attention once instead. The notice appears when the focus returns. After the fifth
            // gift neither happens.
            Assert.Equal((false, isMore ? 1 : 0), (game.ShowsText("Your next gift is here"), game.CallsForAttention - calls));
            game.Focus(true);
            game.Pass(0.5f);
            Assert.Equal(isMore, game.ShowsText("Your next gift is here"));
        }

        Assert.Equal((5, 5), (game.State<PartyState>().Stage, game.Network.To("collect_party_time_prize").Count));
        SideButtonsManager.Instance.UpdateButtons();
        game.Step();
        Assert.Null(game.Shown("Holder/PartyTime"));
    });

    [Fact]
    public void A_gift_needs_no_press_on_collect_and_the_popup_closes_after_the_wait_or_a_failure() => Isolated.Run(() =>
    {
        using var game = StartAtTheParty();
        game.Tap("middle/gift");
        game.Pass(0.2f);
        game.Tap("stage/close");
        game.Settle();
        Assert.NotEqual((25_000, 50), (game.Counters.Coins, game.Counters.Moves));

        game.OpenBySideButton("PartyTime", Popup);
        // The next gift is still almost 30 minutes away, so this tap must send nothing. The single
        // request counted below is the one from before.
        game.Tap("middle/gift");
        Assert.StartsWith("00:29:", game.TextOf("next/timer/label"));
        game.Clock.Advance(TimeSpan.FromMinutes(30));
        game.UntilGone(Popup, seconds: 1);
        Assert.Single(game.Network.To("collect_party_time_prize"));

        // The answer lacks the number of stages under its usual name. The popup must still open,
        // just without its line for the gift number.
        game.Network.Next("get_party_time_data", Faults.Replaced(("numberOfStages", "uncounted")));
        game.OpenBySideButton("PartyTime", Popup);
        Assert.Null(game.Shown("gift-number"));
        game.Tap("stage/close");
        game.Settle();

        game.Expect("CollectPartyTimeGiftCommand: Error 'HandleResponse', ex -> Closed");
        game.Network.Next("collect_party_time_prize", Faults.Answer("""{ "error": "Closed" }"""));
        game.OpenBySideButton("PartyTime", Popup);
        game.Tap("left/gift");
        game.UntilGone(Popup, seconds: 1);
        Assert.True(game.ShowsText("That didn't work."));
    });

    [Fact]
    public void Asking_for_a_popup_that_is_already_open_opens_no_second_one() => Isolated.Run(() =>
    {
        using var game = StartAtTheParty();
        var hasEnded = false;
        // The command finds its popup already open. It must neither queue a second one nor end at
        // once: its callback comes when the open popup is closed.
        new ShowPartyTimePopupCommand().WithWaitingPlayer().WithEndedCallback(() => hasEnded = true).Execute();
        game.Pass(1);
        Assert.Equal((1, false), (PopupManager.TotalPopupsCountInQueue(), hasEnded));
        game.Tap("stage/close");
        game.UntilNoPopup();
        Assert.True(hasEnded);
        Assert.Empty(game.Notices);
    });

    static PlayedGame StartAtTheParty()
    {
        var game = PlayedGame.StartWithGifts(player =>
        {
            // StartWithGifts also opens the treat streak at login. With today's treat marked as
            // collected and its day ending three days on, that popup stays away and the party
            // comes first.
            player.Level = 4;
            (player.State<TreatState>().IsCollected, player.State<TreatState>().DayEnd) = (true, player.Created.AddDays(3));
        });
        game.ShowsPopup(Popup);
        return game;
    }
}
