/*
 * Turns the engine's list of fingers into TouchData records and hands them to a provider. While
 * the provider is alive and in control, ControlRoutine runs Follow once per frame, which scrolls,
 * ends lost touches, begins or updates a record for each followed finger, and then passes the list
 * on. The touch callbacks fire before the provider sees the list. Completed touches stay in it for
 * that Control call and are removed right after.
 */
using System.Collections;

namespace Zentro;

public interface ITouchControlProvider
{
    void Control(List<TouchData> touches);

    void OnReleaseControl();

    bool IsAliveControls();

    bool IsControl();

    void ScrollControl(float scroll);
}

/// <summary>Follows each finger that is put down on the world. Fingers that are put down on the interface are ignored.</summary>
public sealed class TouchControl
{
    const float SettleSeconds = 0.2f;
    const float LongestClick = 0.3f;

    public readonly List<TouchData> touches = [];
    public Camera? controlCamera;
    public Action<TouchData>? onTouchBegin;
    public Action<TouchData>? onTouch;
    public Action<TouchData>? onTouchEnd;
    public Action<TouchData>? onTouchClick;
    public Action? onNonTouch;

    public int TouchCount => touches.Count;

    public bool isBegan() => Input.Touches is [{ Phase: TouchPhase.Began }, ..];

    public bool isEnded() => Input.Touches is [{ Phase: TouchPhase.Ended }, ..];

    public bool isPress() => Input.Touches.Length > 0;

    public bool isMulitouch() => Input.Touches.Length > 1;

    public Vector2 getPoint() => isPress() ? Input.Touches[0].Position : Vector2.Zero;

    public Vector2 getDeltaPoint() => isPress() ? Input.Touches[0].Delta : Vector2.Zero;

    public Vector2 getWorldPoint() => ScreenToWorldPosition(getPoint());

    /// <summary>
    /// The result is relative to the camera's parent, so moving that parent doesn't shift it.
    /// controlCamera must be set.
    /// </summary>
    public Vector2 ScreenToWorldPosition(Vector2 screen) =>
        (controlCamera!.ScreenToWorld(screen) - (controlCamera.Transform.Parent?.Position ?? Vector3.Zero)).XY;

    public IEnumerator ControlRoutine(ITouchControlProvider provider)
    {
        while (provider.IsAliveControls())
        {
            // The wait also ends when the provider dies, so that the outer loop can finish instead
            // of waiting for control that never comes.
            yield return new WaitWithDelay(() => IsInControl() || !provider.IsAliveControls(), SettleSeconds);
            while (IsInControl())
            {
                // An exception in a listener must not end all input for the rest of the level.
                Guarded.Run((self: this, provider), static call => call.self.Follow(call.provider));
                yield return null;
            }
        }

        // A time scale of 0 stops the following but leaves unfinished touches in the list.
        // CancelLostTouches sorts them out when control returns.
        bool IsInControl() => provider.IsAliveControls() && provider.IsControl() && Time.Scale != 0 && controlCamera;
    }

    void Follow(ITouchControlProvider provider)
    {
        Scroll(provider);
        // Must come before the loop over the fingers: a new press may reuse the ID of an
        // unfinished touch, which has to end first. The new touch isn't in the list yet, so it
        // can't be cancelled here.
        CancelLostTouches();
        if (!isPress())
            onNonTouch?.Invoke();
        foreach (var finger in Input.Touches)
        {
            // Null for a finger that was put down on the interface or whose touch has already
            // ended. Such a finger is skipped until its next press.
            if ((finger.Phase == TouchPhase.Began ? Begin(finger) : Followed(finger.FingerId)) is { } touch)
                Update(touch, finger);
        }

        if (touches.Count == 0)
            return;
        provider.Control(touches);
        touches.RemoveAll(static touch => touch.IsComplete);
        if (touches.Count == 0)
            provider.OnReleaseControl();
    }

    static void Scroll(ITouchControlProvider provider)
    {
        if (Input.Wheel != 0)
            provider.ScrollControl(Input.Wheel);
        if (Keyboard.IsHeld(Key.Minus))
            provider.ScrollControl(-Time.Delta);
        if (Keyboard.IsHeld(Key.Equals))
            provider.ScrollControl(Time.Delta);
    }

    // Ends touches that were cancelled, or whose finger was lifted unnoticed during a pause. Without this, the next press would continue
    // the old touch.
    void CancelLostTouches()
    {
        for (var i = 0; i < touches.Count; i++)
        {
            if (!touches[i].IsComplete && !IsStillDown(touches[i].fingerId))
                End(touches[i], canceled: true);
        }
    }

    static bool IsStillDown(int fingerId)
    {
        foreach (var finger in Input.Touches)
        {
            // Began counts as not down, because it means that the ID now belongs to a new press
            // and the earlier touch is over.
            if (finger.FingerId == fingerId)
                return finger.Phase is not (TouchPhase.Began or TouchPhase.Canceled);
        }
        return false;
    }

    TouchData? Followed(int fingerId)
    {
        foreach (var touch in touches)
        {
            if (touch.fingerId == fingerId && !touch.IsComplete)
                return touch;
        }
        return null;
    }

    TouchData? Begin(Touch finger)
    {
        if (Pointer.IsOverUi(finger.FingerId))
            return null;

        var world = ScreenToWorldPosition(finger.Position);
        var touch = new TouchData
        {
            fingerId = finger.FingerId,
            beginTime = Time.Now,
            beginScreenPosition = finger.Position,
            currentScreenPosition = finger.Position,
            beginWorldPosition = world,
            currentWorldPosition = world,
        };
        touches.Add(touch);
        onTouchBegin?.Invoke(touch);
        return touch;
    }

    void Update(TouchData touch, Touch finger)
    {
        var world = ScreenToWorldPosition(finger.Position);
        // Each delta is taken before its current position is overwritten. In the frame of the
        // press the screen delta is zero, because Begin has just stored the same position.
        touch.deltaScreenPosition = finger.Position - touch.currentScreenPosition;
        touch.currentScreenPosition = finger.Position;
        touch.deltaWorldPosition = world - touch.currentWorldPosition;
        touch.currentWorldPosition = world;
        touch.IsOverUI = Pointer.IsOverUi(finger.FingerId);
        onTouch?.Invoke(touch);

        if (finger.Phase != TouchPhase.Ended)
            return;
        // Ends the touch first, because DeltaTime is infinite until endTime is set, and then no
        // touch would count as a click.
        End(touch, canceled: false);
        if (touch.DeltaTime < LongestClick && touch.deltaScreenPosition.Length() <= Math.Min(Screen.Width, Screen.Height) / 200)
            onTouchClick?.Invoke(touch);
    }

    void End(TouchData touch, bool canceled)
    {
        touch.endTime = Time.Now;
        touch.endScreenPosition = touch.currentScreenPosition;
        touch.endWorldPosition = touch.currentWorldPosition;
        touch.IsCanceled = canceled;
        onTouchEnd?.Invoke(touch);
    }
}
