/*
 * Sets off each kind of blast on a prepared board and checks what the player sees and hears, as
 * well as what the server counts. SetOff lays a new board with the specials in its top row and
 * makes the move; the tests then follow the chips, effects and sounds while the blast runs. Hooks
 * on the field go in through the beforehand argument, because they must be attached after the
 * board is laid and before the move. Most checks walk through Blasts, while the timing and fault
 * tests pick single specials.
 */
using System.Text.Json.Nodes;
using Gemtide.Server;
using Vexo.Play;
using Zentro;
using Zentro.Effects;
using ZMatchThree.Core;
using Symbol = Gemtide.Server.Rules.Symbol;

namespace Gemtide.Play.Tests;

public sealed class BlastTests
{
    static readonly int2 Left = new(2, 4);
    static readonly int2 Middle = new(3, 4);

    // The specials to set off: a bomb (o), rockets (- and |) and a rainbow (*). If there are two, they are swapped; otherwise the last one
    // gets a double tap. In "*.*-" the rocket hits both rainbows.
    static readonly string[] Blasts = ["o", "-", "|", "*", "oo", "-|", "-o", "*-", "*o", "**", "*.*-"];

    [Fact]
    public void Every_blast_is_seen_and_heard_and_leaves_the_board_as_it_should_look() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Paints = true;
        foreach (var (index, specials) in Blasts.Index())
        {
            // Declared inside the loop, so each blast has its own sum. A handler left from an
            // earlier round adds to its own old variable and cannot disturb this one.
            var coins = 0L;
            SetOff(game, specials, beforehand: () => game.Field.events.onCoinsShown += (_, amount) => coins += amount);
            // Read after the move has been made, so a sound that the swap plays at once does not
            // count as a sound of the blast.
            var heardBefore = game.Heard.Count;
            // The picture is taken shortly after the first simple chip is destroyed, when the
            // effects must be visible.
            game.Until(() => game.Field.fieldContext.Contains<Chip>(chip => chip is SimpleChip { destroyed: true }));
            game.Pass(0.12f);
            game.Picture($"blast-{index}");
            Assert.NotEmpty(Effects(game));

            game.UntilBoard();
            game.Until(() => Effects(game).Count == 0, 2);
            game.Pass(1);
            Assert.True(game.Heard.Count > heardBefore);
            if (specials.Length == 2)
                Assert.Equal(game.TimeOf("SwapBegin"), game.TimeOf("Global_Merge_Effect"));
            // The coins shown over the chips must add up to what the server has granted. The
            // specials stand on both sides only so that a failure names the blast.
            Assert.Equal((specials, DataLayer.Instance.WinningsDelta!.vexoCoinsDelta), (specials, coins));
            // The blast may shake the board; it must come back exactly to its place.
            Assert.Equal(Vector3.Zero, game.Field.space.root.LocalPosition);
            Assert.All(game.Field.fieldContext.GetAll<Chip>(), AssertAtRest);
        }
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void The_server_counts_the_chips_that_fly_to_the_missions_and_no_others() => Isolated.Run(() =>
    {
        // Takes the symbols strictly between None and Steal, and gives each one a task of its own
        // in the tournament. Every task then counts one symbol, and 10,000 is too high to be
        // reached here, so counting does not stop.
        Symbol[] symbols = [.. Enum.GetValues<Symbol>().Where(symbol => symbol is > Symbol.None and < Symbol.Steal)];
        using var game = PlayedGame.Start(player => player.Level = 4, server: Edits.Server(Edits.NoPacks + Edits.In("tournament", json =>
            json["tasks"]![0] = new JsonArray([.. symbols.Select(symbol => new JsonObject
            {
                ["text"] = $"{symbol}", ["deed"] = "Chips", ["symbols"] = new JsonArray($"{symbol}"), ["count"] = 10_000, ["points"] = 1,
            })]))));
        // Collects over all blasts without being emptied, just as the server's progress grows. The
        // totals are compared after every blast, so the first wrong one is named.
        List<Symbol> flown = [];
        MatchManager.OnSlotContentDestroyedEvent += (content, _) => flown.Add((Symbol)content.SymbolType);

        foreach (var specials in Blasts)
        {
            SetOff(game, specials);
            game.Until(() => game.Gameplay.Turns > 0);
            game.UntilBoard();
            var counted = game.State<TournamentState>().Progress;
            Assert.Equal(
                (specials, string.Join(' ', symbols.Select(symbol => $"{symbol} {flown.Count(each => each == symbol)}"))),
                (specials, string.Join(' ', symbols.Select(symbol => $"{symbol} {counted[$"{symbol}"]}"))));
        }
    });

