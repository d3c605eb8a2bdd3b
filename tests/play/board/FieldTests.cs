/*
 * Tests the board as a whole: repeatable play, clean-up after moves and resets, its place in the
 * window, and the cost of a frame at rest. Two helpers carry the long runs. Leftovers turns the
 * counts of live routines, items and bodies into one string, which a test takes on a fresh board
 * and compares again later. Transcript plays robot moves from a given seed and returns one line of
 * text for each move, so two runs can be compared move by move.
 */
using Vexo.Play;
using Zentro;
using ZMatchThree.Core;

namespace Gemtide.Play.Tests;

public class FieldTests
{
    [Fact]
    public void A_thousand_moves_leave_nothing_behind_and_the_same_seed_plays_them_the_same_way()
    {
        // Both runs have the same seed, so it doesn't matter in which order the parallel query
        // returns them.
        var runs = new long[] { 7, 7 }.AsParallel().Select(seed => Transcript(seed, moves: 1000)).ToArray();

        Assert.Equal(1000, runs[0].Length);
        Assert.Equal(runs[0], runs[1]);
        // Another seed must differ from the first move on. Otherwise the equality above could hold
        // just because the seed has no effect.
        Assert.NotEqual(runs[0][0], Transcript(seed: 8, moves: 1)[0]);
    }

    [Fact]
    public void Moves_with_all_effects_leave_nothing_behind_even_if_they_are_interrupted() => Isolated.Run(() =>
    {
        // The 23 swaps in the loop and the robot's 40 moves need 63 moves at most.
        using var game = PlayedGame.Start(player => player.Moves.Set(100));
        var board = Boards.Draw("..o....", ".|r.-..", "rr*r...");
        game.SetBoard(board);
        var fresh = Leftovers(game);

        // Interrupts the same move after 1, 10, 19 and so on up to 199 frames, to catch it in
        // different phases. The swap exchanges the rainbow at (2, 0) with the red chip above it,
        // close to the rockets and the bomb.
        for (var frames = 1; frames < 200; frames += 9)
        {
            game.Swap(new int2(2, 1), new int2(2, 0));
            game.Step(frames);
            // The server's board has to be restored before the reset, as in SetBoard, because the
            // reset builds the field from what the server holds.
            game.Server.ChangePlayer(player => player.Board = board);
            MatchManager.Instance.BoardReset();
            game.UntilBoard();

            Assert.Equal(fresh, Leftovers(game));
            Assert.Equal(board, game.ShownBoard());
        }

        new Robot(game).Play(40);
        Assert.Equal(fresh, Leftovers(game));
    });

    [Fact]
    public void The_board_keeps_its_place_between_the_bars_whatever_the_window_does() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();

        // Cells is the area of the board's cells, in pixels from the top left corner of the window.
        (int Width, int Height, bool HasSideButtons, Rect Cells)[] windows =
        [
            (1080, 1920, false, new(66, 300.5f, 948, 1219)),
            (1080, 2520, false, new(50, 580, 980, 1260)),
            (1440, 1920, true, new(246, 300.5f, 948, 1219)),
            (540, 960, true, new(82, 213, 376, 484)),
        ];
        // All four areas are centred from left to right and keep the ratio of 7 to 9 cells. At a
        // height of 1920 the board is 948 pixels wide in both windows, so the height limits it. In
        // the tall window the width does, with 50 pixels left on each side: 1080 - 2 * 50 = 980.
        foreach (var (width, height, hasSideButtons, cells) in windows)
        {
            game.Find("Stage").Get<Vexo.UI.BoardRoom>()!.MakeWay(hasSideButtons, forRow: false, atOnce: true);
            game.Resize(width, height);
            var edge = game.Field.slots.edge;
            var shown = Rect.Between(FromTopLeft(edge.Min), FromTopLeft(edge.Max));

            Assert.True((shown.Min - cells.Min).Length() < 1 && (shown.Max - cells.Max).Length() < 1, $"{shown} in {width} x {height}");
            game.Picture($"field-{width}x{height}");
            // A move in the new size shows that the pointer still finds the cells, since PlayMove
            // fails if the move doesn't count.
            game.PlayBestMove();
            game.Pass(2);
        }
        Assert.Empty(game.Errors);

