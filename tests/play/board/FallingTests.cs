/*
 * Watches chips fall: their positions in every frame, the sounds of a cascade, and the choice of
 * the cell a chip falls to. The first two tests draw a board and play real moves on it, while the
 * last one removes chips by hand and asks a RealisticChipPhysic for the targets. All of them read
 * the game's recorded errors or sounds, or the live chips, rather than waiting for a final
 * picture.
 */
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public sealed class FallingTests
{
    [Fact]
    public void Chips_enter_from_behind_the_frame_keep_their_distance_and_all_land() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The rocket at (2, 3) and the bomb at (3, 3) are swapped with each other, which clears
        // enough cells for a long fall.
        game.SetBoard("..-o", "", "", "");
        var heights = Chips(game).ToDictionary(chip => chip, chip => chip.position.Y);
        var (fallen, squashed) = (new HashSet<Chip>(), new HashSet<Chip>());
        game.Field.events.onGenerate += chip => Assert.InRange(chip.position.Y, Boards.Rows * Slot.Offset + 0.3f, float.MaxValue);

        game.Swap(new int2(2, 3), new int2(3, 3));
        game.Until(() => game.Gameplay.GetCurrentTask() is GravityTask);
        // The counter rises only in frames without a GravityTask, so the loop outlives gravity by
        // two frames and can still see the last landings.
        for (var frames = 0; game.Gameplay.GetCurrentTask() is GravityTask || frames++ < 2; game.Step())
            foreach (var column in Chips(game).GroupBy(chip => chip.slotModule.Center.X))
            {
                var below = float.MinValue;
                foreach (var chip in column.OrderBy(chip => chip.slotModule.Center.Y))
                {
                    var y = chip.position.Y;
                    Assert.True(y - below > 0.75f * Slot.Offset, $"The chip for {chip.slotModule.Center} overlaps the one below.");
                    // A chip may not rise, nor drop further in a frame than twice its top speed
                    // allows. A chip seen for the first time is compared with itself, which gives
                    // 0.
                    Assert.InRange(heights.GetValueOrDefault(chip, y) - y, 0, 2 * chip.physic!.speedMax * TestHost.FrameSeconds);
                    if (heights.GetValueOrDefault(chip, y) > y)
                        fallen.Add(chip);
                    if (chip.body.Get<ContentAnimator>()!.IsPlaying("Landing"))
                        squashed.Add(chip);
                    heights[chip] = below = y;
                }
            }

        // More than 39 chips must have moved, or the checks above would prove little. The two sets
        // must match: whoever fell also played Landing, and nobody else did.
        Assert.True(fallen.Count > 39);
        Assert.True(fallen.SetEquals(squashed));
        Assert.Empty(game.Errors);
    });

    [Fact]
    public void Each_step_of_a_cascade_sounds_higher_and_the_next_move_starts_low_again() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        // The red chip from (1, 2) completes three reds in column 0, at heights 2 to 4. When they
        // are gone, the yellow chip above drops from 5 to 2 onto the two yellow ones, which makes
        // the second step.
        game.SetBoard("y", "r", "r", ".r", "y", "y");

        game.PlayMove(new int2(1, 2), new int2(0, 2));
        // Chips that refill the board may match by chance and add further steps, so the first two
        // sounds are compared and the rest ignored.
        Assert.Equal(["Destroying_1", "Destroying_2"], Bursts().Take(2));

        game.Heard.Clear();
        game.PlayBestMove();
        Assert.Equal("Destroying_1", Bursts().First());

        IEnumerable<string> Bursts() => game.Heard.Select(sound => sound.Name).Where(name => name.StartsWith("Destroying"));
    });

    [Fact]
    public void Chips_slide_sideways_only_where_none_falls_straight_and_never_fall_in_a_loop() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.Expect("Slots directions are in the loop");
        game.UntilBoard();
        var (field, cells) = (game.Field, game.Field.slots.all);
        var physic = new RealisticChipPhysic();
        field.AddContent(physic);
        Slot At(int x, int y) => cells[new int2(x, y)];
        Slot? Target(int x, int y)
        {
            field.slots.Bake();
            physic.OnStartGravity();
            return physic.GetFallingSlot(At(x, y));
        }

        At(3, 3).GetContent<Chip>()!.Kill();
        // The empty (3, 3) can be filled from straight above, so its upper neighbours on both
        // sides stay where they are.
        Assert.Equal((At(3, 3), null, null), (Target(3, 4), Target(2, 4), Target(4, 4)));

        At(3, 4).GetContent<Chip>()!.Kill();
        var rock = new Rock();
        field.AddContent(rock);
        At(3, 4).AddContent(rock);
        // The rock now blocks column 3. The chip above it has no target, and (3, 3) is open to
        // both diagonal neighbours.
        Assert.Equal((null, At(3, 3), At(3, 3)), (Target(3, 5), Target(2, 4), Target(4, 4)));

        At(0, 0).GetContent<Chip>()!.Kill();
        // Cell (0, 1) leads down to (0, 0), which now leads back up. Target isn't used after this,
        // because its Bake would work the directions out again.
        At(0, 0).falling[Side.Bottom] = At(0, 1);
        var chip = At(0, 1).GetContent<Chip>()!;
        Assert.False(chip.GravityReaction());
        Assert.True(chip.IsStable());
        Assert.Contains("in the loop", Assert.Single(game.Errors));
    });

    static IEnumerable<Chip> Chips(PlayedGame game) => game.Field.fieldContext.GetAll<Chip>().Where(chip => !chip.destroyed);

    sealed class Rock : Block;
}