    /// <summary>
    /// The second value is the number of heads expected in flight at once: 2 for a single rocket,
    /// one to each side, and 12 for a rocket merged with a bomb.
    /// </summary>
    [Theory]
    [InlineData("-", 2)]
    [InlineData("|", 2)]
    [InlineData("-o", 12)]
    public void A_rockets_heads_fly_over_the_cells_as_they_are_hit(string specials, int lines) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        SetOff(game, specials);
        var distances = new List<float>();
        var mostHeads = 0;
        game.Field.events.onStartDestroying += (content, hit) =>
        {
            // Only ordinary chips hit by the explosion are measured; other destroyed content says
            // nothing about the position of the heads.
            if (content is not SimpleChip || hit?.reason != HitReason.BombExplosion)
                return;

            // Head positions are turned into the coordinates of the field's root, so that they can
            // be compared with the position of the chip. Min throws if no head is visible when a
            // chip is hit.
            var heads = Effects(game).SelectMany(effect => effect.body.GetAllInChildren<ContentAnimator>())
                .Where(wave => wave.Object.ActiveInHierarchy && wave.Get<SlotRenderer>() is not null)
                .Select(wave => game.Field.root.ToLocal(wave.Transform.Find("Head")!.Position).XY)
                .ToList();
            mostHeads = Math.Max(mostHeads, heads.Count);
            distances.Add(heads.Min(head => Vector2.Distance(head, content.position)));
        };
        game.Until(() => distances.Count > 0);
        game.UntilBoard();

        Assert.Equal(lines, mostHeads);
        // For each chip the nearest head counts, and even the worst case may be at most one and a
        // half cells away.
        Assert.InRange(distances.Max(), 0, 1.5f * Slot.Offset);
    });

    [Theory]
    [InlineData("o")]
    [InlineData("oo")]
    public void The_bang_waits_for_a_slow_server(string specials) => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Network.Next("move", Faults.Late(2));
        SetOff(game, specials);
        // The two seconds of delay are measured from the request. After 1.8 seconds the bang must
        // still be missing; after 2.3 it must have been heard.
        game.Until(() => game.Network.To("move").Count > 0);

        game.Pass(1.8f);
        Assert.DoesNotContain(game.Heard, IsBang);
        game.Pass(0.5f);
        Assert.Contains(game.Heard, IsBang);

        static bool IsBang((string Name, float Pitch, float At) sound) => sound.Name == "BombEffect";
    });

    [Fact]
    public void A_rainbow_destroys_its_chips_even_if_its_rays_are_missing_or_end_early() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        var robot = new Robot(game);
        SetOff(game, "*");
        // Waits until all five rays are out and then removes them in flight, so the chips must be
        // destroyed without their arrival.
        game.Until(() => Effects(game).Count(effect => effect.bodyName == "RainbowRay") == 5);
        Effects(game).ForEach(effect => effect.Kill());
        robot.AssertAgreement();

        // The second half uses the name of an effect that does not exist. It has to follow the
        // first, which needs real rays.
        LevelContent.GetItem<ColorNodeBomb>()!.hit.nodeEffect = "NoSuchRay";
        SetOff(game, "*");
        game.Pass(1);
        robot.AssertAgreement();

        // The robot is made before both calls of SetOff, and each lays a new board. Two resets are
        // therefore expected, and a third would mean that a rainbow had failed.
        Assert.Equal(2, robot.Resets);
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Fast_forward_plays_every_blast_without_effects_sounds_or_waits() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.FastForward();
        game.Heard.Clear();
        var effects = 0;
        foreach (var specials in Blasts)
        {
            // Counts every effect that is added to the field, even one that is removed at once,
            // which a look at the field later would miss.
            SetOff(game, specials, beforehand: () => game.Field.space.onAddItem += item => effects += item is Effect ? 1 : 0);
            // The limits of 0.2 and 0.5 seconds are the real test of speed: a blast that waits for
            // its animation would exceed them.
            game.Until(() => game.Gameplay.Turns > 0, 0.2f);
            game.Until(() => game.Gameplay.GetCurrentTask() is GravityTask, 0.5f);
            new Robot(game).AssertAgreement();
        }

        Assert.Equal(0, effects);
        Assert.DoesNotContain(game.Heard.Select(sound => sound.Name), sound => sound is "BombEffect" or "RocketEffect" or "CoinsEffect"
            || sound.Contains("Mix") || sound.StartsWith("Landing") || sound.StartsWith("Destroying"));
    });

    static void SetOff(PlayedGame game, string specials, Action? beforehand = null)
    {
        // Padding to four characters puts the last special at x = 3, which is Middle; with two,
        // the first lands on Left. For example, "oo" becomes "..oo", while "*.*-" already fills
        // the four cells. The four empty strings below make this the fifth row, y = 4.
        game.SetBoard(specials.PadLeft(Middle.X + 1, '.'), "", "", "", "");
        beforehand?.Invoke();
        // Swapping a cell with itself stands for a double tap.
        game.Swap(specials.Length == 2 ? Left : Middle, Middle);
    }

    /// <summary>
    /// A new list each time, so effects can be killed while a caller goes through it.
    /// </summary>
    static List<Effect> Effects(PlayedGame game) => [.. game.Field.fieldContext.GetAll<Effect>()];

    // New chips reuse the bodies of chips that have merged or burst. Such a body was left transparent, white or shrunk, and must look
    // normal again.
    static void AssertAtRest(Chip chip)
    {
        var picture = chip.icon.Get<SpriteRenderer>()!;
        Assert.Equal((Color.White, 0f, Vector3.Zero), (picture.Color, picture.Flash, chip.icon!.LocalPosition));
        // The scale is taken relative to the field, so the size of the board on the screen does
        // not matter.
        Assert.Equal(1, chip.icon.WorldScale.Y / chip.field.root.WorldScale.Y, 0.1f);
    }
}
