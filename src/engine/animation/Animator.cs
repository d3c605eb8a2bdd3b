/*
 * Moves objects through the states of their machines. Enabling an animator puts it in a shared
 * list; StepAll steps the running ones and drops those that are no longer active. A step advances
 * the current clip, then looks for one open way to another state and enters it, so triggers and
 * flags take effect only there. The object's values are read before the first clip changes them,
 * so that Rebind, or leaving a repeating clip, can write them back.
 */
using static Gemtide.Engine.StateMachine;

namespace Gemtide.Engine;

/// <summary>Plays the clips of a state machine on this component's object. The state changes at most once a frame.</summary>
public sealed class Animator : Component
{
    static readonly List<Animator> Playing = [];

    /// <summary>
    /// Kept in the order in which they were last set, because NextWay tries the oldest first.
    /// </summary>
    readonly List<int> _triggers = [];
    /// <summary>
    /// Holds the flags that are true. A flag that isn't in the list is false.
    /// </summary>
    readonly List<int> _flags = [];
    Dictionary<Track, TrackValue>? _originals;
    /// <summary>
    /// Null until a step enters a state. Until then Current gives the machine's first state, so a
    /// machine needs at least one.
    /// </summary>
    State? _state;
    double _time;
    bool _ended;
    /// <summary>
    /// Stays true after disabling until StepAll drops the animator, so enabling it again before
    /// that doesn't list it twice.
    /// </summary>
    bool _listed;

    public float Speed { get; set; } = 1;

    public IReadOnlyList<Clip> Clips => Machine.Clips;
    public IReadOnlyList<AnimatorParameter> Parameters => Machine.Parameters;
    public string StateName => Current.Name;
    public float StateLength => Current.Clip?.Length ?? 0;

    /// <summary>0 at the start of the state's clip, 1 at its end, and still growing after that.</summary>
    public float StateProgress => (float)(StateLength > 0 ? (_time + Time.Slack) / StateLength : 1 + _time);

    internal StateMachine Machine { get; set; } = Empty;

    State Current => _state ?? Machine.States[0];

    /// <summary>The length in seconds of the clip with this name, or of the clip in the state with this name; 0 if there is none.</summary>
    public float ClipLength(string name)
    {
        foreach (var clip in Machine.Clips)
            if (clip.Name == name)
                return clip.Length;
        foreach (var state in Machine.States)
            if (state.Name == name)
                return state.Clip?.Length ?? 0;
        return 0;
    }

    public void SetTrigger(string name)
    {
        var trigger = Machine.IndexOf(name, isTrigger: true);
        if (trigger == Way.None)
            Log.Info($"{Transform.Path} has no trigger \"{name}\".");
        else
            Include(_triggers, trigger, true);
    }

    public void ResetTrigger(string name) => _triggers.Remove(Machine.IndexOf(name, isTrigger: true));

    public void ResetTriggers() => _triggers.Clear();

    public void SetBool(string name, bool value) => Include(_flags, Machine.IndexOf(name, isTrigger: false), value);

    public bool GetBool(string name) => _flags.Contains(Machine.IndexOf(name, isTrigger: false));

    /// <summary>Returns to the first state, and gives the object back the values that it had before any clip changed them.</summary>
    public void Rebind()
    {
        Rewind();
        _flags.Clear();
        foreach (var clip in Machine.Clips)
            Restore(clip);
    }

    protected override void OnEnabled()
    {
        if (!_listed)
            Playing.Add(this);
        _listed = true;
    }

    protected override void OnDisabled()
    {
        // Must come before Rewind, which clears the state that LeaveLoop looks at.
        LeaveLoop();
        Rewind();
    }

    internal static void Clear() => Playing.Clear();

    internal static void StepAll()
    {
        // Moves the kept animators to the front during the loop: if B of A, B and C is destroyed,
        // C moves to index 1 and the last place is cut off. Count is read anew each round, so an
        // animator that is added by another's step still gets its turn in this pass.
        var kept = 0;
        for (var i = 0; i < Playing.Count; i++)
        {
            var animator = Playing[i];
            if (animator.IsRunning)
                Guarded.Run(animator, static each => each.Step());
            animator._listed = !animator.IsDestroyed && animator.IsActiveAndEnabled;
            if (animator._listed)
                Playing[kept++] = animator;
        }
        Playing.RemoveRange(kept, Playing.Count - kept);
    }

    void Step()
    {
        if (_state != null)
            Play(Time.UnscaledDelta * Speed, _time + Time.Slack);
        // The clip may just have disabled the object, which rewinds this animator. Going on would
        // enter a state again.
        if (!IsRunning)
            return;

        if (NextWay() is { } way)
        {
            _triggers.Remove(way.Trigger);
            Enter(way.To);
        }
        else if (_state == null)
        {
            Enter(Current);
        }
    }

    Way? NextWay()
    {
        foreach (var trigger in _triggers)
            if (OpenWay(trigger) is { } way)
                return way;
        return OpenWay(Way.None);
    }

    Way? OpenWay(int trigger)
    {
        foreach (var way in Machine.Ways)
        {
            if (way.Trigger != trigger || !way.Leaves(Current))
                continue;
            // A way with a flag needs the flag's value and doesn't wait for the clip. A way with
            // only a trigger is open at once, and one with neither opens when the clip has played
            // through.
            if (way.Flag != Way.None ? _flags.Contains(way.Flag) == way.FlagValue : trigger != Way.None || HasPlayedThrough)
                return way;
        }
        return null;
    }

    bool HasPlayedThrough => _state != null && _time + Time.Slack >= StateLength;

    // A repeating clip can be cut off in the middle of a movement, so the object gets its original values back.
    void LeaveLoop()
    {
        if (_state?.Clip is { Repeats: true } loop)
            Restore(loop);
    }

    void Enter(State state)
    {
        LeaveLoop();
        (_state, _time, _ended) = (state, 0, false);
        _originals ??= ReadOriginals();
        // -1 lies before the clip's start, so that an event at 0 is raised too.
        Play(0, -1);
    }

    void Play(double seconds, double eventsAfter)
    {
        _time += seconds;
        if (_ended || _state!.Clip is not { } clip)
            return;

        // Sampling can disable the object, which sets _time to 0. The events need the time from
        // before that.
        var time = _time;
        _ended = !clip.Repeats && HasPlayedThrough;
        // The last sample is at exactly the clip's length: a clip of 1 s is sampled at 1 even if
        // the time is 1.02. After that, _ended stops the clip from writing to the object, while
        // _time still grows.
        clip.Sample(Object, _ended ? clip.Length : (float)time);
        clip.RaiseEvents(Object, eventsAfter, time + Time.Slack);
    }

    /// <summary>
    /// Leaves the flags alone, so they outlast disabling. Rebind clears them itself.
    /// </summary>
    void Rewind()
    {
        _triggers.Clear();
        (_state, _time) = (null, 0);
    }

    Dictionary<Track, TrackValue> ReadOriginals()
    {
        var originals = new Dictionary<Track, TrackValue>();
        foreach (var clip in Machine.Clips)
            foreach (var track in clip.Tracks)
                if (track.Read(Object) is { } value)
                    originals[track] = value;
        return originals;
    }

    void Restore(Clip clip)
    {
        foreach (var track in clip.Tracks)
            if (_originals != null && _originals.TryGetValue(track, out var value))
                track.Write(Object, value);
    }

    static void Include(List<int> set, int parameter, bool included)
    {
        // Removing first prevents double entries, and moves a trigger that is set again to the end
        // of the order.
        set.Remove(parameter);
        if (included && parameter != Way.None)
            set.Add(parameter);
    }
}
