/*
 * Tests an animator whose states, triggers and tracks come from one small template. Each test sets
 * triggers or bools, lets the host step, and reads the state's name, the object's x or the fields
 * that the tracks drive. The Showcase beside the animator notes the events and holds a level to
 * animate. Every test also fails if the host has logged an error.
 */
namespace Gemtide.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    readonly TestHost _host = new();

    /// <summary>
    /// The object starts at x = 7, which no track sets, so 7 shows that the original position is
    /// back.
    /// </summary>
    readonly Animator _animator = Written.Template("""
        <object position="7 0">
          <Showcase /><Image sprite="icon-coin" />
          <Animator>
            <state name="Idle" clip="popup-in" />
            <state name="Move" on="1">
              <track x="0: 0; 0.5: 10" /><event at="0" call="Note" with="go" /><event at="0.5" call="Count" with="2" />
            </state>
            <state name="Blink" on="Blink" then="Idle" length="0.1" />
            <state name="Glow" when="Ready" from="Idle" wrap="loop">
              <track alpha="0: 0.2; 1: 0.4" color="#f00" sprite="0: icon-star; 0.5: icon-lock" Showcase.level="0: 0; 1: 1" />
            </state>
            <go from="Glow" to="Idle" when="!Ready" />
          </Animator>
        </object>
        """).Get<Animator>()!.Instantiate();

    float X => _animator.Transform.LocalPosition.X;

    public void Dispose()
    {
        // The check comes after the host is disposed, so a failure can't leave the host behind.
        var errors = _host.Errors;
        _host.Dispose();
        Assert.Empty(errors);
    }

    [Fact]
    public void A_trigger_waits_until_its_object_is_active_and_is_forgotten_when_the_object_is_hidden()
    {
        _animator.Object.SetActive(false);
        _animator.SetTrigger("1");
        _animator.SetTrigger("unknown");
        _host.Step(3);
        // Move states no length; its last key and event at 0.5 give it. An unknown state has
        // length 0.
        Assert.Equal((0.5f, 0f), (_animator.ClipLength("Move"), _animator.ClipLength("unknown")));

        _animator.Object.SetActive(true);
        _host.Step();
        Assert.Equal(("Move", 0f), (_animator.StateName, X));

        _animator.SetTrigger("Blink");
        _animator.Object.SetActive(false);
        _animator.Object.SetActive(true);
        _host.Step();
        Assert.Equal("Idle", _animator.StateName);
    }

    [Fact]
    public void A_wait_of_a_clips_length_ends_with_the_clip_and_an_ended_clip_changes_nothing()
    {
        JobHandle? wait = null;
        // Sets the trigger from within a frame, as a game would, so the wait and the clip start
        // together. The wait ends while x is still just short of 10, and the animator puts it at
        // 10 in the same step.
        Jobs.After(0, () =>
        {
            _animator.SetTrigger("1");
            wait = Jobs.After(_animator.ClipLength("Move"), () => Assert.InRange(X, 9, 9.9f));
        });
        _host.Until(() => wait is { IsCompleted: true });
        Assert.Equal(10, X);
        // The first call is the note of the object's creation.
        Assert.Equal(["go", "2"], _animator.Get<Showcase>()!.Calls[1..]);

        _animator.Transform.LocalPosition = new Vector3(3, 0, 0);
        _host.Pass(0.5f);
        Assert.Equal(3, X);
        // Progress goes on past 1: about a second in a state of 0.5 seconds gives 2.
        Assert.Equal(2, _animator.StateProgress, 0.01f);

        _animator.Rebind();
        Assert.Equal(("Idle", 7f), (_animator.StateName, X));
    }

    [Theory]
    [InlineData("1", "Blink", "Idle")]
    [InlineData("Blink", "1", "Move")]
    public void Of_two_triggers_in_one_frame_the_later_one_decides(string first, string second, string state)
    {
        _animator.SetTrigger(first);
        _animator.SetTrigger(second);
        // A second is enough for Blink to end after 0.1 and go on to Idle, while Move names no
        // next state and stays.
        _host.Pass(1);

        Assert.Equal(state, _animator.StateName);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_loop_allocates_nothing_stops_at_speed_0_and_leaves_nothing_behind(bool switchedOff)
    {
        var (image, showcase) = (_animator.Get<Image>()!, _animator.Get<Showcase>()!);
        _animator.SetBool("Ready", true);
        // Gets the first round under way before allocations are counted. Of the 106 steps in all,
        // the first enters the state at 0. The other 105 at 60 a second make 1.75 rounds, so the
        // level stops at 0.75 and the sprite is the one set from 0.5 on.
        _host.Step(46);
        Assert.Equal(0, TestHost.Garbage(() => _host.Step(60)));

        _animator.Speed = 0;
        _host.Step(5);
        Assert.Equal(0.75f, showcase.Level, 0.001f);
        Assert.Equal("icon-lock", image.Sprite!.Name);
        Assert.NotEqual(0, showcase.RunTime);

        _animator.SetBool("Ready", false);
        // Leaving the state by its transition and hiding the object must both put back the color,
        // sprite and level from before.
        _animator.Object.SetActive(!switchedOff);
        _host.Step();
        Assert.Equal((Color.White, "icon-coin", 0f), (image.Color, image.Sprite.Name, showcase.Level));
    }
}
