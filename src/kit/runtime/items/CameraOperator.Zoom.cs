/*
 * Changes the view size by scrolling or by a two-finger pinch, and turns a tilted camera upright
 * again. Control hands the first two touches to Pinch, which shares the drag flag with one-finger
 * dragging, and OnReleaseControl starts Straightening. New sizes go through Zoom, which applies
 * the limiter.
 */
using System.Collections;

namespace Zentro;

public partial class CameraOperator
{
    const float SmallestView = 0.01f;

    float beginCameraSize = 1;
    float beginZoom = 1;

    public void ScrollControl(float scroll)
    {
        if (!allowToZoom)
            return;

        Zoom(MathF.Max(camera.viewSizeVertical + scroll, SmallestView));
        Crop();
        DebugPanel.Log("Scene ZoomH", "UI", camera.viewSizeVertical);
        DebugPanel.Log("Scene ZoomW", "UI", camera.viewSizeHorizontal);
    }

    /// <summary>Turns, zooms and moves the camera so that the world stays under both fingers.</summary>
    void Pinch(TouchData first, TouchData second)
    {
        var span = second.currentScreenPosition - first.currentScreenPosition;
        var spanBefore = span - (second.deltaScreenPosition - first.deltaScreenPosition);
        if (first is { IsBegan: true, IsOverUI: false } || second is { IsBegan: true, IsOverUI: false })
        {
            velocity = Vector2.Zero;
            beginZoom = span.Length();
            beginCameraSize = camera.viewSizeVertical;
            drag = true;
            return;
        }

        // A zero span has no direction, and its length would be a divisor below.
        if (!drag || span == Vector2.Zero || spanBefore == Vector2.Zero)
            return;

        var turn = allowToRotate ? spanBefore.Direction - span.Direction : 0;
        camera.direction += turn;
        // Fingers that began 200 pixels apart at size 5 and are now 400 apart give 200 / 400 * 5 =
        // 2.5.
        var size = MathF.Max(beginZoom / span.Length() * beginCameraSize, SmallestView);
        if (allowToZoom && Zoom(size) && DebugPanel.IsActive)
            DebugPanel.Log("Scene Zoom", "UI", size);

        if (allowToMove)
        {
            var centre = (first.currentWorldPosition + second.currentWorldPosition) / 2;
            var shifted = position - (first.deltaWorldPosition + second.deltaWorldPosition) / 2;
            position = centre + (shifted - centre).Rotate(turn) * (allowToZoom ? spanBefore.Length() / span.Length() : 1);
            Crop();
        }

        // The camera has changed, so other world points may now lie under the same screen points.
        first.currentWorldPosition = controls.ScreenToWorldPosition(first.currentScreenPosition);
        second.currentWorldPosition = controls.ScreenToWorldPosition(second.currentScreenPosition);
        // While one finger is still down, drag stays true, so Control can go on with a one-finger
        // drag.
        drag = !(first.IsComplete && second.IsComplete);
    }

    IEnumerator Straightening()
    {
        var speed = 4 * MathF.Abs(Tilt());
        while (!drag && IsAlive() && Tilt() != 0)
        {
            // Clamping 0 to the range reachable in this frame turns the camera towards upright and
            // ends at exactly 0, which the loop tests for.
            camera.direction = Math.Clamp(0, Tilt() - speed * Time.Delta, Tilt() + speed * Time.Delta);
            yield return null;
        }

        // Maps 350 degrees to -10, so the camera turns back the shorter way.
        float Tilt() => MathF.IEEERemainder(camera.direction, 360);
    }
}
