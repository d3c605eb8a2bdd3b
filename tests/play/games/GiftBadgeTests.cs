/*
 * Loses the answers to a gift and then the data that could correct the page, and checks that the
 * badge on the side button goes away by itself once the network is back. The player's state is set
 * up so that all three buttons start with a badge.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class GiftBadgeTests
{
    [Theory]
    [InlineData("Holder/TreatStreak", PopupsNames.TREAT_STREAK_POPUP, "stage/collect")]
    [InlineData("Holder/PartyTime", PopupsNames.PARTY_TIME_POPUP, "middle/gift")]
    [InlineData("features/wake-up", PopupsNames.DONT_WAKE_TUMBO_POPUP, null)]
    public void A_gift_whose_answer_was_lost_has_no_badge_after_the_outage(string button, string popup, string? gift) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            var wakeUp = player.State<WakeUpState>();
            (player.Level, player.State<FriendsState>().Friends) = (5, [101, 102, 103]);
            (wakeUp.Ring, wakeUp.Hits) = ([.. Enumerable.Range(101, 10)], [.. Enumerable.Range(0, 10)]);
        });
        game.Expect("cant reach host");
        game.UntilBoard();
        game.Shows($"{button}/badge");
        Array.ForEach(["rewards", "prize"], path => game.Network.Always(path, Faults.Dropped));
        game.Tap(button);
        game.ShowsPopup(popup);
        game.Pass(2);
        // The data paths fail only from here on, because the popup has to load before the outage
        // is complete. The case without a gift just opens its popup.
        Array.ForEach(["data", "tumbo"], path => game.Network.Always(path, Faults.Dropped));
        if (gift != null)
            game.Tap(gift);
        game.Pass(90);

        game.Network.Heal();
        game.UntilGone($"{button}/badge", seconds: 15);
        game.Settle();
    });
}
