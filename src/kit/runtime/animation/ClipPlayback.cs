namespace Zentro;

/// <summary>One run of a clip: how far it has come, and in which direction.</summary>
sealed class ClipPlayback(ContentAnimator.NamedClip named, WrapMode mode, float startShare = 0)
{
    // RaiseEventsOfRound skips events at the start of its time span and raises those at its end. A backward run needs the opposite, so both
    // bounds are moved by this many seconds.
    const double Hair = 1e-7;

    readonly Clip clip = named.clip!;
    readonly float length = named.clip!.Length;

    /// <summary>
    /// How many seconds of the current round have been played. One round of a ping-pong clip plays the clip forward and back.
    /// </summary>
    float _played = startShare * named.clip!.Length;

    bool reverse = named.reverse;

    public string name => named.name;
    public float timeScale { get; set; } = 1;
    public bool hasPosed { get; private set; }

    float ClipTime => ClipTimeAt(_played);

    /// <summary>
    /// Starts the clip again at normal speed. Returns false and changes nothing if <paramref name="wanted"/> is another clip.
    /// </summary>
    public bool Restart(ContentAnimator.NamedClip wanted, WrapMode wrap)
    {
        if (named != wanted)
            return false;

        mode = wrap;
        timeScale = 1;
        _played = 0;
        reverse = named.reverse;
        hasPosed = false;
        return true;
    }

    public void Complete()
    {
        if (mode == WrapMode.PingPong && _played > length)
            (_played, reverse) = (_played - length, !reverse);
        mode = WrapMode.Once;
    }

    public void Pose(SceneObject target)
    {
        hasPosed = true;
        clip.Sample(target, ClipTime);
    }

    /// <summary>Plays on for <paramref name="step"/> seconds. Returns false if the run has ended or its time scale is 0.</summary>
    public bool Next(SceneObject target, float step)
    {
        var (from, to) = (_played, _played + step * timeScale);
        var round = mode == WrapMode.PingPong ? 2 * length : length;
        var repeats = mode is WrapMode.Loop or WrapMode.PingPong && length > 0;
        _played = repeats ? to - round * MathF.Floor(to / round) : Math.Clamp(to, 0, length);
        Pose(target);

        var wrapped = repeats && to >= round;
        RaiseEvents(target, from, wrapped ? round : _played);
        if (wrapped)
            RaiseEvents(target, mode == WrapMode.Loop ? -1 : 0, _played);
        return timeScale != 0 && (repeats || mode == WrapMode.Hold || (to >= 0 && to <= length));
    }

    float ClipTimeAt(float seconds)
    {
        var folded = seconds > length ? 2 * length - seconds : seconds;
        return reverse ? length - folded : folded;
    }

    void RaiseEvents(SceneObject target, float from, float to)
    {
        if (from < length && to > length)
        {
            RaiseEvents(target, from, length);
            from = length;
        }

        double start = ClipTimeAt(from), end = ClipTimeAt(to);
        if (start < end)
            clip.RaiseEventsOfRound(target, start, end);
        else if (start > end)
            clip.RaiseEventsOfRound(target, end - Hair, start - Hair);
    }
}
