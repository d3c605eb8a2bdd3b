/*
 * Checks the base classes that the game is built on: events, one-shot commands, timers and
 * singletons. The tests run inside Isolated.Run with a TestHost of their own, whose Errors show
 * what was logged instead of thrown. The nested classes count or list their callbacks, so that a
 * repeated or missing call shows up in the result.
 */
using Vexo.App;

namespace Gemtide.Game.Tests.App;

public class BaseLayerTests
{
    /// <summary>
    /// The first Invoke gives "os": the one-time listener, then Steady, although the listener
    /// between them throws. The "l" listener is added during that call and has to wait for the
    /// second, which gives "sl" because the one-time listeners are gone. AddSingle adds nothing,
    /// since Steady is already registered.
    /// </summary>
    [Fact]
    public void An_event_reaches_the_listeners_that_it_had_when_it_was_raised_whatever_they_do() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var heard = "";
        var bell = new VexoEvent("Bell");
        void Steady() => heard += "s";
        bell.AddOnce(() => heard += "o");
        bell.AddOnce(() => bell += () => heard += "l");
        bell += () => throw new InvalidOperationException();
        bell += Steady;
        bell.AddSingle(Steady);

        bell.Invoke();
        heard += " ";
        bell.Invoke();

        Assert.Equal("os sl", heard);
        Assert.Contains(host.Errors, error => error.StartsWith("Failed to invoke Bell"));
    });

    /// <summary>
    /// The first Execute turns the exception into a call of OnCommandFailed. The second adds no
    /// step and only logs an error.
    /// </summary>
    [Fact]
    public void A_command_runs_only_once_and_lets_no_exception_out() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var command = new FailingCommand();

        command.Execute();
        command.Execute();

        Assert.Equal(["ran", "failed"], command.Steps);
        Assert.Contains(host.Errors, error => error.EndsWith("FailingCommand, was already executed"));
    });

    [Fact]
    public void Timers_end_once_even_if_overdue_and_go_with_their_object() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        var owner = new SceneObject("owner");
        List<string> ended = [];
        // The tied timers would be due at two seconds, but their owner is destroyed at 0.9, so
        // they vanish without calling OnTimerEnded.
        TimersManager.Timer[] timers = [Start("overdue", -5), Start("due", 1), Start("tied", 2, owner), Start("tied too", 2, owner)];

        host.Pass(0.9f);
        Assert.Equal(["overdue"], ended);
        owner.Destroy();
        host.Pass(3);

        Assert.Equal(["overdue", "due"], ended);
        // Neither ended nor dropped timers may stay in the manager.
        Assert.All(timers, timer => Assert.Null(TimersManager.Instance.GetTimerByGuid(timer.GetTimerGuid())));

        TimersManager.Timer Start(string name, double seconds, SceneObject? tiedTo = null)
        {
            var guid = TimersManager.Instance.CreateNewTimer(Clock.UtcNow.AddSeconds(seconds), tiedTo);
            var timer = TimersManager.Instance.GetTimerByGuid(guid)!;
            timer.OnTimerEnded = () => ended.Add(name);
            return timer;
        }
    });

    [Fact]
    public void A_service_is_set_up_once_and_only_on_the_main_thread() => Isolated.Run(() =>
    {
        using var host = new TestHost();
        new SceneObject("lamp").Add<Lamp>();

        // Starts at -1, so that a thread which stored nothing can't pass for one that read two
        // zeros.
        var seenElsewhere = -1;
        var elsewhere = new Thread(() => seenElsewhere = Bell.Instance.SetUps + Lamp.Instance.SetUps);
        elsewhere.Start();
        elsewhere.Join();
        Assert.Equal(0, seenElsewhere);

        // The second round shows that reading Instance again doesn't repeat the set-up.
        for (var i = 0; i < 2; i++)
            Assert.Equal((1, 1), (Bell.Instance.SetUps, Lamp.Instance.SetUps));
    });

    sealed class Bell : Zentro.SingletonObject<Bell>
    {
        public int SetUps { get; private set; }

        /// <summary>
        /// Goes through Instance on purpose: it must already return this object while Initialize
        /// runs, or the set-up would start again.
        /// </summary>
        protected override void Initialize() => Instance.SetUps++;
    }

    sealed class Lamp : VexoMonoton<Lamp>
    {
        public int SetUps { get; private set; }

        protected override void Initialize() => Instance.SetUps++;
    }

    sealed class FailingCommand : BasicCommand
    {
        public List<string> Steps { get; } = [];

        protected override void InternalExecute()
        {
            Steps.Add("ran");
            throw new InvalidOperationException();
        }

        protected override void OnCommandFailed() => Steps.Add("failed");
    }
}
