/*
 * Checks the life of scene objects and components: creation, enabling, start, destruction, failing
 * callbacks and the closing of the game, and also missing assets and world positions. Probes write
 * their callbacks into _diary, so most tests compare an exact order of notes. Destroy works in two
 * steps, leaving the tree at once and ending with the frame, and several tests act in the time
 * between.
 */
namespace Gemtide.Engine.Tests;

public sealed class ObjectTests
{
    readonly List<string> _diary = [];

    [Fact]
    public void A_destroyed_object_leaves_the_tree_at_once_and_ends_after_the_frame()
    {
        using var host = new TestHost();
        var root = new SceneObject("root");
        var doomed = new SceneObject("doomed", root.Transform);
        var child = Probe.On(new SceneObject("child", doomed.Transform), _diary);
        host.Step();
        _diary.Clear();

        doomed.Destroy();
        // A second call in the same frame must change nothing: each note is expected only once.
        doomed.Destroy();
        Assert.Equal(0, root.Transform.ChildCount);
        Assert.Null(root.GetInChildren<Probe>());
        // Until the frame ends, the doomed child still counts as an object and can be read.
        Assert.True(child != null && child.Name == "child");

        host.Step(2);
        Assert.Equal(["child disabled", "child destroyed"], _diary);
        // The variables still hold their references. Comparing with null and testing for truth
        // both report the ended life instead.
        Assert.True(doomed == null && child == null && !child);
    }

    [Fact]
    public void A_child_that_leaves_its_destroyed_parent_in_the_same_frame_lives_on()
    {
        using var host = new TestHost();
        var parent = new SceneObject("parent");
        var child = Probe.On(new SceneObject("child", parent.Transform), _diary);

        parent.Destroy();
        // Runs the starts while the child still hangs under its destroyed parent. It must neither
        // lose its start by this nor get a second one.
        Updates.RunStarts();
        child.Transform.SetParent(null);
        host.Step();

        Assert.Equal(["child created", "child enabled", "child start", "child update", "child late"], _diary);
    }

    [Fact]
    public void A_child_that_moves_away_while_its_parent_is_destroyed_leaves_no_dead_entry()
    {
        using var host = new TestHost();
        var (parent, pool) = (new SceneObject("parent"), new SceneObject("pool"));
        var child = new SceneObject("child", parent.Transform);
        // Moves the child in the midst of its parent's destruction. That comes too late to save
        // it, and the pool must not keep an entry for it.
        parent.Add<Probe>().Ending = () => child.Transform.SetParent(pool.Transform);

        parent.DestroyNow();

        Assert.Empty(pool.Transform.Children);
    }

    [Fact]
    public void A_missing_asset_gives_null_and_a_line_in_the_log()
    {
        using var host = new TestHost();

        Assert.Null(Resources.Load<SceneObject>("no/template"));
        // This path is asked for with types that don't fit it, here and for Camera below, which
        // must give null just like a path that doesn't exist.
        Assert.Null(Resources.Load<Sprite>("shared/popup"));
        Assert.Null(Resources.Load<Clip>("no-clip"));
        Assert.Null(Resources.Load<Camera>("shared/popup"));
        new SceneObject("a").Add<Animator>().SetTrigger("none");

        // Five calls, five lines, of which four count as errors.
        Assert.Equal((4, 5), (host.Errors.Length, host.Log.Length));
    }

    [Fact]
    public void All_components_are_created_before_any_is_enabled_and_they_start_when_first_shown()
    {
        using var host = new TestHost();
        var a = new SceneObject("a");
        // Switched off before the probes are added, so none of their callbacks may run yet.
        a.SetActive(false);
        Probe.On(a, _diary);
        Probe.On(new SceneObject("b", a.Transform), _diary).Object.Transform.LocalAngle = -90;
        Assert.Empty(_diary);

        a.SetActive(true);
        // Switching on what is already on must not enable the probes again.
        a.SetActive(true);
        Assert.Equal(["a created", "b created", "a enabled", "b enabled"], _diary);
        // Angles are read from 0 up to 360, so -90 comes back as 270.
        Assert.Equal(270, a.Transform.Child(0).Angle, 0.01f);

        a.SetActive(false);
        host.Step();
        // Hidden again before its first frame, so the start has to wait until a frame finds it
        // active.
        Assert.DoesNotContain("a start", _diary);

        a.SetActive(true);
        host.Step(2);
        Assert.Single(_diary, "a start");
        Assert.Single(_diary, "a created");
    }

    [Fact]
    public void A_failure_ends_only_the_callback_that_threw()
    {
        using var host = new TestHost();
        Probe.On(new SceneObject("bad"), _diary).Updating = () => throw new InvalidOperationException("boom");
        Probe.On(new SceneObject("good"), _diary);
        Frame.UpdatePass += () => throw new InvalidOperationException("pass");
        Jobs.After(0, () => throw new InvalidOperationException("job"));

        host.Step();

        Assert.Contains("good update", _diary);
        Assert.Contains("bad late", _diary);
        // One each for the update, the pass and the job. The probe that threw still gets its late
        // update in the same frame.
        Assert.Equal(3, host.Errors.Length);
    }

    [Fact]
    public void Closing_the_game_reports_the_quit_and_then_destroys_everything()
    {
        // The end of the using block closes the game. No frame has run, so the expected notes hold
        // no start.
        using (new TestHost())
            Probe.On(new SceneObject("a"), _diary);

        Assert.Equal(["a created", "a enabled", "a quit", "a disabled", "a destroyed"], _diary);
    }

    [Fact]
    public void Canvas_and_board_share_one_world()
    {
        using var host = new TestHost(width: 900, height: 1200);
        var counter = Stage.Box(Stage.Canvas(), new Vector2(-100, -50), new Vector2(40), anchor: Vector2.One);
        // Scale, angle and offset make the board's local coordinates differ from the world's, so
        // mixing them up would show.
        var board = new SceneObject("board").Transform;
        (board.LocalScale, board.LocalAngle, board.LocalPosition) = (new Vector3(1.5f), 30, new Vector3(1, 2, 0));
        var chip = new SceneObject("chip", board).Transform;

        chip.Position = counter.Position;
        // The change of parent keeps the place and angle in the world: the chip lands on the
        // counter's origin and is still turned by 30.
        chip.SetParent(counter);

        Assert.True(chip.LocalPosition.Length() < 0.01f);
        Assert.Equal(30, chip.Angle, 0.01f);
        // The canvas is scaled by 1200 / 1920 = 0.625 here, so the offsets of 100 and 50 from the
        // top right corner become 62.5 and 31.25 pixels.
        Assert.True(Vector2.Distance(new Vector2(900 - 62.5f, 1200 - 31.25f), host.PixelOf(chip.Object)) < 0.01f);
    }
}