        Vector2 FromTopLeft(Vector2 point)
        {
            var pixel = Camera.Main!.WorldToScreen(game.Field.root.ToWorld(point.XYZ));
            // The screen counts y from the bottom, but the expected areas count it from the top.
            return pixel with { Y = Screen.Height - pixel.Y };
        }
    });

    [Fact]
    public void A_reset_keeps_the_frame_visible_and_no_chip_appears_or_vanishes_suddenly() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();
        game.Pass(1);
        var (old, full) = (game.Field, ChipWidths());
        var last = full;

        MatchManager.Instance.BoardReset();
        // The loop's last part keeps the sum of this frame for comparison with the next.
        for (var frame = 0; frame < 60; frame++, last = ChipWidths())
        {
            game.Step();
            // Old and new frames may both exist during the change, so it is enough that one of
            // them is fully opaque.
            Assert.Contains(Shown("board-frame"), sprite => sprite.Bounds.Width > 1 && sprite.GetInParent<CanvasGroup>()!.Alpha == 1);
            // The sum covers the chips of both boards. If all chips vanished or appeared in a
            // single frame, it would jump by the full amount, three times what is allowed.
            Assert.InRange(ChipWidths() - last, -full / 3, full / 3);
        }

        Assert.NotSame(old, game.Field);
        Assert.Equal(full, last, 0.01f);
        Assert.Single(Shown("board-frame"));

        static float ChipWidths() => Shown("chip-").Sum(sprite => sprite.Bounds.Width);

        static IEnumerable<SpriteRenderer> Shown(string name) =>
            Scene.FindAll<SpriteRenderer>().Where(sprite => sprite.IsActiveAndEnabled && sprite.Sprite?.Name.StartsWith(name) == true);
    });

    [Fact]
    public void The_board_makes_room_until_the_last_message_has_gone() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.UntilBoard();

        // In a narrower window the side buttons alone would already make the board smaller.
        game.Resize(1440, 1920);
        var full = game.Field.root.LocalScale.X;
        var controller = new FieldRectController();
        game.Field.space.AddItem(controller);

        // Message a goes while b is still shown, so the board must stay small in the third step
        // and grow back only in the fourth.
        foreach (var (message, shown, makesRoom) in new[] { ("a", true, true), ("b", true, true), ("a", false, true), ("b", false, false) })
        {
            controller.SetMessageState(message, shown);
            game.Pass(0.5f);
            Assert.Equal((makesRoom, false), (game.Field.root.LocalScale.X < full - 0.01f, Page.IsAnimating));
        }
    });

    [Fact]
    public void A_board_at_rest_allocates_nothing_even_while_it_shows_a_hint() => Isolated.Run(() =>
    {
        using var game = PlayedGame.Start();
        game.DownloadAll();
        game.Paints = true;
        game.PlayBestMove();
        game.Pass(GameManager.GetBoardSettingDesign().timeForHint + 2);
        // Makes sure that the hint is really running, or the measurement would cover a plain
        // resting board.
        Assert.True(MatchManager.FindMovesByServer()[0].GetCurrentContent()!.lcAnimator.IsPlaying());

        // Only the countdowns on the screen and the ping to the server may allocate memory, about once a second.
        var costs = Enumerable.Range(0, 600).Select(_ =>
        {
            // This counter belongs to the current thread, so tests on other threads don't disturb
            // it. The list of costs grows outside the measured span.
            var before = GC.GetAllocatedBytesForCurrentThread();
            game.Step();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }).Where(bytes => bytes > 0).ToList();
        Assert.True(costs.Count <= 20, string.Join(' ', costs));
    });

    /// <summary>
    /// Isolated.Run returns the text written to the console, and the lines that start with "run "
    /// are picked from it. Ten times the needed moves keep the robot from running out.
    /// </summary>
    static string[] Transcript(long seed, int moves) =>
    [
        .. Isolated.Run(() =>
        {
            using var game = PlayedGame.Start(player => player.Moves.Set(moves * 10));
            game.UntilBoard();
            // The seed is read when a field is built, so it has to be set before the reset below.
            LevelWorld.all[0].levels[0].nodes.OfType<BuildLevelNode>().Single().level.randomSeed = seed;
            game.FastForward();
            MatchManager.Instance.BoardReset();
            game.UntilBoard();
            var fresh = Leftovers(game);
            var robot = new Robot(game);

            for (var move = 0; move < moves; move++)
            {
                robot.Play(1);
                // Folds the random state of every cell into one number, in which the order of
                // cells counts. It reveals runs that have drawn different random numbers although
                // their boards still look the same.
                var draws = game.Field.slots.all.Values.Aggregate(0L, (sum, slot) => sum * 31 + slot.GetCurrentContent()!.random.seed);
                // The slashes keep a board on one line, because the output is split at line breaks
                // afterwards.
                Console.WriteLine($"run {Boards.Picture(game.ShownBoard()).Replace('\n', '/')} {game.Gameplay.score.value} {draws}");
            }

            Assert.Equal(0, robot.Resets);
            Assert.Equal(fresh, Leftovers(game));
        }).Split('\n').Where(line => line.StartsWith("run ")),
    ];

    /// <summary>
    /// Returns names together with counts, so a failed comparison shows which count has changed.
    /// The call itself takes game time and ends the current hint, so the first and the later string
    /// are taken in the same state.
    /// </summary>
    static string Leftovers(PlayedGame game)
    {
        // Waits for the hint and ends it. Its routines would be counted below, and their number differs from hint to hint.
        game.Pass(GameManager.GetBoardSettingDesign().timeForHint + 1);
        foreach (var hinted in MatchManager.FindMovesByServer())
            hinted.GetCurrentContent()!.StopFlashing();
        // Gives the stopped hint and other short routines time to run out before they are counted.
        game.Pass(2);

        // Each special chip runs a routine for its gleam. These routines are subtracted, because the number of special chips differs.
        var field = game.Field;
        var gleams = field.fieldContext.Count<Chip>(chip => chip.lcAnimator.HasClip("Blink"));
        (string What, object Count)[] counts =
        [
            ("no tickets", MatchingPool.Get(field.fieldContext).IsEmpty()),
            ("page held", Page.HasActiveAnimations),
            ("field routines", field.coroutine.Routines().Count - gleams),
            ("space routines", field.space.coroutine.Routines().Count),
            ("global routines", GlobalCoroutine.Instance.core.Routines().Count),
            ("field items", field.fieldContext.all.Count),
            ("space items", field.space.context.all.Count),
            ("contexts", LiveContext.Contexts.Count),
            ("shown bodies", Scene.FindAll<SpaceObject>().Count(body => body.Object.ActiveInHierarchy)),
        ];
        return string.Join(", ", counts);
    }
}
