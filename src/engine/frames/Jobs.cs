namespace Gemtide.Engine;

/// <summary>Delayed calls. A job runs in the next frame at the earliest, and never after its owner is destroyed.</summary>
public static class Jobs
{
    public const int Endless = -1;

    static readonly List<Job> Scheduled = [];

    public static JobHandle After(float seconds, Action action, EngineObject? owner = null) => Repeat(seconds, 0, 1, action, owner);

    public static JobHandle Repeat(float delay, float period, int count, Action action, EngineObject? owner = null)
    {
        var job = new Job(action, owner, period) { Due = Time.Exact + delay, Left = count };
        if (count == 0)
            job.Handle.Complete();
        else
            Scheduled.Add(job);
        return job.Handle;
    }

    /// <summary>Runs the action when all the given jobs have completed or been killed; immediately if they already have.</summary>
    public static void WhenAll(IEnumerable<JobHandle> handles, Action action)
    {
        var open = handles.Where(handle => handle.IsScheduled).ToList();
        var left = open.Count;
        if (left == 0)
            action();
        foreach (var handle in open)
            handle.Ended += () =>
            {
                if (--left == 0)
                    action();
            };
    }

    internal static void RunDue()
    {
        for (int i = 0, count = Scheduled.Count; i < count; i++)
            Scheduled[i].RunIfDue();
        Scheduled.RemoveAll(static job => !job.Handle.IsScheduled);
    }

    internal static void Clear() => Scheduled.Clear();

    sealed class Job(Action action, EngineObject? owner, float period)
    {
        readonly int _madeIn = Time.Frame;

        public JobHandle Handle { get; } = new();
        public double Due { get; set; }
        public int Left { get; set; }

        public void RunIfDue()
        {
            if (owner is { IsDestroyed: true })
                Handle.Kill();
            if (!Handle.IsScheduled || _madeIn == Time.Frame || !Time.HasReached(Due))
                return;

            Due = Math.Max(Due + period, Time.Exact);
            Guarded.Each(action);
            if (Left > 0 && --Left == 0)
                Handle.Complete();
        }
    }
}

/// <summary>The state of a job. A handle can also be created without a job; other code then completes or kills it.</summary>
public sealed class JobHandle
{
    internal event Action? Ended;

    public bool IsScheduled { get; private set; } = true;
    public bool IsCompleted { get; private set; }

    public void Kill() => End(completed: false);

    public void Complete() => End(completed: true);

    void End(bool completed)
    {
        if (!IsScheduled)
            return;
        IsScheduled = false;
        IsCompleted = completed;
        Guarded.Each(Ended);
    }
}
