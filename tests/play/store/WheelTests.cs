/*
 * Plays the rainbow wheel in a running game and compares what the popup shows with what the
 * server's player owns. A test prepares the player's WheelState and, where needed, the wedge
 * weights, and then acts through taps and network faults. Spin returns the wedge under the pointer
 * together with the prize from the service, and Collect takes that prize and waits until the wheel
 * can be tapped again, so the two are called in that order. Where the first wedge is forced to
 * win, a prize is 250000 coins, and the expected totals are multiples of it.
 */
using System.Text.Json.Nodes;
using Feature.RainbowWheel;
using Gemtide.Server;
using Vexo.Services;
using Vexo.UI;

namespace Gemtide.Play.Tests;

public sealed class WheelTests
{
    const string Wheel = PopupsNames.RAINBOW_WHEEL_POPUP;

    [Fact]
    public void Every_spin_wins_what_stands_under_the_pointer() => Isolated.Run(() =>
    {
        // With equal weights, meeting 8 different wedges takes about 22 spins on average (8 × (1 +
        // 1/2 + … + 1/8) = 21.7), so 100 spins leave ample room.
        using var game = Start(player => player.State<WheelState>().Spins = 100, (file, json) =>
        {
            // The edit is offered files by name. For a file other than "wheel" the loop runs over
            // an empty list and changes nothing.
            foreach (var wedge in file == "wheel" ? json["wedges"]!.AsArray() : [])
                wedge!["weight"] = 1;
        });
        game.ShowsPopup(Wheel);
        game.Picture("wheel");

        // When a shield is won, the shields' counter appears beside the others, so its place must stay free.
        Assert.True(game.Find("balances/moves").Rect.WorldArea.XMax <= game.Find("counters/shields").Rect.WorldArea.X);

        // The set ignores a wedge that wins again, so the loop ends after 8 different wedges and
        // not after 8 spins. The first spin runs its full time, the later ones are hurried.
        for (HashSet<WedgeObject> won = []; won.Count < 8;)
        {
            var (wedge, prize) = Spin(game, "spin", isHurried: won.Count > 0);
            Assert.Equal(prize.giftType, wedge.GetInChildren<RewardContainer>()!.GetGiftType());
            Assert.Equal(AvailablePrizesUtils.GetAvailablePrizeText(prize), wedge.GetInChildren<Label>()!.Text);
            // Add runs in each round because it stands on the left of the &&. The picture is taken
            // when the first wedge has been added; from the second one on, Count is above 1 and
            // null is passed.
            Collect(game, won.Add(wedge) && won.Count == 1 ? "wheel-win" : null);
        }

        // Hurried spins must also end with exactly one winning sound, so the two counts have to
        // match over the whole run.
        Assert.Equal(game.Heard.Count(sound => sound.Name == "RegularWheelSpin"), game.Heard.Count(sound => sound.Name == "WheelWon"));
        game.CloseBy("stage/close");
        game.Pass(3);
        game.AssertCountersAgree();
    });

    [Fact]
    public void After_the_last_spin_the_premium_wheel_is_bought_and_multiplies_its_prizes() => Isolated.Run(() =>
    {
        // Spins is not set here. Clearing the date of the last daily spin is the whole preparation
        // for the one regular spin below.
        using var game = Start(player => player.State<WheelState>().LastDailySpin = default);
        game.ShowsPopup(Wheel);
        Spin(game, "spin");
        Collect(game);
        game.Pass(3);
        game.Picture("wheel-offer");
        Assert.Equal("2 SPINS", game.TextOf("purchase/goods"));

        // The first purchase is closed without paying, which must leave the offer usable for the
        // second one.
        game.Tap("premium-spin");
        game.AnswerPurchase("close");
        game.UntilGone("PurchaseInProgressPopup");
        game.Tap("premium-spin");
        game.AnswerPurchase();
        game.UntilGone("PurchaseInProgressPopup");
        // While paid spins are waiting, the popup must not offer a way out.
        Assert.Null(game.Shown("stage/close"));

        for (var spins = 0; spins < 2; spins++)
        {
            var (wedge, prize) = Spin(game, "premium-spin", isHurried: spins > 0);
            // The label has one character before the number, which is cut off before parsing.
            var factor = int.Parse(Topmost<PremiumMultiplier>(game).GetInChildren<Label>()!.Text[1..]);
            // The server's prize already contains the factor, so it must divide without remainder.
            // With factor 3 and a prize of 30, the wedge first reads 10, then 30 once the
            // multiplier has been applied, and 10 again after collecting.
            Assert.Equal(0, prize.amount % factor);
            var onWedge = new Message { giftType = prize.giftType, amount = prize.amount / factor };
            var sum = wedge.GetInChildren<Label>()!;
            Assert.Equal(AvailablePrizesUtils.GetAvailablePrizeText(onWedge), sum.Text);
            game.Pass(2);
            Assert.Equal(AvailablePrizesUtils.GetAvailablePrizeText(prize), sum.Text);
            Collect(game, "wheel-premium-win");
            Assert.Equal(AvailablePrizesUtils.GetAvailablePrizeText(onWedge), sum.Text);
        }

        game.UntilNoPopup();
        game.Pass(3);
        game.AssertCountersAgree();
    });

