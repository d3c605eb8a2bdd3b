namespace Vexo.Play;

/// <summary>Measures how long the player holds this object down.</summary>
public sealed class LongPressDetector : Component, IPointerDown, IPointerUp
{
    float _longPressSeconds = 1;
    float _longPressThresholdSeconds = 0.25f;
    float _pressedTime;
    bool _isTracking;

    /// <summary>
    /// Raised when the player lets go while the pointer is still on the object. The argument is how many seconds they have held it, counted
    /// only up to a long press.
    /// </summary>
    public event Action<float>? onPressDetectedEvent;
    public event Action? onLongPressDetectedEvent;

    /// <summary>Raised in every frame after <see cref="GetPressThreshold"/> seconds, until the press counts as a long press.</summary>
    public event Action? onLongPressThresholdDetectedEvent;

    public float GetPressThreshold() => _longPressThresholdSeconds;

    public float GetLongPressThreshold() => _longPressSeconds;

    public void StopTracking() => _isTracking = false;

    public void OnPointerDown(PointerEvent pointer) => (_pressedTime, _isTracking) = (0, true);

    public void OnPointerUp(PointerEvent pointer)
    {
        StopTracking();
        if (pointer.Over == Object)
            onPressDetectedEvent?.Invoke(_pressedTime);
    }

    protected override void OnUpdate()
    {
        if (!_isTracking)
            return;

        _pressedTime += Time.UnscaledDelta;
        if (_pressedTime >= _longPressSeconds)
        {
            StopTracking();
            onLongPressDetectedEvent?.Invoke();
        }
        else if (_pressedTime > _longPressThresholdSeconds)
        {
            onLongPressThresholdDetectedEvent?.Invoke();
        }
    }
}
