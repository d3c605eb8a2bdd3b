/*
 * Checks delayed calls, coroutines, the worker's task queue and entering or leaving the activity.
 * A test moves time on by stepping the host, so it can compare exact frames and the exact order of
 * calls. Chore notes its name when it runs and reports success through a job, which leaves it
 * unfinished until a step. States lets a test choose the moment at which an entered state arrives.
 */
using System.Collections;
using Pelagon.Work;

namespace Pelagon.Tests;

public class HostTests
{
    [Fact]
    public void Delays_count_their_own_time_and_can_be_called_off() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var (host, start, fired) = (Core.SceneComponentHost!, Time.Frame, new List<string>());
        // The frame is worked out when the action fires, not when it is made.
        Action Note(string name) => () => fired.Add($"{name} {Time.Frame - start}");
        // Kept in a variable because calling it off needs the same delegate, and Note makes a new
        // one each time.
        var cancelled = Note("cancelled");
        // At 60 frames a second each frame counts 18/60 = 0.3 scaled seconds, so a delay of 1 is
        // over in frame 4 (1.2), while half a real second takes 30 frames.
        Time.Scale = 18;

        host.InvokeAfter(Note("scaled"), 1);
        host.InvokeAfter(Note("at once"), 0);
        host.InvokeAfterRealtime(Note("real"), 0.5f);
        host.InvokeAfter(cancelled, 0.5f);
        host.CancelInvokeAfter(cancelled);
        host.StartCoroutine(Frames(2), _ => Note("routine")());
        var stopped = Frames(2);
        host.StartCoroutine(stopped, _ => Note("stopped")());
        host.StopCoroutine(stopped);
        sdk.Pass(1);

        Assert.Equal(["at once 1", "routine 2", "scaled 4", "real 30"], fired);
    });

    /// <summary>
    /// A close removes the waiting open and itself. Registering "a" again leaves one "a" and drops
    /// the "b" between them. An invalid task is skipped, and one that throws doesn't hold up the
    /// next.
    /// </summary>
    [Theory]
    [InlineData("open close stay", "stay")]
    [InlineData("a b a c", "a c")]
    [InlineData("broken invalid a", "broken a")]
    public void The_worker_leaves_out_needless_tasks_and_outlives_broken_ones(string queued, string run) => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var (worker, executed) = (new Worker<Chore>(), new List<string>());
        // Locked while the queue is filled, so needless tasks are weeded out before any of them
        // can run.
        worker.Lock();
        foreach (var name in queued.Split(' '))
            worker.RegisterTask(new Chore(name, executed));
        sdk.Step(3);
        Assert.Empty(executed);

        worker.Unlock();
        sdk.Step(10);
        worker.RegisterTask(new Chore("later", executed));

        // An idle worker runs a task within RegisterTask, as no step follows here. The first
        // "later" is still waiting for its success job, so its equal is refused.
        Assert.False(worker.RegisterTask(new Chore("later", executed)));
        Assert.Equal($"{run} later", string.Join(' ', executed));
    });

    [Fact]
    public void A_restart_in_the_middle_of_a_task_leaves_the_worker_ready_for_the_next() => Isolated.Run(() =>
    {
        using var sdk = new SdkHost();
        var (worker, executed) = (new Worker<Chore>(), new List<string>());
        worker.RegisterTask(new Chore("cut off", executed));

        // The task has run but its success job hasn't. Unless the restart clears it, the next task
        // would wait behind it.
        sdk.Restart();
        worker.RegisterTask(new Chore("next", executed));

        Assert.Equal(["cut off", "next"], executed);
    });

    [Fact]
    public void The_activity_ends_with_its_last_exit_even_before_its_state_has_arrived() => Isolated.Run(() =>
    {
        var states = new States();
        using var sdk = new SdkHost(before: () => Core.States = states);
        var (activity, told) = (Core.Activity!, new List<string>());
        Action<bool> Note(string name) => result => told.Add($"{name} {result}");

        activity.Enter(Note("enter 1"));
        activity.Enter(Note("enter 2"));
        states.Arrive();
        activity.Exit(Note("exit 1"));
        // One enter is still open, so the state stays, and the first exit isn't told until the
        // last one has come.
        Assert.Equal((true, 2), (states.IsInActivity, told.Count));
        activity.Exit(Note("exit 2"));
        activity.Enter(Note("enter 3"));
        activity.Exit(Note("exit 3"));
        // The third enter was given up before the state arrived, so it is told False and the state
        // is left as soon as it arrives.
        states.Arrive();

        Assert.Equal(["enter 1 True", "enter 2 True", "exit 1 True", "exit 2 True", "enter 3 False", "exit 3 True"], told);
        Assert.False(activity.IsEntered || states.IsInActivity);
    });

    /// <summary>
    /// An array's enumerator yields its null elements one by one, so the routine takes as many
    /// steps as the count says.
    /// </summary>
    static IEnumerator Frames(int count) => new object[count].GetEnumerator();

    sealed class Chore(string name, List<string> executed) : Work.Task
    {
        string Name => name;

        public override void Execute()
        {
            base.Execute();
            executed.Add(name);
            // The throw happens while the argument is evaluated, so it leaves Execute itself and
            // no job is queued.
            Jobs.After(0, name == "broken" ? throw new InvalidOperationException("broken") : Success);
        }

        public override bool IsValidTask() => name != "invalid";

        public override bool WouldCancel(Work.Task task) => name == "close" && task is Chore { Name: "open" };

        public override bool IsTheSameAs(Work.Task task) => ((Chore)task).Name == name;
    }

    sealed class States : IStateService, IState
    {
        public event Action? StartSucceeded { add { } remove { } }
        public event StateSwitchAction? ActiveStateChanged;
        public event Action? Exited;

        public string Key => "activity";
        public bool IsInitialized => true;
        public bool IsStarted => true;
        public bool IsShuttingDown => false;
        public bool IsSwitchingState { get; private set; }
        public bool IsInActivity { get; private set; }

        /// <summary>
        /// Marks the switch as begun and no more; Arrive completes it, which lets a test act in
        /// between.
        /// </summary>
        public void EnterState(string identifier) => IsSwitchingState = true;

        public void Arrive()
        {
            (IsSwitchingState, IsInActivity) = (false, true);
            ActiveStateChanged?.Invoke(null, this);
        }

        /// <summary>
        /// Raises Exited within the call, so the exit callbacks are told without a step.
        /// </summary>
        public void ExitState(IState state)
        {
            IsInActivity = false;
            Exited?.Invoke();
        }

        public void Initialize() { }

        public void Deinitialize() { }

        public void StartUp() { }

        public void ShutDown(Action callback) => callback();

        public bool ProcessBackRequest() => false;
    }
}
