/*
 * Moves the clock back and forth during a played game, and checks that the game's countdowns and
 * prices still agree with the server.
 */
using Feature.Location;
using Gemtide.Server;

namespace Gemtide.Play.Tests;

public sealed class ClockTests
{
    [Fact]
    public void After_the_clock_was_set_back_countdowns_and_prices_match_the_server() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(PlayedGame.OnIsland(4, 10_000_000, 1, 0, 0, 0, 0) + (player =>
        {
            foreach (var gift in new[] { Gift.CoinFrenzo, Gift.BuildFrenzo })
                player.State<BoostState>().Running[gift] = new(player.Created, player.Created.AddMinutes(10), 25, IsIntroduced: true);
        }));
        game.UntilBoard();

        // Three seconds back are tolerated and the game goes on, while two days back make it load
        // a second time.
        game.Clock.Shift(TimeSpan.FromSeconds(-3));
        game.Pass(1);
        Assert.Equal(1, game.Loadings);
        game.Clock.Shift(TimeSpan.FromDays(-2));
        game.Until(() => game.Loadings == 2);
        game.UntilBoard();
        game.Pass(2);
        Assert.StartsWith("00:09:", game.TextOf("CoinFrenzo/timer/label"));
        Assert.StartsWith("02d 23h", game.TextOf("ChaseTournament/timer/label"));

        // Eleven minutes outlast both boosts, which run for ten, so the price has to be the one
        // without them.
        game.Clock.Advance(TimeSpan.FromMinutes(11));
        game.OpenVillage();
        // Both are read before the tap, which changes them.
        var (coins, price) = (game.Server.ReadPlayer().Coins.Total, game.Find("build1").Get<LocationUIBuildButton>()!.GetUpgradeCost());
        game.Tap("build1/upgrade");
        game.Until(() => game.Server.ReadPlayer().Coins.Total != coins);
        Assert.Equal(coins - price, game.Server.ReadPlayer().Coins.Total);
    });
}