    [Fact]
    public void The_prize_of_a_spin_whose_answer_is_lost_arrives_and_the_spin_is_gone() => Isolated.Run(() =>
    {
        using var game = Start(player => player.State<WheelState>().Spins = 1, FirstWedgeWins);
        game.Expect("cant reach host");
        var player = game.Server.ReadPlayer();
        game.ShowsPopup(Wheel);
        game.Pass(0.5f);

        // The fault stays on for all further requests of this path, so asking again brings no
        // answer either. The spin still counts on the server, and the game has to learn of its
        // result in another way.
        game.Network.Always("spin_wheel", Faults.Dropped);
        game.Tap("spin");

        game.Until(() => RainbowWheelService.Instance.GetDataModel().GetCurrentAmountOfSpins() == 0);
        game.UntilOwns(player.Coins.Total + 250000, player.Moves.Total);
    });

    [Fact]
    public void The_prize_of_a_spin_that_reaches_the_server_late_arrives_too() => Isolated.Run(() =>
    {
        // Of these 5 spins the test uses 4: one by tap and three by Server.Ask. That leaves the 1
        // expected at the end.
        using var game = Start(player => player.State<WheelState>().Spins = 5, FirstWedgeWins);
        var player = game.Server.ReadPlayer();
        game.ShowsPopup(Wheel);
        game.Pass(0.5f);

        // Each Server.Ask sends a spin without the game. It stands for a request that reached the server after the game had given it up.
        game.Network.Next("spin_wheel", Faults.Late(1));
        game.Tap("spin");
        // This spin is made while the answer to the game's own request is still held back for a
        // second.
        game.Server.Ask("rainbow_wheel/spin_wheel");
        game.Shows("summary");
        game.Server.Ask("rainbow_wheel/spin_wheel");
        game.Pass(0.3f);
        Collect(game);
        // Three spins have been made by now, so 3 × 250000 coins are due although the player has
        // collected one summary.
        game.UntilOwns(player.Coins.Total + 750000, player.Moves.Total);

        game.Server.Ask("rainbow_wheel/spin_wheel");
        game.UntilOwns(player.Coins.Total + 1000000, player.Moves.Total);
        game.ShowsPopup(Wheel);
        Assert.Equal(1, RainbowWheelService.Instance.GetDataModel().GetCurrentAmountOfSpins());
    });

