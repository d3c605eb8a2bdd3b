/*
 * Turns touches into camera movement, with a limiter that can bound position and view size. Once a
 * SpaceCamera is found in the context, TakeOver connects it and starts the touch routine; until
 * then camera and controls are null. Control changes this item's own position and sets the crop
 * flag, and UpdateFrame then lets Crop limit that position and copy it to the camera. While drag
 * is false, UpdateFrame also applies the fling velocity and the limiter's pull back inside.
 */
using System.Collections;

namespace Zentro;

/// <summary>
/// Lets the player drag, fling and zoom the camera of a game world (<see cref="Space"/>) within limits. It also creates the world's
/// <see cref="TouchControl"/>.
/// </summary>
public partial class CameraOperator : SpacePhysicalItem, ISelfUpdate, ITouchControlProvider
{
    const float AllowedOffset = 2;
    const float Friction = 3;
    const float LongestClick = 0.2f;

    public bool allowToRotate = true;
    public bool allowToZoom = true;
    public bool allowToMove = true;
    public bool allowToControl = true;

    bool crop;
    bool drag;

    public TouchControl controls { get; private set; } = null!;
    public SpaceCamera camera { get; private set; } = null!;

    /// <summary>
    /// Assign it before the item joins its space, because Initialize and SetupCamera are called
    /// only from OnAddToSpace and TakeOver.
    /// </summary>
    public CameraOperatorLimiter? limiter
    {
        get;
        set
        {
            field = value;
            value?.cameraOperator = this;
        }
    }

    Vector2 ViewSize => 2 * new Vector2(camera.viewSizeHorizontal, camera.viewSizeVertical);

    public override void OnAddToSpace(Space space)
    {
        base.OnAddToSpace(space);
        limiter?.Initialize(space);
        context.Catch<SpaceCamera>(TakeOver);
    }

    /// <summary>
    /// Returns true only if the view size really changed, so a disabled camera gives false.
    /// </summary>
    public bool Zoom(float size) => camera.Zoom(limiter?.CropZoom(size) ?? size);

    public void Crop()
    {
        if (allowToMove)
        {
            CropPosition();
            camera.position = position;
        }
        crop = false;
    }

    public bool IsControl() => enabled && allowToControl;

    public bool IsAliveControls() => true;

    public void OnReleaseControl()
    {
        drag = false;
        if (allowToRotate)
            Straightening().Run();
    }

    public void Control(List<TouchData> touches)
    {
        if (touches is [var first, var second, ..])
            Pinch(first, second);
        // Three or more touches have already been handled as a pinch of the first two, so only a
        // single touch goes on.
        if (touches is not [var touch])
            return;

        if (touch is { IsBegan: true, IsOverUI: false })
        {
            velocity = Vector2.Zero;
            drag = true;
        }
        // A touch that began over the UI never set drag, so its later moves are ignored here.
        if (!drag)
            return;

        if (allowToMove)
        {
            // Moves the camera so that the world stays under the finger.
            position -= touch.deltaWorldPosition;
            touch.currentWorldPosition -= touch.deltaWorldPosition;
            crop = true;
        }
        if (touch.IsComplete)
            Release(touch);
    }

    public void UpdateFrame(Updater updater)
    {
        if (camera is null)
            return;

        if (DebugPanel.IsActive)
            DebugPanel.Log("Camera Velocity", "Space", velocity);
        if (!drag && limiter is not null)
            SpringBack(limiter);
        if (!drag && velocity != Vector2.Zero)
        {
            // Friction takes 3 units per second off the speed each second, so a fling at 6 lasts
            // about 2 seconds.
            velocity = EngineMath.MoveTowards(velocity, Vector2.Zero, Friction * time.Delta);
            position += velocity * time.Delta;
            crop = true;
        }
        if (crop)
            Crop();
    }

