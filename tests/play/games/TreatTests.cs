/*
 * Follows the daily treat through collected, missed and repeated days, with the clock moved by
 * hand, and checks its prizes, its popsicles and lost or late answers. Most steps pair ComeBack,
 * which moves the clock and leaves the popup open, with CoinsOfDay, which collects, closes it and
 * returns what the server added.
 */
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class TreatTests
{
    const string Popup = PopupsNames.TREAT_STREAK_POPUP;

    [Fact]
    public void A_popsicle_carries_the_week_over_one_missed_day_and_the_second_ends_it() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithGifts(player => player.Level = 3);
        game.ShowsPopup(Popup);
        game.Pass(2);
        game.Picture("treats-first");
        Assert.Equal(("1", 22_500), (game.TextOf("sign/today"), CoinsOfDay(game)));

        game.OpenBySideButton("TreatStreak", Popup);
        Assert.Null(game.Shown("TreatStreak/badge"));
        Assert.Null(game.Shown("stage/collect"));
        game.Picture("treats-cooldown");
        // The game starts at noon, so twelve hours reach midnight: the popup of the collected day
        // closes by itself and the badge returns.
        game.Clock.Advance(TimeSpan.FromHours(12));
        game.UntilGone(Popup, seconds: 1);
        game.Shows("TreatStreak/badge", seconds: 1);

        Assert.Equal("2", ComeBack(game, days: 0));
        CoinsOfDay(game);
        Assert.Equal("3", ComeBack(game, days: 1));
        Assert.Equal(30_000 + 75_000, CoinsOfDay(game, hasPage: true));
        // Coming back after two days misses one. The only popsicle pays for it, so day 4 is
        // followed by 6 and none is left. Day 7 brings a new one, but the three days after it miss
        // two, and the count restarts at 1.
        foreach (var (days, shown) in new[] { (1, "4"), (2, "6") })
        {
            Assert.Equal(shown, ComeBack(game, days));
            CoinsOfDay(game);
        }

        Assert.Equal(0, game.State<TreatState>().Popsicles);
        Assert.Equal("7", ComeBack(game, days: 1));
        CoinsOfDay(game, hasPage: true);
        Assert.Equal(1, game.State<TreatState>().Popsicles);
        Assert.Equal("1", ComeBack(game, days: 3));
    });

    [Fact]
    public void A_treat_can_be_collected_after_midnight_but_not_again_with_the_clock_set_back() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithGifts(player => player.Level = 3);
        game.ShowsPopup(Popup);
        // Five minutes past midnight the first treat is still uncollected, so the popup stays
        // open. Collecting it must leave the new day's treat available at once.
        game.Clock.Advance(TimeSpan.FromMinutes(12 * 60 + 5));
        Assert.True(CoinsOfDay(game) > 0);
        game.Shows("TreatStreak/badge", seconds: 1);
        Assert.Equal("2", ComeBack(game, days: 0));
        CoinsOfDay(game);

        game.Clock.Shift(TimeSpan.FromHours(-1));
        Assert.Equal("2", ComeBack(game, days: 0));
        Assert.Null(game.Shown("stage/collect"));
        game.Tap("stage/close");
        game.Clock.Shift(TimeSpan.FromDays(-3));
        game.Relogin();
        game.Settle();
        Assert.Null(game.Shown("TreatStreak/badge"));
        // From 00:05 on the day of the second treat, the shifts and these five days add up to 47
        // hours. That is 23:05 on the following day, so no day is missed and the count goes to 3.
        Assert.Equal("3", ComeBack(game, days: 5));
    });

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void A_finished_page_brings_its_prize_though_the_popup_is_closed_early(int answerSeconds) => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithGifts(player =>
        {
            player.Level = 3;
            (player.State<TreatState>().Day, player.State<TreatState>().DayEnd) = (27, player.Created.Date.AddDays(2));
        });
        game.ShowsPopup(Popup);
        game.Pass(2);
        game.Resize(1440, 1920);
        game.Picture("treats-last-day");
        game.Network.Next("collect_rewards", Faults.Late(answerSeconds));
        game.Tap("stage/collect");
        game.Pass(0.3f);
        game.Tap("stage/close");
        game.Pass(answerSeconds);

        game.Settle();
        Assert.Equal(50 + 100, game.Server.ReadPlayer().Moves.Total);
    });

    [Fact]
    public void A_treat_whose_answer_breaks_off_is_counted_all_the_same() => Isolated.Run(() =>
    {
        using var game = PlayedGame.StartWithGifts(player => player.Level = 3);
        game.ShowsPopup(Popup);
        game.Expect("Unterminated string");
        // The cut falls just behind the opening quote of this key, which leaves the JSON with an
        // unterminated string. Settle then does the checking, as it compares the counters with the
        // server's totals.
        game.Network.Next("collect_rewards", Faults.Changed(text => text[..text.IndexOf("readMessagesResultTreatStreakReward")]));
        game.Until(() => game.Find("stage/collect").Get<VexoButton>()!.Interactable);
        game.Tap("stage/collect");
        game.UntilGone(Popup, seconds: 3);
        game.Settle();
    });

    [Fact]
    public void The_store_sells_a_popsicle() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 3);
        game.UntilBoard();
        game.OpenStore();
        PopupManager.Instance.CurrentPopup!.GetAllInChildren<ScrollView>().ForEach(list => list.OnWheel(-40));
        game.Pass(1);
        game.Tap(game.PixelOf(game.Find("SingleItem").Transform.Find("buy")!.Object));
        game.AnswerPurchase();
        game.CollectPrizes();
        Assert.Equal(2, game.State<TreatState>().Popsicles);
    });

    /// <summary>
    /// Days count from the present time of the clock, so 0 just opens the popup again. No other
    /// popup may be left open, or the side button is never tapped.
    /// </summary>
    static string ComeBack(PlayedGame game, int days)
    {
        game.Clock.Advance(TimeSpan.FromDays(days));
        game.OpenBySideButton("TreatStreak", Popup);
        return game.TextOf("sign/today");
    }

    /// <summary>
    /// Needs the popup open with a treat to collect. Pass hasPage on a day that completes a page,
    /// such as 3 or 7: its extra prize needs a click of its own before the popup goes.
    /// </summary>
    static long CoinsOfDay(PlayedGame game, bool hasPage = false)
    {
        var before = game.Server.ReadPlayer().Coins.Total;
        game.Until(() => game.Find("stage/collect").Get<VexoButton>()!.Interactable);
        game.Tap("stage/collect");
        if (hasPage)
        {
            game.Shows("backgroundCollect");
            game.Pass(0.4f);
            game.Picture("treats-page");
            // A click anywhere in the window collects the prize.
            game.Resize(1920, 1080);
            game.Tap(new Vector2(100, 300));
            game.Resize(1080, 1920);
        }

        game.UntilGone(Popup, seconds: 3);
        game.Settle();
        return game.Server.ReadPlayer().Coins.Total - before;
    }
}
