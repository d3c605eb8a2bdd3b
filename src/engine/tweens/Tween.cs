namespace Gemtide.Engine;

/// <summary>
/// Changes a value over time. A tween starts by itself. If its owner is destroyed, it stops without calling the <see cref="OnEnd"/>
/// actions.
/// </summary>
public class Tween : IWait
{
    static readonly List<Tween> Running = [];

    readonly Func<Action<float>>? _begin;
    readonly EngineObject? _owner;
    Action<float>? _apply;
    Action? _onStart, _onEnd;
    Ease _ease = Ease.OutQuad;
    float _delay;
    double _startedAt;
    bool _begun;
    bool _listed;
    bool _appliedAtOnce;

    /// <param name="begin">
    /// Called only after the delay, because the start value may change until then. Returns an action that sets the value for a given
    /// progress: 0 for the start, 1 for the end.
    /// </param>
    internal Tween(float seconds, EngineObject? owner, Func<Action<float>>? begin)
    {
        (Length, _owner, _begin) = (Math.Max(seconds, 0), owner, begin);
        Restart();
    }

    public bool IsDone { get; private set; }

    internal float End => _delay + Length;
    private protected float Length { get; set; }

    public static Tween Value(float from, float to, float seconds, Action<float> set, EngineObject? owner = null) =>
        Start(seconds, owner, () => share => set(float.Lerp(from, to, share)));

    public static Tween Value(int from, int to, float seconds, Action<int> set, EngineObject? owner = null) =>
        Value((long)from, to, seconds, (long value) => set((int)value), owner);

    public static Tween Value(long from, long to, float seconds, Action<long> set, EngineObject? owner = null) =>
        Start(seconds, owner, () => share => set(share == 1 ? to : from + (long)Math.Round((to - (double)from) * share)));

    public static void KillAll(EngineObject owner)
    {
        foreach (var tween in Running)
            if (ReferenceEquals(tween._owner, owner))
                tween.Kill();
    }

    public Tween WithEase(Ease ease) => Change(ref _ease, ease);

    public Tween WithDelay(float seconds) => Change(ref _delay, seconds);

    public Tween OnStart(Action action) => Change(ref _onStart, _onStart + action);

    public Tween OnEnd(Action action) => Change(ref _onEnd, _onEnd + action);

    /// <summary>Stops the tween where it is, without calling the <see cref="OnEnd"/> actions.</summary>
    public void Kill() => IsDone = true;

    /// <summary>Jumps to the end value, and calls the <see cref="OnEnd"/> actions.</summary>
    public void Complete() => Seek(double.MaxValue);

    public void Restart()
    {
        Rewind();
        _startedAt = Time.Exact;
        if (!_listed)
            Running.Add(this);
        _listed = true;
    }

    internal static Tween Start(float seconds, EngineObject? owner, Func<Action<float>> begin)
    {
        var tween = new Tween(seconds, owner, begin);
        tween._appliedAtOnce = seconds <= 0 && owner is not { IsDestroyed: true };
        if (tween._appliedAtOnce)
            begin()(1);
        return tween;
    }

    internal static void StepAll()
    {
        for (int i = 0, count = Running.Count; i < count && i < Running.Count; i++)
            if (!Guarded.Run(Running[i], static tween => tween.Seek(Time.Exact - tween._startedAt)))
                Running[i].Kill();
        Running.RemoveAll(static tween => !(tween._listed = !tween.IsDone));
    }

    internal static void Clear() => Running.Clear();

    /// <summary>Called by a sequence that the tween is added to. From then on, the sequence runs the tween.</summary>
    internal void Adopt()
    {
        Running.Remove(this);
        _listed = _appliedAtOnce = false;
    }

    internal virtual void Rewind() => IsDone = _begun = _appliedAtOnce = false;

    internal void Seek(double time)
    {
        if (_owner is { IsDestroyed: true })
            Kill();
        time += Time.Slack - _delay;
        if (IsDone || time < 0)
            return;

        if (!_begun)
        {
            _begun = true;
            _onStart?.Invoke();
            _apply ??= _begin?.Invoke();
        }
        if (!_appliedAtOnce || _delay > 0)
            Pose(time - Time.Slack, time >= Length);
        if (IsDone || time < Length)
            return;

        IsDone = true;
        _onEnd?.Invoke();
    }

    private protected virtual void Pose(double time, bool last) => _apply?.Invoke(last ? 1 : _ease.Apply((float)time / Length));

    Tween Change<T>(ref T field, T value)
    {
        field = value;
        return this;
    }
}
