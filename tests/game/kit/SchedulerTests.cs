/*
 * Pins down how the coroutine core schedules routines: how many passes a yield lasts, who steps
 * first, and what follows a stop, a clear, a failure or a forced completion. Tests start small
 * iterators on a core, drive it with Pass, which steps the host and then updates the core, and
 * compare the names gathered in the trace. Reading the trace also empties it, so an assertion sees
 * what was added since the last read.
 */
using System.Collections;
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class SchedulerTests : IDisposable
{
    /// <summary>
    /// Factories rather than values, because an iterator can be run through just once. The text
    /// keys exist for InlineData, which accepts only constants.
    /// </summary>
    static readonly Dictionary<string, Func<object?>> Yields = new()
    {
        ["null"] = () => null,
        ["a number"] = () => 5,
        ["no yields"] = () => Frames(0),
        ["one yield"] = () => Frames(1),
        ["two yields"] = () => Frames(2),
        ["two yields, nested twice"] = () => Yielding(Frames(2)),
        ["SkipFrames 1"] = () => new SkipFrames(1),
        ["SkipFrames 2"] = () => new SkipFrames(2),
        ["SkipFrames 3"] = () => new SkipFrames(3),
        ["WaitRel 2.5 frames"] = () => new WaitRel(2.5f / 60),
        ["WaitRel below zero"] = () => new WaitRel(-1),
        ["Wait 2.5 frames"] = () => new Wait(2.5f / 60),
        ["WaitTimeSpan 2.5 frames"] = () => new WaitTimeSpan(2.5 / 60),
        ["3 and 3 side by side"] = () => new[] { Frames(3), Frames(3) }.Parallel(),
        ["1 and 5 side by side"] = () => new[] { Frames(1), Frames(5) }.Parallel(),
        ["none side by side"] = () => Array.Empty<IEnumerator>().Parallel(),
        ["2, then 0, then 3"] = () => Frames(2).With(Frames(0), Frames(3)).CoroutineConsistently(),
    };

    readonly TestHost _host = new();
    readonly CoroutineCore _core = new();
    readonly List<string> _trace = [];

    /// <summary>
    /// xUnit builds a new instance for each case, so host, core and trace start fresh, with one
    /// host step already taken.
    /// </summary>
    public SchedulerTests() => _host.Step();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Run takes the first step at once, so passes count from the first yield. One nested yield
    /// costs one pass, because the parent ends in the same pass as the nested routine. The sequence
    /// 2, 0, 3 takes its five yields and one pass more.
    /// </summary>
    [Theory]
    [InlineData("null", 1)]
    [InlineData("a number", 1)]
    [InlineData("no yields", 1)]
    [InlineData("one yield", 1)]
    [InlineData("two yields", 2)]
    [InlineData("two yields, nested twice", 2)]
    [InlineData("SkipFrames 1", 1)]
    [InlineData("SkipFrames 2", 1)]
    [InlineData("SkipFrames 3", 2)]
    [InlineData("WaitRel 2.5 frames", 2)]
    [InlineData("WaitRel below zero", 1)]
    [InlineData("Wait 2.5 frames", 3)]
    [InlineData("WaitTimeSpan 2.5 frames", 3)]
    [InlineData("3 and 3 side by side", 4)]
    [InlineData("1 and 5 side by side", 6)]
    [InlineData("none side by side", 1)]
    [InlineData("2, then 0, then 3", 6)]
    public void A_yield_holds_its_routine_for_an_exact_number_of_passes(string yielded, int passes) =>
        Assert.Equal(passes, PassesUntilComplete(_core.Run(Yielding(Yields[yielded]()))));

    [Fact]
    public void Stopped_game_time_holds_up_only_the_waits_in_game_time()
    {
        Time.Scale = 0;
        var operation = new Operation();
        var (scaled, wall, loading) = (_core.Run(new Wait(0.01f)), _core.Run(new WaitTimeSpan(0.01)), _core.Run(Yielding(operation)));
        // The clock jumps back an hour while the waits are open, and the wall-time wait must still
        // end within five passes.
        _host.Clock.Shift(TimeSpan.FromHours(-1));
        Pass(5);
        Assert.Equal((false, true, false), (scaled.isComplete, wall.isComplete, loading.isComplete));

        operation.Complete();
        Assert.Equal(1, PassesUntilComplete(loading));
    }

    [Fact]
    public void Routines_step_by_order_then_by_start_and_only_in_their_own_loop()
    {
        // Started out of order on purpose. The two routines of order 0 show that ties keep their
        // starting order.
        foreach (var (name, order) in new[] { ("5", 5), ("-3", -3), ("0a", 0), ("0b", 0), ("1", 1) })
            _core.Run(Ticking(name), CoroutineOptions.Run, order: order);
        // Order -9 would put this first if the loops were mixed, so its absence from the normal
        // pass proves that they are separate.
        _core.Run(Ticking("late"), CoroutineOptions.Run, CoroutineCore.Loop.LateUpdate, order: -9);
        _core.SingleCall(() => _trace.Add("call"));

        _core.Update(CoroutineCore.Loop.FixedUpdate);
        // CoroutineOptions.Run alone takes no step at the start, so none of the tickers has left a
        // name yet.
        Assert.Equal("call", Traced());
        Assert.Equal("-3 0a 0b 1 5", Pass());
        _core.Update(CoroutineCore.Loop.LateUpdate);
        Assert.Equal("late", Traced());
    }

    [Fact]
    public void Routines_that_start_each_other_run_in_a_fixed_order()
    {
        // The act runs in steps 0 and 1. inner0 starts while outer is still inside its own Run
        // call, and so goes ahead of outer in later passes; inner1 starts during a pass and comes
        // behind it.
        _core.Run(Ticking("outer", step => _core.Run(Ticking($"inner{step}")), steps: 2));

        Assert.Equal("outer inner0", Traced());
        Assert.Equal("inner0 outer inner1", Pass());
        Assert.Equal("inner0 outer inner1", Pass());
    }

    [Fact]
    public void Members_of_a_group_take_two_steps_in_its_first_pass()
    {
        _core.RunParallel(Ticking("a"), Ticking("b"));

        // Two rounds are traced before any Pass, and a later pass adds one.
        Assert.Equal("a b a b", Traced());
        Assert.Equal("a b", Pass());
    }

    [Fact]
    public void A_routine_stopped_in_a_pass_takes_that_step_and_then_cleans_up()
    {
        var victim = Holding("victim", Ticking("tick"));
        _core.Run(Ticking("stopper", _ => _core.Stop(victim)), CoroutineOptions.Run);
        var handle = _core.Run(victim);
        // Throws away the "tick" that Run traced when it took the victim's first step.
        Traced();

        // The stop comes before the victim's turn in this pass, yet the victim still ticks once
        // before its using block is released.
        Assert.Equal("stopper tick victim-freed", Pass());
        Assert.Equal("stopper", Pass());
        Assert.False(handle.isComplete);
    }

    [Fact]
    public void Clearing_from_inside_a_step_frees_everything_once_and_the_running_routine_last()
    {
        // Frames(1) delays the callback until the Pass below, so Clear is called while this
        // routine is being stepped.
        _core.Run(Holding("outer", Holding("inner", Frames(1).ContinueWith(() =>
        {
            _core.Run(Holding("pending", Frames(9)));
            _core.Clear();
            _trace.Add("cleared");
        }).ContinueWith(Frames(9)))));
        _core.Run(new[] { Holding("member", Frames(9)) }.Parallel());

        // Clear frees the other routines before it returns. The running one is freed after
        // "cleared", innermost first.
        Assert.Equal("member-freed pending-freed cleared inner-freed outer-freed", Pass());
        Assert.Equal("", Pass());
        Assert.Empty(_core.Routines());
        Assert.Empty(_host.Errors);
    }

    [Theory]
    [InlineData(CoroutineOptions.Default, "other failing-freed parent other")]
    [InlineData(CoroutineOptions.Default | CoroutineOptions.Complete, "failing-freed parent other other")]
    public void A_failure_ends_only_the_routine_that_threw(CoroutineOptions options, string expected)
    {
        _core.Run(Failing().ContinueWith(() => _trace.Add("parent")), options);
        _core.Run(Ticking("other"));
        _core.SingleCall(() => throw new InvalidOperationException("call"));

        // The trace was not read after Run, so it includes the first steps. With Complete, the
        // failing routine and its parent finish before "other" starts; without it, they finish in
        // this pass.
        Assert.Equal(expected, Pass());
        Assert.Equal(2, _host.Errors.Length);

        IEnumerator Failing()
        {
            using var held = new Held("failing", _trace);
            // Puts the throw after the first step, so that by default it happens in a pass and not
            // inside Run.
            yield return null;
            throw new InvalidOperationException("step");
        }
    }

    [Fact]
    public void Complete_runs_nested_routines_to_their_end_at_once_and_skips_waits()
    {
        // The tickers must not be endless here, since Complete runs them to their end within the
        // Run call.
        var routine = Ticking("a", steps: 2, endless: false)
            .With(new Wait(60), new SpaceTime().Wait(60), Ticking("b", steps: 1, endless: false))
            .CoroutineConsistently().Run(_core, CoroutineOptions.Default | CoroutineOptions.Complete);

        Assert.True(routine.isComplete);
        Assert.Equal("a a b", Traced());
    }

    [Fact]
    public void SkipFrames_hurries_nested_work_but_cannot_hang_on_a_wait()
    {
        const CoroutineOptions hurried = CoroutineOptions.Default | CoroutineOptions.SkipFrames;
        // At one pass for each yield this would take 1000 passes and hit the limit of 100 in
        // PassesUntilComplete.
        Assert.InRange(PassesUntilComplete(_core.Run(Yielding(Frames(1000)), hurried)), 1, 5);

        var waiting = _core.Run(Yielding(new Wait(60)), hurried);
        Pass(2);
        Assert.False(waiting.isComplete);
    }

    [Fact]
    public void A_thread_works_through_its_queue_one_routine_at_a_time()
    {
        var thread = new CoroutineThread();
        thread.AddInQueue(Ticking("a", steps: 2, endless: false));
        thread.AddInQueue(Ticking("b", steps: 1, endless: false));
        _core.Run(thread);

        Assert.Equal("a a b", Pass(9));
        // The thread itself stays in the core after its queue is empty.
        Assert.Single(_core.Routines());
    }

    [Fact]
    public void Another_thread_is_held_until_the_main_thread_has_done_its_work()
    {
        var onMain = false;
        var work = Frames(3).ContinueWith(() => onMain = MainThread.IsCurrent);
        var worker = Task.Run(() => work.RunInMainThread(_core), TestContext.Current.CancellationToken);

        // The condition runs on this thread and does the passes that the worker waits for. Pass
        // never returns null; the check only fits the call into the condition. A failed task also
        // counts as completed, hence the separate check of onMain.
        Assert.True(SpinWait.SpinUntil(() => Pass() is not null && worker.IsCompleted, TimeSpan.FromSeconds(30)));
        Assert.True(onMain);
    }

    static IEnumerator Frames(int yields)
    {
        for (var i = 0; i < yields; i++)
            yield return null;
    }

    static IEnumerator Yielding(object? value)
    {
        yield return value;
    }

    /// <summary>
    /// Adds its name to the trace at every step. In the first <paramref name="steps"/> steps it also calls <paramref name="act"/>.
    /// </summary>
    IEnumerator Ticking(string name, Action<int>? act = null, int steps = 1, bool endless = true)
    {
        for (var step = 0; endless || step < steps; step++)
        {
            // Traced before act runs, so a ticker's name precedes whatever it starts or stops.
            _trace.Add(name);
            if (step < steps)
                act?.Invoke(step);
            yield return null;
        }
    }

    IEnumerator Holding(string name, IEnumerator nested)
    {
        // Released when the iterator ends, throws or is disposed, but only if its first step was
        // taken.
        using var held = new Held(name, _trace);
        yield return nested;
    }

    int PassesUntilComplete(CoroutineCore.Routine routine)
    {
        var passes = 0;
        // The limit turns a routine that never completes into a result of 100 instead of a hang.
        for (; !routine.isComplete && passes < 100; passes++)
            Pass();
        return passes;
    }

    string Pass(int passes = 1)
    {
        for (var i = 0; i < passes; i++)
        {
            // Time moves before the core updates, so waits are judged by the new frame's time.
            _host.Step();
            _core.Update();
        }
        return Traced();
    }

    string Traced()
    {
        var traced = string.Join(' ', _trace);
        _trace.Clear();
        return traced;
    }

    sealed record Held(string Name, List<string> Trace) : IDisposable
    {
        public void Dispose() => Trace.Add($"{Name}-freed");
    }
}
