/*
 * OnCreated stores the start pose, and OnUpdate then evaluates each wave that is set at one common
 * time t and writes the result to the transform or the colour. That time comes from the SpaceTime
 * if there is one, otherwise from the scaled or unscaled clock. Size and alpha waves replace the
 * current value instead of adding to it.
 */
namespace Zentro;

/// <summary>Moves, turns, scales and fades its object along sine waves while it is shown.</summary>
public sealed class LinearAnimator : BaseBehaviour, SpaceTime.ISensitiveComponent
{
    public sealed class Wave
    {
        public float amplitude;
        public float frequency = 1;
        public float phase;
        public float offset;
        public float velocity;

        /// <summary>
        /// The phase is in seconds and the frequency in radians per second. With offset 1,
        /// amplitude 2, frequency 1 and phase π/2, the value at time 0 is 1 + 2 · sin(π/2) = 3.
        /// </summary>
        public float At(float time) => offset + amplitude * MathF.Sin(frequency * (phase + time)) + velocity * time;
    }

    public bool localTime;
    public bool randomizeTime;
    public bool unscaledTime;
    public Vector3 rotAsix = Vector3.UnitZ;

    // A value whose wave is null isn't changed. Rotation and position waves are added to the values that the object started with.
    public Wave? rotZ;
    public Wave? sizeX;
    public Wave? sizeY;
    public Wave? posX;
    public Wave? posY;
    public Wave? alpha;

    SpaceTime? spaceTime;
    Graphic? graphic;
    Quaternion _startRotation;
    Vector3 _startPosition;
    float _elapsed;
    float timeOffset;

    public void OnChangeTime(SpaceTime? time) => spaceTime = time;

    /// <summary>
    /// Takes the current pose as the new base. If a wave has already displaced the object, that
    /// displacement becomes part of the base.
    /// </summary>
    public void Recalculate() => (_startRotation, _startPosition) = (Transform.LocalRotation, Transform.LocalPosition);

    protected override void OnCreated()
    {
        Recalculate();
        // Shifts this object's time, so that objects that read the same clock don't move in step.
        if (randomizeTime)
            timeOffset = -1000 * Chance.Value;
    }

    protected override void OnUpdate()
    {
        _elapsed += spaceTime?.Delta ?? (unscaledTime ? Time.UnscaledDelta : Time.Delta);
        var t = timeOffset + (localTime ? _elapsed : spaceTime?.AbsoluteTime ?? (unscaledTime ? Time.UnscaledNow : Time.Now));

        if (rotZ is not null)
            Transform.LocalRotation = _startRotation * Quaternion.CreateFromAxisAngle(rotAsix, float.DegreesToRadians(rotZ.At(t)));
        if ((sizeX ?? sizeY) is not null)
        {
            var scale = Transform.LocalScale;
            Transform.LocalScale = scale with { X = sizeX?.At(t) ?? scale.X, Y = sizeY?.At(t) ?? scale.Y };
        }
        if ((posX ?? posY) is not null)
        {
            var place = Transform.LocalPosition;
            // The addition binds tighter than ??, so a missing wave makes the whole sum null and
            // the axis keeps its current value.
            place.X = _startPosition.X + posX?.At(t) ?? place.X;
            place.Y = _startPosition.Y + posY?.At(t) ?? place.Y;
            Transform.LocalPosition = place;
        }
        if (alpha is not null)
        {
            spriteRenderer?.Color = spriteRenderer.Color.WithAlpha(alpha.At(t));
            Cached(ref graphic)?.Color = graphic!.Color.WithAlpha(alpha.At(t));
        }
    }
}
