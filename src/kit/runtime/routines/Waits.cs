using System.Collections;

namespace Zentro;

/// <summary>Something to yield that only the passing of frames can end.</summary>
public abstract class WaitObject : IEnumerator
{
    public object? Current => null;

    public abstract bool MoveNext();

    void IEnumerator.Reset() => throw new NotSupportedException();
}

/// <summary>Waits until the scaled game time has advanced.</summary>
public sealed class Wait(float duration) : WaitObject
{
    readonly double end = Time.Now + duration;

    public override bool MoveNext() => Time.Now < end;
}

/// <summary>Counts scaled frame times down, the frame of the yield included.</summary>
public sealed class WaitRel(float duration) : WaitObject
{
    float time = duration > 0 ? duration : 0;

    public override bool MoveNext() => (time -= Time.Delta) >= 0;
}

/// <summary>Waits in real time, whatever the time scale. A clock that is set back doesn't prolong it.</summary>
public sealed class WaitTimeSpan(TimeSpan span) : WaitObject
{
    readonly long _start = Clock.Provider.GetTimestamp();

    public WaitTimeSpan(double seconds) : this(TimeSpan.FromSeconds(seconds))
    {
    }

    public override bool MoveNext() => Clock.Provider.GetElapsedTime(_start) < span;
}

public sealed class SkipFrames(int count) : WaitObject
{
    public override bool MoveNext() => --count > 0;
}

public sealed class WaitWhile(Func<bool> condition) : WaitObject
{
    public override bool MoveNext() => condition();
}

/// <summary>Waits until the predicate has held for the delay without a break.</summary>
public sealed class WaitWithDelay(Func<bool> predicate, float delay) : WaitObject
{
    double? lastTrue;

    public override bool MoveNext()
    {
        if (!predicate())
        {
            lastTrue = null;
            return true;
        }
        lastTrue ??= Time.Now;
        return Time.Now <= lastTrue + delay;
    }
}
