/*
 * Checks what a theft shows and pays, with loot that is fixed on the server beforehand so that
 * amounts, pictures and sounds can be foreseen. One test opens caches, the other fills the slots
 * of a vault with keys. Both multiply the prize by the bet or the number of raids and then compare
 * the counters.
 */
using Gemtide.Server;

namespace Gemtide.Play.Tests;

public sealed class StealTests
{
    [Fact]
    public void The_rewards_come_in_the_servers_order_and_the_fourth_place_stays_shut() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player => player.State<StealState>().Loot = new Loot(105, [500, 0, 2000]));
        game.WinPack('T', 3);
        game.TapWhenReady("cache4");
        // The loot has three entries, so they go to caches 4, 1 and 2 in the order of the taps,
        // and the tap on cache 3 must do nothing. With a bet of 3, 500 shows as 1.5 thousand and
        // 2000 as 6 thousand.
        foreach (var cache in (int[])[4, 1, 2, 3])
            game.Tap($"cache{cache}");
        game.Pass(1.2f);
        game.Picture("steal");

        Assert.Equal(
            [("1.5", "reward-coins-medium"), ("0", null), ("6", "reward-coins-large")],
            ((int[])[4, 1, 2]).Select(cache => (
                game.TextOf($"cache{cache}/amount/label").Split('<')[0],
                game.Shown($"cache{cache}/reward/coins")?.Get<Image>()!.Sprite!.Name)));
        Assert.NotNull(game.Shown("cache3/picture/closed"));
        Assert.Equal(
            ["StealFindCoins", "StealFindNothing", "StealFindBest"],
            game.Heard.Select(sound => sound.Name).Where(name => name.StartsWith("StealFind")));

        // The first press only ends the animation that counts the coins.
        game.TapWhenReady("panel/collect");
        Assert.Equal(("2,500", "3", "7,500"), (game.TextOf("sum/coins"), game.TextOf("sum/bet/value"), game.TextOf("total/amount")));
        game.Pass(4);
        game.Strike(Key.Escape);
        game.UntilGone("summary", seconds: 1);
        game.AssertCountersAgree();
        game.PlayBestMove();
    });

    [Fact]
    public void The_vault_opens_on_the_prize_whose_slots_fill() => Isolated.Run(() =>
    {
        // The second list says which prize each key fills, in the order of the presses. Of 1, 2,
        // 1, 0, 2, 1, prize 1 gets its third gem with the sixth key, so green wins: 4000 times 2
        // raids is 8000.
        using var game = PlayedGame.Start(player =>
            (player.Level, player.Steals, player.State<StealState>().Loot) = (5, 2, new Loot(105, [9000, 4000, 1000], [1, 2, 1, 0, 2, 1])));
        foreach (var key in (int[])[8, 3, 1, 2, 7, 5])
            game.TapWhenReady($"key{key}");
        // A seventh key comes too late: the gems counted below still add up to six.
        game.Tap("key4");
        game.Pass(4.8f);
        game.Picture("vault");

        Assert.Equal([1, 3, 2], ((string[])["red", "green", "blue"]).Select(prize =>
            game.Find($"prizes/{prize}/slots")
                .GetAllInChildren<Image>().Count(gem => gem is { Object.Name: "gem", Transform.LocalScale.X: 1 })));
        Assert.Equal("haul-green", game.Find("vault/haul").Get<Image>()!.Sprite!.Name);
        game.Shows("hauls/green");
        Assert.Equal(8000, game.CollectRaid());
        game.AssertCountersAgree();
    });
}
