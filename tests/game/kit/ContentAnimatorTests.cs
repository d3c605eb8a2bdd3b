/*
 * Checks the components that move and fade scene objects over time: clips with their wrap modes
 * and events, value setters, and the linear animator with its locks. The tests build a small
 * object, in code through Animated or from XML through Written.Template, let the host run for some
 * frames or seconds, and compare the resulting pose. The expected values follow from the clip's
 * length and the time passed.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class ContentAnimatorTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no case inherits the clock
    /// or the scene of another.
    /// </summary>
    readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    // The clip lasts 18 frames, and fades the background in during the first 12.
    [Theory]
    [InlineData(WrapMode.Once, false, 3, 0.25, true)]
    [InlineData(WrapMode.Once, false, 20, 1, false)]
    [InlineData(WrapMode.Once, true, 9, 0.75, true)]
    [InlineData(WrapMode.Once, true, 20, 0, false)]
    [InlineData(WrapMode.Loop, false, 21, 0.25, true)]
    [InlineData(WrapMode.PingPong, false, 30, 0.5, true)]
    [InlineData(WrapMode.PingPong, false, 39, 0.25, true)]
    public void Clips_run_by_their_wrap_mode(WrapMode mode, bool reverse, int frames, double alpha, bool playing)
    {
        var (animator, background) = Animated(reverse);
        // Plays the clip to its end first, so that the second Play has to start it afresh.
        animator.Play("clip", WrapMode.Once);
        _host.Step(30);
        animator.Play("clip", mode);
        // An unknown name must leave the running clip alone.
        animator.Play("unknown");
        _host.Step(frames);

        Assert.Equal(alpha, background.Alpha, 0.001);
        Assert.Equal(playing, animator.IsPlaying());
    }

    /// <summary>
    /// After 24 frames the next end is at 36. The clip still plays at 35 and has stopped at 37:
    /// Loop ends on the last pose, PingPong back on the first.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Loop, 1)]
    [InlineData(WrapMode.PingPong, 0)]
    public void A_looping_clip_that_is_completed_runs_on_to_its_next_end(WrapMode mode, double alpha)
    {
        var (animator, background) = Animated(reverse: false);
        animator.Play("clip", mode);
        _host.Step(24);
        animator.Complete();

        _host.Step(11);
        Assert.True(animator.IsPlaying());
        _host.Step(2);
        Assert.Equal((alpha, false), (background.Alpha, animator.IsPlaying()));
    }

    [Fact]
    public void A_clip_started_by_a_routine_is_posed_in_the_same_frame_and_follows_the_clock_it_is_given()
    {
        var (animator, background) = Animated(reverse: false);
        // With a scale of 0 the clip can't advance, so the alpha of 0 is its very first pose,
        // applied within the single step.
        animator.OnChangeTime(new SpaceTime { Scale = 0 });
        Frame.UpdatePass += () => animator.Play("clip");
        _host.Step();

        Assert.Equal(0, background.Alpha);
    }

    // The clip lasts one second, and the test runs for two and a half seconds.
    [Theory]
    [InlineData("once", false, "middle end")]
    [InlineData("once", true, "middle start")]
    [InlineData("loop", false, "middle end start middle end start middle")]
    [InlineData("loop", true, "middle start end middle start end middle")]
    [InlineData("pingpong", false, "middle end middle start middle")]
    public void Events_are_raised_once_each_time_they_are_passed(string wrap, bool reverse, string expected)
    {
        var animator = Written.Template($"""
            <object><ContentAnimator><clips><item name="clip" reverse="{(reverse ? "true" : "false")}"><clip wrap="{wrap}">
              <event at="0" call="Hear" with="start" /><event at="0.5" call="Hear" with="middle" /><event at="1" call="Hear" with="end" />
            </clip></item></clips></ContentAnimator></object>
            """).Instantiate(null).Get<ContentAnimator>()!;
        // The clip calls Hear by its name, so the listener has to be on the animator's own object.
        var listener = animator.Object.Add<Listener>();
        animator.Play("clip");
        // The extra 0.05 seconds carry the clip safely past the middle event of its third round.
        _host.Pass(2.55f);

        Assert.Equal(expected, string.Join(' ', listener.Heard));
    }

    [Fact]
    public void A_value_setter_carries_a_clips_value_into_a_struct()
    {
        var root = Written.Template("""
            <object>
              <Mesh2D />
              <AnimationValueSetter targetComponent="Mesh2D" path="borders, Top" />
              <AnimationSampler><clip><track AnimationValueSetter.valueFloat="0: 0; 1: 8" /></clip></AnimationSampler>
            </object>
            """).Instantiate(null);
        // Halfway between 0 and 8 the setter holds 4. The path leads through a struct, so the
        // changed copy has to be written back to the mesh.
        root.Get<AnimationSampler>()!.Time = 0.5f;

        Assert.Equal(4, root.Get<Zentro.Shapes.Mesh2D>()!.borders.Top);
    }

    /// <summary>
    /// After half a second the sine of half of pi is 1, which adds the full amplitude of 3 to the x
    /// position of 1. The angle is 60 * 0.5 = 30.
    /// </summary>
    [Fact]
    public void An_animated_object_moves_around_its_start_while_its_locked_child_keeps_its_angle_and_size()
    {
        var root = Written.Template("""
            <object position="1 2">
              <LinearAnimator localTime="true">
                <posX amplitude="3" frequency="3.1415927" /><rotZ velocity="60" /><sizeX offset="4" /><sizeY offset="4" />
              </LinearAnimator>
              <object name="child"><LockRotation /><LockScale initialScale="true" /></object>
            </object>
            """).Instantiate(null).Transform;
        _host.Pass(0.5f);

        Assert.Equal(0, Vector3.Distance(new Vector3(4, 2, 0), root.Position), 0.001);
        Assert.Equal(30, root.Angle, 0.01);
        // Without the locks, the child's unit vector would be turned and stretched along with its
        // parent.
        Assert.Equal(0, Vector3.Distance(Vector3.UnitX, root.Child(0).ToWorld(Vector3.UnitX) - root.Position), 0.001);
    }

    sealed class Listener : Component
    {
        public readonly List<string> Heard = [];

        public void Hear(string what) => Heard.Add(what);
    }

    /// <summary>
    /// The clip fades the child, not the animator's own object, so the tests read the alpha from
    /// the CanvasGroup returned here.
    /// </summary>
    static (ContentAnimator, CanvasGroup) Animated(bool reverse)
    {
        var animator = new SceneObject("popup").Add<ContentAnimator>();
        animator.clips.Add(new() { name = "clip", reverse = reverse, clip = Resources.Load<Clip>("popup-in") });
        return (animator, new SceneObject("background", animator.Transform).Add<CanvasGroup>());
    }
}
