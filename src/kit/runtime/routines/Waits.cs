using System.Collections;

namespace Zentro;

/// <summary>A routine yields this object to wait. <see cref="MoveNext"/> is called once a frame until it returns false.</summary>
public abstract class WaitObject : IEnumerator
{
    public object? Current => null;

    public abstract bool MoveNext();

    void IEnumerator.Reset() => throw new NotSupportedException();
}

/// <summary>Waits for a number of seconds of game time. At a time scale of 0.5, this takes twice as long.</summary>
public sealed class Wait(float duration) : WaitObject
{
    readonly double end = Time.Now + duration;

    public override bool MoveNext() => Time.Now < end;
}

/// <summary>Like Wait, but it can end one frame earlier, because it counts the duration of the frame in which it is yielded.</summary>
public sealed class WaitRel(float duration) : WaitObject
{
    float time = duration > 0 ? duration : 0;

    public override bool MoveNext() => (time -= Time.Delta) >= 0;
}

/// <summary>Waits for a span of real time, whatever the time scale is. Setting the device's clock has no effect on it.</summary>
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

/// <summary>Waits until the predicate has been true for <paramref name="delay"/> seconds without a break.</summary>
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
