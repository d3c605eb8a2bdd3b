/*
 * Checks when things happen: the order of the steps within a frame, and the timing of jobs,
 * routines, tweens, sequences and awaited tasks. Callbacks write notes into the shared _diary,
 * which the tests then compare with the expected notes or count. Game time moves only when the
 * test asks the host for it, by Step, Pass or Until, so the results don't hang on the speed of the
 * machine. The last tests cover quitting and changes of the window.
 */
using System.Collections;

namespace Gemtide.Engine.Tests;

public sealed class FrameTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so the diary starts empty.
    /// </summary>
    readonly List<string> _diary = [];

    [Fact]
    public void The_parts_of_a_frame_always_run_in_the_same_order()
    {
        using var host = new TestHost();
        var cover = Stage.Box(Stage.Canvas(), default, new Vector2(100)).With<Image>();
        cover.Rect.With<Slider>().Changed.Add(_ => _diary.Add("input"));
        host.Step();
        Input.Press(Screen.Size / 2);
        var animated = Written.Template("""
            <object><Showcase /><Animator><state name="A"><event call="Note" with="animator" /></state></Animator></object>
            """).Instantiate().Get<Showcase>()!;
        animated.Calls = _diary;
        var probe = Probe.On(new SceneObject("a"), _diary);
        probe.Rect.With<SizeFitter>().Width = true;
        probe.Rect.With<LayoutElement>().MinWidth = 10;
        // Destroyed before its first frame: it gets no start or update, and its end is noted only
        // late in that frame.
        Probe.On(new SceneObject("doomed"), _diary).Object.Destroy();
        probe.StartRoutine(After(null, "routine"));
        probe.StartRoutine(After(Routine.EndOfFrame, "end of frame"));
        Tween.Value(0f, 1f, 1, _ => _diary.Add("tween"));
        // The passes are registered in the reverse of the order in which they should run, and the
        // job before the queued call, so the expected list can't come about by order of
        // registration.
        Frame.LatePass += () => _diary.Add("late pass");
        Frame.UpdatePass += () => _diary.Add("pass");
        Frame.FixedPass += () => _diary.Add("fixed");
        Jobs.After(0, () => _diary.Add("job"));
        MainThread.Post(() => _diary.Add("queue"));
        // Creating the probes has already written notes, which don't belong to the frame under
        // test.
        _diary.Clear();

        host.Step();

        Assert.Equal(
            [
                "queue", "job", "input", "fixed", "a start", "a update", "routine", "pass", "tween", "animator", "a late", "late pass",
                "doomed disabled", "doomed destroyed", "a resized", "end of frame",
            ],
            _diary);
    }

    [Theory]
    [InlineData(false, new[] { "job", "routine", "tween" })]
    [InlineData(true, new string[0])]
    public void Hiding_an_object_does_not_stop_its_jobs_but_destroying_it_does(bool destroy, string[] expected)
    {
        using var host = new TestHost();
        var probe = new SceneObject("a").Add<Probe>();
        Jobs.After(0.5f, () => _diary.Add("job"), probe);
        probe.StartRoutine(After(0.5f, "routine"));
        probe.Transform.TweenScale(2, 0.5f).OnEnd(() => _diary.Add("tween"));
        // Stopped game time must not hold up these three, as the half second is expected to pass
        // all the same.
        Time.Scale = 0;

        if (destroy)
            probe.Object.Destroy();
        else
            probe.Object.SetActive(false);

        // At a sixtieth of a second per step, 29 steps reach about 0.483 seconds and the thirtieth
        // reaches 0.5.
        host.Step(29);
        Assert.Empty(_diary);
        host.Step();
        Assert.Equal(expected, _diary);
    }

    [Fact]
    public void Awaited_work_goes_on_in_a_later_frame_on_the_main_thread()
    {
        using var host = new TestHost();
        using var cancellation = new CancellationTokenSource();
        var work = Background.Run(() => 7);
        var story = Story();
        // Gives the background work real time to finish. As no frame has run, neither its result
        // nor the first line of the story may show up yet, even though the story's condition is
        // true from the start.
        Thread.Sleep(50);
        Assert.False(work.IsDone || _diary.Count > 0);

        host.Until(() => _diary.Count == 2 && work.IsDone);
        // Ends the story's wait of a minute. No frame follows before the check, so the
        // cancellation has to take effect within this call.
        cancellation.Cancel();

        Assert.Equal(["True", "True"], _diary);
        Assert.Equal(7, work.Result);
        Assert.True(story.IsCanceled);

        async Task Story()
        {
            await Until.True(() => true);
            _diary.Add($"{MainThread.IsCurrent}");
            await Background.Track(Task.Delay(5));
            _diary.Add($"{MainThread.IsCurrent}");
            await Until.Passed(60_000, cancellation.Token);
        }
    }

    [Fact]
    public void A_task_that_nobody_awaits_logs_its_failure()
    {
        using var host = new TestHost();
        // The task has failed before Forget is called, and nothing awaits it. Its failure must
        // still reach the log by the next frame.
        Task.FromException(new InvalidOperationException("lost")).Forget();
        host.Step();
        Assert.Contains("lost", Assert.Single(host.Errors));
    }

    [Fact]
    public void Jobs_can_be_repeated_stopped_and_awaited()
    {
        using var host = new TestHost();
        var runs = 0;
        var thrice = Jobs.Repeat(0.1f, 0.2f, 3, () => runs++);
        var byHand = new JobHandle();
        var endedBefore = new JobHandle();
        endedBefore.Complete();
        // One handle is still running, one is ended by hand later and one has ended already. The
        // last must count as done, or the callback would never come.
        Jobs.WhenAll([thrice, byHand, endedBefore], () => _diary.Add("all"));

        host.Pass(2);
        Assert.Equal((3, true, 0), (runs, thrice.IsCompleted, _diary.Count));

        // Killing a handle counts as its end for WhenAll, and the callback runs at once, without
        // another frame.
        byHand.Kill();
        Assert.Equal(["all"], _diary);
    }

    [Fact]
    public void A_sequence_starts_each_tween_where_the_last_left_off_and_can_run_again()
    {
        using var host = new TestHost();
        var target = new SceneObject("a").Transform;
        long coins = 0;
        var sequence = new Sequence()
            .Then(target.TweenLocalPosition(new Vector3(10, 0, 0), 0.5f))
            .With(Tween.Value(0, 9_007_199_254_740_993, 0.25f, (long value) => coins = value))
            .Pause(0.5f)
            .Then(target.TweenLocalPosition(new Vector3(20, 0, 0), 1).WithEase(Ease.Linear))
            .OnEnd(() => _diary.Add("end"));

        // The first move ends at 0.5 and the pause at 1. The linear move from 10 to 20 takes one
        // second more, so at 1.5 it stands at 15. The second round gives the same only if Restart
        // also resets where each tween begins.
        for (var round = 1; round <= 2; round++)
        {
            host.Pass(1.5f);
            Assert.Equal(15, target.LocalPosition.X, 0.01f);
            Assert.Equal(9_007_199_254_740_993, coins);
            host.Pass(0.5f);
            Assert.Equal((20, round), (target.LocalPosition.X, _diary.Count));
            sequence.Restart();
        }
    }

    [Fact]
    public void A_tween_of_no_length_sets_its_value_at_once_and_only_once()
    {
        using var host = new TestHost();
        var group = new SceneObject("a").Add<CanvasGroup>();

        group.TweenAlpha(0, 0).OnEnd(() => _diary.Add("end"));
        Assert.Equal(0, group.Alpha);
        // Set by hand after the tween has done its work. If the next frame applied the tween
        // again, the alpha would fall back to 0.
        group.Alpha = 0.5f;
        host.Step();

        Assert.Equal((0.5f, 1), (group.Alpha, _diary.Count));
    }

    [Fact]
    public void A_request_to_quit_counts_even_before_the_game_has_begun()
    {
        using var host = new TestHost();
        // Puts the game back into the state before its beginning. The request made now must
        // outlast Begin.
        Lifetime.End();

        Device.Quit();
        Lifetime.Begin(() => { });

        Assert.True(Device.WantsToQuit);
    }

    [Fact]
    public void The_game_goes_on_through_a_lost_focus_and_a_minimised_or_tiny_window()
    {
        using var host = new TestHost();
        var window = new WindowState();

        window.Resize(1920, 1080);

        for (var twice = 0; twice < 2; twice++)
        {
            window.Apply(Sdl.Change.FocusLost);
            window.Apply(Sdl.Change.Minimized);
            // A size like this must not reach the screen, whose width is expected to stay 1920.
            window.Resize(0, 3);
            host.Step();
        }
        Assert.Equal(3, host.Log.Length);
        Assert.Equal((false, 1920), (window.IsVisible, Screen.Width));
    }

    /// <summary>
    /// The note is written when the engine resumes the routine. The tests pass null, a number of
    /// seconds or the end-of-frame marker as the wait.
    /// </summary>
    IEnumerator After(object? wait, string note)
    {
        yield return wait;
        _diary.Add(note);
    }
}