    [Fact]
    public void A_wheel_that_was_won_on_a_bad_connection_opens_later() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.Level = 2);
        game.Expect("Code-", "HTTP ERROR");
        // Next spoils a single request, so a later attempt to load the wheel can succeed.
        game.Network.Next("get_rainbow_wheel", Faults.Status(500));
        game.Server.Run(call => call.Grant(new Prize(Gift.RainbowWheel, 2), "party_time", Delivery.Pushed));
        game.CollectPrizes();
        game.ShowsPopup(Wheel);
    });

    [Fact]
    public void A_wheel_without_a_spin_left_closes() => Isolated.Run(() =>
    {
        using var game = Start(player => player.State<WheelState>().Spins = 1);
        game.Expect("There is no spin left.");
        game.ShowsPopup(Wheel);
        // The popup has to open while the server still has one spin. The game then goes on
        // offering a spin that the server no longer has.
        game.Pass(0.5f);

        // This is how the server's data look after a spin whose answer and prize were both lost.
        game.Server.ChangePlayer(player => player.State<WheelState>().Spins = 0);
        game.Tap("spin");
        game.UntilNoPopup();
    });

    [Fact]
    public void The_wheel_can_be_closed_after_a_failed_spin_and_a_prize_arrives_although_it_is_closed() => Isolated.Run(() =>
    {
        using var game = Start(
            player => (player.State<WheelState>().Spins, player.State<WheelState>().PremiumSpins) = (2, 1), FirstWedgeWins);
        game.Expect("busy");
        var player = game.Server.ReadPlayer();
        game.ShowsPopup(Wheel);
        game.Pass(0.5f);
        game.Picture("wheel-up-next");
        Assert.Null(game.Shown("stage/close"));

        // The faults are used up in order: the first tap is answered with an error, the second tap
        // gets its real answer a second late, after the wheel has been closed.
        game.Network.Next("spin_wheel", Faults.Answer("""{ "error": "busy" }"""), Faults.Late(1));
        game.Tap("spin");
        // The close button was missing while spins were left; a failed spin must bring it up, or
        // the player would be stuck.
        game.Shows("stage/close");
        game.Tap("spin");
        game.CloseBy("stage/close");
        game.Pass(1);
        game.UntilOwns(player.Coins.Total + 250000, player.Moves.Total);

        game.Relogin();
        game.ShowsPopup(Wheel);
        Spin(game, "spin");
        Collect(game);
        game.Pass(1);
        var (_, prize) = Spin(game, "premium-spin");
        game.Pass(1);
        game.CloseBy("stage/close");
        // The failed attempt cost no spin, so both regular spins pay: 250000 from the late one and
        // 250000 from the collected one. The premium prize is added although the wheel is closed
        // without collecting it.
        game.UntilOwns(player.Coins.Total + 500000 + prize.amount, player.Moves.Total);
    });

    [Fact]
    public void Spins_that_were_paid_for_while_the_server_was_away_come_after_a_restart()
    {
        // The folder outlives both isolated runs and is the link between them: the second game
        // finds there what the first one has left.
        using var home = new ScratchFolder();
        var path = home.Path;
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(player => player.State<WheelState>().IsOnOffer = true, path);
            // The receipt is refused for the whole first run, so the purchase is paid but not yet
            // redeemed when that game ends.
            game.Network.Always("excute_recipt", Faults.Refused);
            new ShowRainbowWheelCommand().Execute();
            game.ShowsPopup(Wheel);
            game.Pass(2);
            game.Tap("premium-spin");
            game.AnswerPurchase();
        });
        Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(home: path);
            game.ShowsPopup(Wheel);
            Assert.Equal(2, RainbowWheelService.Instance.GetDataModel().GetPremiumAmountOfSpins());
        });
    }

    /// <summary>
    /// Delegates are joined with +, so the test's own edit runs before the login edit. A null on
    /// the left simply leaves the login edit.
    /// </summary>
    static PlayedGame Start(Action<PlayerState> player, Action<string, JsonObject>? numbers = null) =>
        PlayedGame.StartWithOffers(player, numbers + Edits.AtLogin("RainbowWheel"));

    static void FirstWedgeWins(string file, JsonObject json)
    {
        // The first wedge keeps its weight and the others drop to 0, which makes the prize
        // predictable.
        foreach (var wedge in file == "wheel" ? json["wedges"]!.AsArray().Skip(1) : [])
            wedge!["weight"] = 0;
    }

    /// <summary>Spins the wheel. Returns the wedge that has stopped under the pointer, and the prize that the server has given.</summary>
    static (WedgeObject, Message) Spin(PlayedGame game, string button, bool isHurried = false)
    {
        game.Tap(button);
        var start = Time.Now;
        // A second tap one second into the spin cuts it short: the summary must then come 1 to 1.2
        // seconds after the start instead of 3.5 to 4.
        if (isHurried)
        {
            game.Pass(1);
            game.Tap(button);
        }

        game.Shows("summary");
        Assert.InRange(Time.Now - start, isHurried ? 1 : 3.5, isHurried ? 1.2 : 4);
        game.Pass(0.3f);
        return (Topmost<WedgeObject>(game), RainbowWheelService.Instance.GetSpinPrizes().Single());
    }

    /// <summary>
    /// A cosine above 0.999 means within about 2.5 degrees of upright, on either side and across
    /// 360: 358 degrees passes, a neighbour at 45 degrees gives 0.71 and fails. Assert.Single also
    /// fails if no part or more than one stands there.
    /// </summary>
    static T Topmost<T>(PlayedGame game) where T : Component => Assert.Single(
        game.Find("stage/wheel").GetAllInChildren<T>(), part => Math.Cos(float.DegreesToRadians(part.Transform.Angle)) > 0.999);

    static void Collect(PlayedGame game, string? picture = null)
    {
        game.Pass(1);
        if (picture != null)
            game.Picture(picture);
        // The label is read before the tap and compared right after it, so the sum must not jump
        // back while the prize is being taken.
        var sum = Topmost<WedgeObject>(game).GetInChildren<Label>()!;
        var won = sum.Text;
        game.Tap("collect");
        Assert.Equal(won, sum.Text);
        game.UntilGone("blocker");

        // Without this wait, the next tap at the same place would count as the second half of a double click.
        game.Pass(0.4f);
    }
}
