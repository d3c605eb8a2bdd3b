using Gemtide.Engine;
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class ContentAnimatorTests : IDisposable
{
    readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    // The clip fades the background in over its first 12 frames, and lasts 18.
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
        animator.Play("clip", mode);
        animator.Play("unknown");
        host.Step(frames);

        Assert.Equal(alpha, background.Alpha, 0.001);
        Assert.Equal(playing, animator.IsPlaying());
    }

    [Theory]
    [InlineData(WrapMode.Loop, 1)]
    [InlineData(WrapMode.PingPong, 0)]
    public void A_completed_clip_runs_on_to_the_end_that_lies_ahead(WrapMode mode, double alpha)
    {
        var (animator, background) = Animated(reverse: false);
        animator.Play("clip", mode);
        host.Step(24);
        animator.Complete();

        host.Step(11);
        Assert.True(animator.IsPlaying());
        host.Step(2);
        Assert.Equal((alpha, false), (background.Alpha, animator.IsPlaying()));
    }

    [Fact]
    public void A_clip_started_by_a_routine_is_posed_in_the_same_frame_and_follows_the_clock_it_is_given()
    {
        var (animator, background) = Animated(reverse: false);
        animator.OnChangeTime(new SpaceTime { Scale = 0 });
        Frame.UpdatePass += () => animator.Play("clip");
        host.Step();

        Assert.Equal(0, background.Alpha);
    }

    static (ContentAnimator, CanvasGroup) Animated(bool reverse)
    {
        var animator = new SceneObject("popup").Add<ContentAnimator>();
        animator.clips.Add(new() { name = "clip", reverse = reverse, clip = Resources.Load<Clip>("popup-in") });
        return (animator, new SceneObject("background", animator.Transform).Add<CanvasGroup>());
    }
}
