/*
 * Plays one event after another into a single recording and checks that bigger events sound
 * louder, from the music up to a finished island. LoudnessOf marks where an event begins and
 * measures from there, so the events must run one at a time.
 */
using Gemtide.Server;
using Zentro;

namespace Gemtide.Play.Tests;

public sealed class LoudnessTests
{
    /// <summary>
    /// The least gap between two ranks. With a cascade at -20, raid and theft must reach -17, and
    /// the island must be 3 above both.
    /// </summary>
    const float Step = 3;

    [Fact]
    public void Bigger_events_are_louder_and_no_sound_clips() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start(player =>
        {
            PlayedGame.OnIsland(5, coins: 9_000_000, 5, 5, 5, 5, 4)(player);
            player.Stars = 60;
            player.State<StealState>().Loot = new Loot(105, [9000, 4000, 1000], [1, 2, 1, 0, 2, 1]);
        });
        var recording = game.Record();
        game.UntilBoard();
        game.Pass(20);
        // Measured before the first move, so only the background is in it; the first two seconds
        // are skipped.
        var music = recording.AverageLoudness(from: 2);

        var match = LoudnessOf(() =>
        {
            game.SetBoard("..r", "rr.");
            game.PlayMove(new int2(2, 1), new int2(2, 0));
        });
        var cascade = LoudnessOf(() =>
        {
            game.SetBoard("rgprypy", "pyygpyg", "bpyrbyp", "pgryrrp", "pypbprb", "bgygppb", "brypyrp", "rggybbp", "pgygygg");
            game.PlayMove(new int2(3, 0), new int2(4, 0));
            game.Pass(2);
        });
        // Makes sure that the board really set off a chain; otherwise the cascade's loudness would
        // say little.
        Assert.InRange(game.Heard.Count(sound => sound.Name.StartsWith("Destroying")), 11, 20);
        var raid = LoudnessOf(() =>
        {
            game.WinPack('A', 5);
            game.Shows("ship");
            game.Server.ChangePlayer(Unshield);
            game.Shoot(3);
            game.CollectRaid();
        });
        var theft = LoudnessOf(() =>
        {
            game.WinPack('T', 2);
            foreach (var key in (int[])[8, 3, 1, 2, 7, 5])
                game.TapWhenReady($"key{key}");
            game.CollectRaid();
        });
        var blast = LoudnessOf(() =>
        {
            game.SetBoard("*o.");
            game.PlayMove(new int2(0, 0), new int2(1, 0));
        });
        var island = LoudnessOf(() =>
        {
            game.FinishIsland();
            game.Pass(4);
        });

        recording.Save("loudness");
        Assert.InRange(music, match - 12, match - 6);
        Assert.InRange(cascade, match + Step, raid - Step);
        Assert.InRange(blast, cascade, raid);
        Assert.All([raid, theft], each => Assert.InRange(each, cascade + Step, island - Step));
        Assert.InRange(recording.Peak(), -6, -1);

        // The two quiet seconds keep the end of the previous event out of this measurement.
        float LoudnessOf(Action play)
        {
            game.UntilBoard();
            game.Pass(2);
            var from = recording.Seconds;
            play();
            return recording.Loudness(from);
        }
    });

    /// <summary>
    /// Needs a target, so it runs only after the pack has been won and the ship is shown.
    /// </summary>
    static void Unshield(PlayerState player)
    {
        var attack = player.State<AttackState>();
        attack.Target = attack.Target! with { HasShield = false };
    }
}