    /// <summary>Moves the camera to a position and a view size. A negative <paramref name="zoom"/> keeps the current size.</summary>
    public IEnumerator ShowPositionLogic(Vector2 position, float zoom, float duration, EasingFunctions.Easing easing)
    {
        velocity = Vector2.Zero;
        var (from, fromZoom) = (this.position, camera.viewSizeVertical);
        zoom = zoom < 0 ? fromZoom : limiter?.CropZoom(zoom) ?? zoom;

        // The lower bound on duration avoids a division by zero. The loop stops without showing
        // the end point exactly, which is why Show(1) follows.
        for (var t = 0f; t < 1; t += time.Delta / MathF.Max(duration, 1e-5f))
        {
            Show(EasingFunctions.Evaluate(easing, t));
            yield return null;
        }
        Show(1);

        void Show(float share)
        {
            // Both positions must change together, or the next Crop would put the camera back at
            // this item's old position.
            camera.position = this.position = Vector2.Lerp(from, position, share);
            camera.Zoom(float.Lerp(fromZoom, zoom, share));
        }
    }

    void TakeOver(SpaceCamera found)
    {
        camera = found;
        controls = new TouchControl { controlCamera = found.camera };
        context.SetArgument(controls);
        controls.ControlRoutine(this).Run(space.coroutine, order: SpaceCamera.UPDATE_ORDER - 1);

        limiter?.SetupCamera(found);
        Zoom(found.viewSizeVertical);
        Crop();
        // Crop copies the position only if moving is allowed, so this places the camera in the
        // other case too.
        found.position = position;
    }

    void Release(TouchData touch)
    {
        drag = false;
        // The camera flies on at half the finger's speed, in the opposite direction: 0.1 units in
        // 0.02 seconds give a velocity of -2.5.
        if (allowToMove && Time.Delta > 0)
            velocity = -0.5f * touch.deltaWorldPosition / Time.Delta;
        // A click must be short and may move at most 5% of the screen height, which is 54 pixels
        // of 1080. If the completed distance is null, the comparison is false and there is no
        // click.
        if (touch is { IsCanceled: false, DeltaTime: < LongestClick, IsOverUI: false }
            && touch.completeDeltaScreenPosition?.Length() <= 0.05f * Screen.Height)
            space.clickables.Click(touch.currentWorldPosition);
    }

    void SpringBack(CameraOperatorLimiter limits)
    {
        var outside = limits.GetOffset(position, ViewSize);
        // The pull weakens with distance: 1 unit outside aims for a speed of 3 back inwards, 2
        // units for a speed of 2.
        if (outside != Vector2.Zero)
            velocity = EngineMath.MoveTowards(velocity, -outside.WithMagnitude(4 - outside.Length()), 10 * time.Delta);

        var size = camera.viewSizeVertical;
        // The cap of 1 keeps a long frame from overshooting the target size.
        camera.Zoom(float.Lerp(size, limits.GetZoomTarget(size), MathF.Min(4 * Time.Delta, 1)));
        crop = true;
    }

    void CropPosition()
    {
        if (limiter is null || !limiter.CropPosition(position, out var cropped, ViewSize, AllowedOffset))
            return;

        // A positive product means that the velocity points further out on that axis. At X 12,
        // cropped to 10, a velocity of 3 is stopped but -3 is kept. This must be computed before
        // position is overwritten.
        var outward = (position - cropped) * velocity;
        velocity = new Vector2(outward.X > 0 ? 0 : velocity.X, outward.Y > 0 ? 0 : velocity.Y);
        position = cropped;
    }
}

/// <summary>
/// Supplies the limits that CameraOperator applies. CropZoom bounds a requested size at once, while
/// GetOffset and GetZoomTarget are asked in each frame without a drag and steer a gradual return.
/// </summary>
public abstract class CameraOperatorLimiter
{
    public CameraOperator? cameraOperator { get; internal set; }
    public SpaceCamera? camera => cameraOperator ? cameraOperator.camera : null;

    public virtual void Initialize(Space space)
    {
    }

    /// <summary>
    /// The caller uses the cropped position only if this returns true.
    /// </summary>
    public abstract bool CropPosition(Vector2 position, out Vector2 cropped, Vector2 viewSize, float allowedOffset);

    /// <summary>How far the view reaches beyond the limits.</summary>
    public abstract Vector2 GetOffset(Vector2 position, Vector2 viewSize);

    public abstract float CropZoom(float zoom);

    public abstract float GetZoomTarget(float zoom);

    public abstract void SetupCamera(SpaceCamera camera);
}
