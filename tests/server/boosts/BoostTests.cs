/*
 * Tests timed boosts through the server's answers, moving the fixture's clock to run them out. A
 * boost prize's amount is its length in minutes. The three tests cover coins, the bet and the
 * building discount.
 */
using Gemtide.Server.Rules;

namespace Gemtide.Server.Tests;

public sealed class BoostTests : ServerFixture
{
    [Fact]
    public async Task The_coin_boost_multiplies_every_value_of_a_move_until_it_ends()
    {
        var plain = 3 * Boards.Tuning.Game.Board.CoinsPerChip[FeatureKind.Match3];
        Server.PushReward(Gift.CoinFrenzo, 10);

        var boosted = await PlayMatch();
        // Exactly the ten granted minutes, so the boost must already be over at its end time.
        Clock.Now += TimeSpan.FromMinutes(10);
        var after = await PlayMatch();

        var values = boosted["steps"]!.AsArray().SelectMany(step => step!["gameFeaturesData"]!.AsArray())
            .Select(one => (long)one!["value"]!);
        Assert.Equal(plain * Numbers<BoostNumbers>("boosts").CoinFactor, values.First());
        Assert.Equal($"{values.Sum()}", Pick(boosted, "winningsDelta.vexoCoinsDelta"));
        Assert.Equal($"{plain}", Pick(after, "steps.0.gameFeaturesData.0.value"));
    }

    [Fact]
    public async Task The_boosts_bet_holds_until_a_move_has_been_answered_without_it()
    {
        Server.ChangePlayer(player => player.Moves.Set(50));
        Assert.NotNull((await PlayMatch(bet: 6))["error"]);

        Server.Run(call => call.Grant([new Prize(Gift.ExtraMoves, 5), new Prize(Gift.WinFrenzo, 10)], null, Delivery.Pushed));
        var prizes = Assert.Single(TakePushes())!["readMessagesResult"]!.AsArray();
        // The extra moves stand before the boost in the grant, yet their options already hold the
        // 6.
        Assert.All(prizes, prize => Assert.Equal("[1,2,3,6]", Pick(prize, "moveOptions")));
        Clock.Now += TimeSpan.FromMinutes(11);

        // The boost ended a minute ago, but no answer has said so yet: this one takes the 6 away,
        // and the next such bet is refused.
        Assert.Equal("[1,2,3]", Pick(await PlayMatch(bet: 6), "moveOptions"));
        Assert.NotNull((await PlayMatch(bet: 6))["error"]);
    }

    [Fact]
    public async Task A_second_boost_adds_its_minutes_and_one_login_introduces_it()
    {
        var start = Clock.Now;
        Server.Run(call => call.Grant(new Prize(Gift.BuildFrenzo, 10, Percent: 25), null, Delivery.Answered));
        Clock.Now += TimeSpan.FromMinutes(4);
        Server.Run(call => call.Grant(new Prize(Gift.BuildFrenzo, 5, Percent: 10), null, Delivery.Answered));

        string[] keys = ["buildFrenzo.endDate", "buildFrenzo.buildingPercentageDiscount", "buildFrenzo.isNowActivated"];
        // 10 + 5 minutes count from the first grant, and the higher discount of 25 stays over the
        // later 10.
        Assert.Equal($"\"{start.AddMinutes(15):s}Z\" 25 true", Pick(await LogIn(), keys));
        Server.Run(call => Assert.Equal(25, call.Terms.BuildDiscount));

        Clock.Now -= TimeSpan.FromDays(100);
        // With the clock set back, the end moves along: 15 - 4 leaves 11 minutes.
        Assert.Equal($"\"{Clock.Now.AddMinutes(11):s}Z\" 25 false", Pick(await LogIn(), keys));

        Clock.Now += TimeSpan.FromMinutes(11);
        Assert.Null((await LogIn())["buildFrenzo"]);
        Server.Run(call => Assert.Equal(0, call.Terms.BuildDiscount));
    }
}
