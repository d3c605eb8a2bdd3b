/*
 * Holds the state of one touch, which TouchControl fills in: the begin values at the press, the
 * current and delta values in each followed frame, the end values at the release or cancellation.
 */
namespace Zentro;

/// <summary>The touch of one finger, from press to release.</summary>
public sealed class TouchData
{
    public int fingerId;
    public float? beginTime;
    public float? endTime;
    public bool IsCanceled;
    public bool IsOverUI;

    public Vector2? beginScreenPosition;
    public Vector2 currentScreenPosition;
    public Vector2? endScreenPosition;
    public Vector2 deltaScreenPosition;

    public Vector2? beginWorldPosition;
    public Vector2 currentWorldPosition;
    public Vector2? endWorldPosition;
    public Vector2 deltaWorldPosition;

    public Vector2? completeDeltaScreenPosition => endScreenPosition - beginScreenPosition;
    public Vector2? completeDeltaWorldPosition => endWorldPosition - beginWorldPosition;

    public bool IsComplete => beginTime.HasValue && endTime.HasValue;
    /// <summary>
    /// Infinite while either time is missing, so an unfinished touch never passes a test for a
    /// short press.
    /// </summary>
    public float DeltaTime => endTime - beginTime ?? float.PositiveInfinity;
    public bool IsBegan => beginTime == Time.Now;
    public bool IsChanged => deltaScreenPosition != Vector2.Zero;
}
