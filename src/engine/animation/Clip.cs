namespace Gemtide.Engine;

public enum WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, Hold = 8 }

/// <summary>An animation, which changes values of objects over time.</summary>
public sealed class Clip : EngineObject
{
    public float Length { get; init; }
    public WrapMode Wrap { get; set; }

    internal Track[] Tracks { get; init; } = [];
    internal ClipEvent[] Events { get; init; } = [];
    internal bool Repeats => Wrap is WrapMode.Loop or WrapMode.PingPong && Length > 0;

    /// <summary>Gives the object the values that the clip has at this time. Raises no events.</summary>
    public void Sample(SceneObject target, float time)
    {
        if (Repeats && time > Length)
            time = Wrap == WrapMode.Loop ? time % Length : Length - Math.Abs(time % (2 * Length) - Length);
        foreach (var track in Tracks)
            track.Write(target, track.ValueAt(time));
    }

    /// <summary>
    /// Raises the clip's events that are due later than <c>after</c> and not later than <c>until</c>, both in seconds since the clip
    /// started. To include time 0, set <c>after</c> below 0.
    /// </summary>
    public void RaiseEvents(SceneObject target, double after, double until)
    {
        foreach (var each in Events)
        {
            var period = Wrap == WrapMode.PingPong ? 2 * Length : Length;
            var next = Repeats && after >= each.Time ? each.Time + (Math.Floor((after - each.Time) / period) + 1) * period : each.Time;
            if (next > after && next <= until)
                each.Raise(target);
        }
    }

    /// <summary>Like RaiseEvents, but <c>after</c> and <c>until</c> are positions in the clip, not the time since it started.</summary>
    public void RaiseEventsOfRound(SceneObject target, double after, double until)
    {
        foreach (var each in Events)
            if (each.Time > after && each.Time <= until)
                each.Raise(target);
    }
}

sealed record ClipEvent(float Time, string[] Path, string Method, string? Argument, Place Place, Library Library)
{
    public void Raise(SceneObject root) => Library.Try(Place, () =>
    {
        if (CallOn(root) is { } call)
            Guarded.Run(call, static each => each.Invoke());
    });

    public MethodCall? CallOn(SceneObject root) => Track.Follow(root, Path) is { } target
        ? MethodCall.Find(target, Method, Argument, null, new Fields(Library, target))
        : null;
}
