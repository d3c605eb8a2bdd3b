using System.Collections;

namespace Zentro;

/// <summary>
/// The clock of a game world (<see cref="Space"/>). It can be slowed down or stopped. In a long frame, it advances only by
/// <see cref="MaxDelta"/>.
/// </summary>
public sealed class SpaceTime
{
    public interface ISensitiveComponent
    {
        void OnChangeTime(SpaceTime? time);
    }

    public Action<float>? onScaleChanged;

    // After some hours of play, a float would be too inexact to add the duration of a single frame.
    double _elapsed;

    public float AbsoluteTime => (float)_elapsed;
    public float MaxDelta { get; set; } = 0.05f;
    public float Delta { get; private set; }
    public float RealDelta { get; private set; }

    public float Scale
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            onScaleChanged?.Invoke(value);
        }
    } = 1;

    public void Update()
    {
        RealDelta = MathF.Min(Time.Delta, MaxDelta);
        Delta = RealDelta * Scale;
        _elapsed += Delta;
    }

    public void SetTime(float time) => _elapsed = time;

    public void Break() => _elapsed = 0;

    public IEnumerator Wait(float duration) => new Waiting(this, duration);

    sealed class Waiting(SpaceTime clock, float duration) : WaitObject
    {
        double? end;

        public override bool MoveNext() => clock._elapsed < (end ??= clock._elapsed + duration);
    }
}
