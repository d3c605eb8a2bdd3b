/*
 * Turns one-finger drags and two-finger pinches into a camera position, velocity and angle.
 * Control chooses by the number of touches: one goes to Drag, while two or more go to Pinch, which
 * reads the first two and needs a camera. Drag changes only position and velocity, but Pinch also
 * writes to the camera. Both share the drag flag: a touch must begin off the UI to set it, and
 * until then movement is ignored.
 */
namespace Vexo.Play;

// Moves and zooms the camera by touch, if a touch control uses this object as its provider. In the game none does, so the camera stays
// where it is.
public sealed partial class Tester : ITouchControlProvider
{
    public TouchControl control = new();
    public bool allowToRotate = true;
    public bool allowToZoom = true;
    public bool allowToMove = true;

    float beginCameraSize = 1;
    float beginZoom = 1;
    bool drag;

    public Vector2 position { get; private set; }
    public Vector2 velocity { get; private set; }
    public float direction { get; private set; }

    public bool IsControl() => true;

    public bool IsAliveControls() => true;

    public void OnReleaseControl() { }

    public void ScrollControl(float scroll) { }

    public void Control(List<TouchData> touches)
    {
        if (touches is [var touch])
            Drag(touch);
        else if (touches is [var first, var second, ..] && control.controlCamera is { } camera)
            Pinch(first, second, camera);
    }

    void Drag(TouchData touch)
    {
        if (touch is { IsBegan: true, IsOverUI: false })
            (velocity, drag) = (Vector2.Zero, true);
        if (!drag)
            return;

        drag = !touch.IsComplete;
        if (!allowToMove)
            return;

        // The position moves against the finger: a world delta of (2, 0) takes 2 from X.
        position -= touch.deltaWorldPosition;
        touch.currentWorldPosition -= touch.deltaWorldPosition;
        if (touch.IsComplete && Time.Delta > 0)
            velocity = -0.5f * touch.deltaWorldPosition / Time.Delta;
    }

    void Pinch(TouchData first, TouchData second, Camera camera)
    {
        var span = second.currentScreenPosition - first.currentScreenPosition;
        var spanBefore = span - (second.deltaScreenPosition - first.deltaScreenPosition);
        if (first is { IsBegan: true, IsOverUI: false } || second is { IsBegan: true, IsOverUI: false })
        {
            velocity = Vector2.Zero;
            beginZoom = span.Length();
            beginCameraSize = camera.HalfHeight;
            drag = true;
            position = camera.Transform.LocalPosition.XY;
            return;
        }

        // A span of zero length has no direction, and the zoom below divides by the length.
        if (!drag || span == Vector2.Zero || spanBefore == Vector2.Zero)
            return;

        var turn = allowToRotate ? spanBefore.Direction - span.Direction : 0;
        direction += turn;
        camera.Transform.LocalAngle += turn;
        // The size follows from the start of the pinch, so rounding errors don't add up: a half
        // height of 5 becomes 2.5 when the fingers go from 100 to 200 apart.
        if (allowToZoom && beginZoom > 0)
            camera.HalfHeight = beginCameraSize * beginZoom / span.Length();

        if (allowToMove)
        {
            var centre = (first.currentWorldPosition + second.currentWorldPosition) / 2;
            var shifted = position - (first.deltaWorldPosition + second.deltaWorldPosition) / 2;
            position = centre + (shifted - centre).Rotate(turn) * (allowToZoom ? spanBefore.Length() / span.Length() : 1);
            camera.Transform.LocalPosition = position.XYZ;
        }

        first.currentWorldPosition = control.ScreenToWorldPosition(first.currentScreenPosition);
        second.currentWorldPosition = control.ScreenToWorldPosition(second.currentScreenPosition);
        // One finger that stays down keeps the flag, so Drag can go on without a new beginning.
        drag = !(first.IsComplete && second.IsComplete);
    }
}
