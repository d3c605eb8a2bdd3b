/*
 * Compares the transform with the values last reported, in the late update and for the chosen
 * properties alone. Since the stored value changes only with a report, slow movement adds up until
 * it is large enough to count.
 */
namespace Zentro;

/// <summary>Checks once a frame whether its object has moved, turned or changed size, and reports it.</summary>
public sealed class TransformConnector : Behaviour
{
    /// <summary>
    /// The square of a distance of 0.00001.
    /// </summary>
    const float SmallestChangeSquared = 1e-10f;

    public bool positionContorl;
    public bool rotationContorl;
    public bool scaleContorl;
    public Action? onMove;
    public Action? onRotate;
    public Action? onScale;

    Vector3 position;
    Quaternion rotation;
    Vector3 scale;

    public override void Initialize() => (position, rotation) = (Transform.Position, Transform.Rotation);

    protected override void OnLateUpdate()
    {
        if (positionContorl && Vector3.DistanceSquared(position, Transform.Position) >= SmallestChangeSquared)
        {
            position = Transform.Position;
            onMove?.Invoke();
        }
        // The dot product is the cosine of half the angle between the rotations, so this reacts
        // from about 0.16 degrees.
        if (rotationContorl && Quaternion.Dot(rotation, Transform.Rotation) <= 0.999999f)
        {
            rotation = Transform.Rotation;
            onRotate?.Invoke();
        }
        if (scaleContorl && Vector3.DistanceSquared(scale, Transform.LocalScale) >= SmallestChangeSquared)
        {
            scale = Transform.LocalScale;
            onScale?.Invoke();
        }
    }
}
