/*
 * Blends scenery between a bottom and a top pose according to where it stands in the camera's
 * view. LevelMapLocationBody calls Initialize when its section enters the space, which subscribes
 * to the camera's moves. Each move measures the height, turns it into an eased share and passes
 * that to Pose, which changes only the channels that are switched on.
 */
namespace ZMatchThree.Seasons;

/// <summary>Moves, turns, scales and tints a part of the map's scenery, depending on its height on the screen.</summary>
public sealed class ParallaxTweenAnimator : BaseBehaviour, ILevelMapLocationComponent
{
    /// <summary>The object whose height on the screen counts. If it is null, this object's own height counts.</summary>
    public Transform? pivot;

    public float top = 1;
    public float bottom;
    public bool clamped = true;
    public EasingFunctions.Easing easing;
    public bool position;
    public Vector3 topPosition;
    public Vector3 bottomPosition;
    public bool rotation;
    public float topRotation;
    public float bottomRotation;
    public bool scale;
    public Vector3 topScale = Vector3.One;
    public Vector3 bottomScale = Vector3.One;
    public bool color;
    public Color topColor;
    public Color bottomColor;

    SpaceCamera? spaceCamera;

    public void Initialize(LiveContext context)
    {
        // Unsubscribes from the former camera before the field changes, so a second call doesn't
        // leave two subscriptions.
        OnDisabled();
        spaceCamera = context.Get<SpaceCamera>();
        OnEnabled();
    }

    public void OnCameraMove(Vector2 cameraPosition)
    {
        if (spaceCamera?.camera is not { } view)
            return;

        var height = view.WorldToViewport((pivot ? pivot : Transform).Position).Y;
        // With bottom 0.2 and top 0.8, a height of 0.5 gives 0.5 before easing. Top may lie below
        // bottom, and equal values give 0 instead of a division by zero.
        var share = easing.Evaluate(top == bottom ? 0 : Math.Clamp((height - bottom) / (top - bottom), 0, 1));
        // Other easings may leave the range 0 to 1, and position and scale then get that share as
        // it is.
        Pose(clamped && easing == EasingFunctions.Easing.Linear ? Math.Clamp(share, 0, 1) : share);
        if (color)
            spriteRenderer?.Color = Color.Lerp(bottomColor, topColor, Math.Clamp(share, 0, 1));
    }

    public void ApplyTop() => Pose(1);

    public void ApplyBottom() => Pose(0);

    public void SetTopFromCurrent() => Remember(ref topPosition, ref topRotation, ref topScale);

    public void SetBottomFromCurrent() => Remember(ref bottomPosition, ref bottomRotation, ref bottomScale);

    public void Inverse()
    {
        (topPosition, bottomPosition) = (bottomPosition, topPosition);
        (topRotation, bottomRotation) = (bottomRotation, topRotation);
        (topScale, bottomScale) = (bottomScale, topScale);
    }

    protected override void OnEnabled()
    {
        // Being enabled before Initialize has no effect, because Initialize calls this method
        // again once it has the camera.
        if (!spaceCamera)
            return;

        spaceCamera.onMove += OnCameraMove;
        // Sets the pose at once instead of waiting for the next camera move.
        OnCameraMove(spaceCamera.position);
    }

    protected override void OnDisabled() => spaceCamera?.onMove -= OnCameraMove;

    void Pose(float share)
    {
        if (position)
            Transform.LocalPosition = Vector3.Lerp(bottomPosition, topPosition, share);
        // The remainder picks the shorter turn: from 10 to 350 it is -20, not 340.
        if (rotation)
            Transform.LocalAngle = bottomRotation + MathF.IEEERemainder(topRotation - bottomRotation, 360) * Math.Clamp(share, 0, 1);
        if (scale)
            Transform.LocalScale = Vector3.Lerp(bottomScale, topScale, share);
    }

    void Remember(ref Vector3 place, ref float angle, ref Vector3 size)
    {
        // A channel that is switched off keeps its stored value.
        place = position ? Transform.LocalPosition : place;
        angle = rotation ? Transform.LocalAngle : angle;
        size = scale ? Transform.LocalScale : size;
    }
}
