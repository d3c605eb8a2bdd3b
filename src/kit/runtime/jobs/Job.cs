namespace Zentro;

public interface IJob
{
    LiveContext context { get; set; }

    void Subscribe(object subscriber);

    void Unsubscribe(object subscriber);

    int GetPriority();

    bool IsSuitable(object subscriber);
}

/// <summary>A job of which each game world (<see cref="Space"/>) has its own instance.</summary>
public interface ISpaceJob
{
    Space space { get; set; }
}

/// <summary>A job that runs once a frame.</summary>
public interface IUpdateJob
{
    void Do();
}

/// <summary>A job with a second part, which runs after all updates, just before the frame is drawn.</summary>
public interface ILateJob
{
    void DoLate();
}

public interface ICatchJob
{
    void CatchInSpace(Space space);
}

public interface IJobFiltered
{
    bool IsSuitableForJob(IJob job);
}

/// <summary>
/// Does one kind of work for all its subscribers. If subscribers are added or removed during the work, the change takes effect afterwards.
/// </summary>
public abstract class Job<S> : IJob where S : class
{
    protected readonly List<S> subscribers = [];

    readonly HashSet<S> _members = new(ReferenceEqualityComparer.Instance);
    readonly Queue<(S Subscriber, bool Joins)> subscribersQueue = new();
    readonly Lock locker = new();
    bool _atWork;

    public LiveContext context { get; set; } = null!;

    public virtual int GetPriority() => 0;

    public virtual bool IsSuitable(object subscriber) => subscriber is S;

    public void Subscribe(object subscriber) => Request(subscriber, joins: true);

    public void Unsubscribe(object subscriber) => Request(subscriber, joins: false);

    public virtual void Do()
    {
        lock (locker)
            _atWork = true;
        try
        {
            ToWork();
        }
        finally
        {
            lock (locker)
            {
                _atWork = false;
                while (subscribersQueue.TryDequeue(out var request))
                    Apply(request.Subscriber, request.Joins);
            }
        }
    }

    protected abstract void ToWork();

    protected virtual void OnSubscribe(S subscriber)
    {
    }

    protected virtual void OnUnsubscribe(S subscriber)
    {
    }

    void Request(object subscriber, bool joins)
    {
        if (subscriber is not S target)
            return;

        lock (locker)
        {
            if (_atWork)
                subscribersQueue.Enqueue((target, joins));
            else
                Apply(target, joins);
        }
    }

    void Apply(S subscriber, bool joins)
    {
        if (joins && (subscriber as IJobFiltered)?.IsSuitableForJob(this) != false && _members.Add(subscriber))
        {
            subscribers.Add(subscriber);
            OnSubscribe(subscriber);
        }
        else if (!joins && _members.Remove(subscriber))
        {
            subscribers.Remove(subscriber);
            OnUnsubscribe(subscriber);
        }
    }
}

public abstract class Job : Job<object>;
