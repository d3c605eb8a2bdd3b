/*
 * Holds the one scheduler that is shared by the whole program, with static shortcuts to it.
 * Routines can be added at any time, but Initialize must connect the scheduler to the three frame
 * passes before they advance further. Each pass then steps only the routines of its own loop,
 * inside a profiler area.
 */
using System.Collections;

namespace Zentro;

/// <summary>
/// Runs the routines that don't belong to a game world (<see cref="Space"/>). Until the launch has called <see cref="Initialize"/>, a
/// routine runs at most its first step.
/// </summary>
public sealed class GlobalCoroutine
{
    public static event Action? OnGlobalCoroutineStartedEvent;

    GlobalCoroutine()
    {
    }

    public static GlobalCoroutine Instance { get; } = new();

    public CoroutineCore core { get; } = new();
    public bool IsInitialized { get; private set; }

    public static CoroutineCore.Routine Run(
        IEnumerator logic,
        CoroutineOptions options = CoroutineOptions.Default,
        CoroutineCore.Loop loop = CoroutineCore.Loop.Update,
        int order = 0) => Instance.core.Run(logic, options, loop, order);

    public static void Stop(IEnumerator logic) => Instance.core.Stop(logic);

    public static CoroutineCore.Routine RunConsistently(params IEnumerator[] logics) => Instance.core.RunConsistently(logics);

    public static CoroutineCore.Routine RunParallel(params IEnumerator[] logics) => Instance.core.RunParallel(logics);

    public CoroutineCore GetCore() => core;

    public void Initialize()
    {
        if (IsInitialized)
            return;

        // Guards the subscriptions below: a second set would step each routine twice per frame. It
        // is set before the event is raised, so a handler that calls Initialize again returns at
        // once.
        IsInitialized = true;
        Frame.FixedPass += () => Pass(CoroutineCore.Loop.FixedUpdate, "Global FixedUpdate");
        Frame.UpdatePass += () => Pass(CoroutineCore.Loop.Update, "Global Update");
        Frame.LatePass += () => Pass(CoroutineCore.Loop.LateUpdate, "Global LateUpdate");
        Guarded.Each(OnGlobalCoroutineStartedEvent);
    }

    void Pass(CoroutineCore.Loop loop, string area)
    {
        using (ZProfiler.Area(area))
            core.Update(loop);
    }
}
