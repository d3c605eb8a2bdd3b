/*
 * Runs a fixed list of jobs once per frame for objects outside any game world, and provides the
 * operations on job lists. At launch, Initialize starts the Working routine, which calls Do on the
 * list in every frame. Subscribers reach a job through its type, and the job itself decides
 * whether to accept them.
 */
using System.Collections;

namespace Zentro;

/// <summary>Runs the jobs of objects that don't belong to a game world (<see cref="Space"/>).</summary>
public static class JobSystem
{
    static readonly List<IJob> jobs = [new SelfUpdateJob()];

    public static void Subscribe<J>(object subscriber) where J : IJob => jobs.Subscribe<J>(subscriber);

    public static void Unsubscribe(object subscriber) => jobs.Unsubscribe(subscriber);

    [OnLaunch]
    static void Initialize()
    {
        if (OnceAccess.GetAccess("UpdaetJob"))
            Working().Run();
    }

    static IEnumerator Working()
    {
        while (true)
        {
            yield return null;
            jobs.Do();
        }
    }
}

/// <summary>Methods for lists of jobs. <see cref="JobSystem"/> has such a list, and so has each <see cref="Space"/>.</summary>
static class JobUtility
{
    static readonly List<Type> allJobs = Types.Derived<IJob>();

    /// <summary>
    /// The query is lazy, so each enumeration creates new job instances. Every type needs a public
    /// parameterless constructor.
    /// </summary>
    public static IEnumerable<T> Emit<T>() =>
        allJobs.Where(type => type.IsAssignableTo(typeof(T))).Select(type => (T)Activator.CreateInstance(type)!);

    /// <summary>
    /// Picks the first job in the list that is a J and throws if there is none.
    /// </summary>
    public static void Subscribe<J>(this List<IJob> jobs, object subscriber) where J : IJob =>
        (jobs.Find(static job => job is J) ?? throw new InvalidOperationException("Job is not found")).Subscribe(subscriber);

    public static void Unsubscribe(this List<IJob> jobs, object subscriber)
    {
        // The subscriber's jobs aren't recorded here, so all of them are asked. A Job ignores a
        // subscriber that it doesn't have.
        foreach (var job in jobs)
            job.Unsubscribe(subscriber);
    }

    public static void Do(this List<IJob> jobs)
    {
        foreach (var job in jobs)
        {
            // Jobs without IUpdateJob are skipped, as they may be driven in another way, like the
            // physics jobs by their simulation steps.
            if (job is IUpdateJob update)
                Guarded.Run(update, static job => job.Do());
        }
    }

    /// <summary>
    /// A separate pass over the list, so that a caller can finish all updates before the first late
    /// part runs.
    /// </summary>
    public static void DoLate(this List<IJob> jobs)
    {
        foreach (var job in jobs)
        {
            if (job is ILateJob late)
                Guarded.Run(late, static job => job.DoLate());
        }
    }
}
