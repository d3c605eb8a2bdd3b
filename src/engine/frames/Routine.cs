using System.Collections;

namespace Gemtide.Engine;

/// <summary>Something that a routine can wait for. IsDone is checked once a frame.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>
/// Runs an iterator method over many frames, until it ends or its component is destroyed. The method can yield null to wait for the next
/// frame, a float to wait that many seconds, <see cref="EndOfFrame"/>, an <see cref="IWait"/>, or another iterator that runs first.
/// </summary>
public sealed class Routine : IWait
{
    public static readonly object EndOfFrame = new();

    static readonly List<Routine> Running = [];

    readonly Component _owner;
    readonly IEnumerator _steps;
    object? _awaited;
    double _due;
    int _lastFrame;
    bool _stepping;

    Routine(Component owner, IEnumerator steps) => (_owner, _steps) = (owner, steps);

    public bool IsDone { get; private set; }

    // An owner that will be destroyed at the end of this frame already counts as lost: its routine must not run any more, because the
    // owner's assets may have been unloaded.
    bool HasLostOwner => !_owner || _owner.Object is { ActiveInHierarchy: true, IsRunning: false };

    bool IsReady => _lastFrame != Time.Frame && _awaited switch
    {
        Routine inner => inner.IsDone && inner._lastFrame != Time.Frame,
        IWait wait => wait.IsDone,
        float => Time.HasReached(_due),
        _ => _awaited != EndOfFrame,
    };

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        if (_awaited is Routine inner && _steps.Current is IEnumerator)
            inner.Stop();
        if (!_stepping)
            Dispose();
    }

    internal static Routine Start(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        routine.Step();
        Running.Add(routine);
        return routine;
    }

    internal static void StopAllOf(Component owner)
    {
        foreach (var routine in Running.FindAll(each => ReferenceEquals(each._owner, owner)))
            routine.Stop();
    }

    internal static void StepAll()
    {
        for (var i = 0; i < Running.Count; i++)
        {
            var routine = Running[i];
            if (routine.HasLostOwner)
                routine.Stop();
            if (!routine.IsDone && routine.IsReady)
                routine.Step();
        }
        Running.RemoveAll(static routine => routine.IsDone);
    }

    internal static void StepThoseAtEndOfFrame()
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            if (Running[i] is { IsDone: false } routine && !routine.HasLostOwner && routine._awaited == EndOfFrame)
                routine.Step();
    }

    internal static void Clear() => Running.Clear();

    void Step()
    {
        _lastFrame = Time.Frame;
        _stepping = true;
        if (!Guarded.Run(this, static routine => routine.Advance()))
            IsDone = true;
        _stepping = false;
        if (IsDone)
            Dispose();
    }

    void Advance()
    {
        if (!_steps.MoveNext())
            IsDone = true;
        if (IsDone)
            return;

        _awaited = _steps.Current is IEnumerator inner ? Start(_owner, inner) : _steps.Current;
        if (_awaited is float seconds)
            _due = Time.Exact + seconds;
    }

    void Dispose() => Guarded.Run(_steps as IDisposable, static steps => steps?.Dispose());
}
