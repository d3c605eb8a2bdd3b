namespace Vexo.UI;

/// <summary>
/// The last object in a list. Each time it comes near the screen it raises an event once, so that more rows can be loaded.
/// </summary>
public sealed class ScrollViewReachedEndDetector : Component
{
    Camera _camera = null!;

    event Action? OnScrollViewReachedEndEvent;

    public bool IsVisible { get; private set; }

    public void Register(Action action) => OnScrollViewReachedEndEvent = OnScrollViewReachedEndEvent - action + action;

    protected override void OnStart() => _camera = Referencer.Instance._popupCanvas.Camera ?? Referencer.Instance._mainCamera;

    protected override void OnUpdate()
    {
        var wasVisible = IsVisible;
        IsVisible = _camera.WorldToViewport(Transform.Position) is { X: >= -0.5f and <= 1.5f, Y: >= -0.2f and <= 1.5f };
        if (IsVisible && !wasVisible)
            OnScrollViewReachedEndEvent?.Invoke();
    }
}
