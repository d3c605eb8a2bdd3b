namespace Vexo.UI;

/// <summary>Shows a fixed copy of the player's own row while the real one is scrolled out below it.</summary>
public sealed class StickyLeaderBoard : Component
{
    ScrollView _myScrollView = null!;
    Transform? _targetChild;
    SceneObject _fixedLocalPlayerFrame = null!;

    public StickyLeaderBoard WithStickyFrame(SceneObject frame)
    {
        _fixedLocalPlayerFrame = frame;
        return this;
    }

    public void InitStickyLeaderBoard(Transform ownRow)
    {
        _targetChild = ownRow;
        _myScrollView.Scrolled.Remove(OnScrolled);
        _myScrollView.Scrolled.Add(OnScrolled);
    }

    public void HideStickyFixedPanel() => _fixedLocalPlayerFrame.SetActive(false);

    protected override void OnDestroyed() => _myScrollView.Scrolled.Remove(OnScrolled);

    void OnScrolled()
    {
        if (_targetChild != null)
            _fixedLocalPlayerFrame.SetActive(_targetChild.Position.Y < _fixedLocalPlayerFrame.Transform.Position.Y);
    }
}

/// <summary>Stands at the end of a list, and tells once each time that it comes near the screen, so that more can be loaded.</summary>
public sealed class ScrollViewReachedEndDetector : Component
{
    Camera _camera = null!;
    Action? _onScrollViewReachedEndEvent;

    public bool IsVisible { get; private set; }

    public void Register(Action action) => _onScrollViewReachedEndEvent = _onScrollViewReachedEndEvent - action + action;

    protected override void OnStart() => _camera = Referencer.Instance._popupCanvas.Camera ?? Referencer.Instance._mainCamera;

    protected override void OnUpdate()
    {
        var wasVisible = IsVisible;
        IsVisible = _camera.WorldToViewport(Transform.Position) is { X: >= -0.5f and <= 1.5f, Y: >= -0.2f and <= 1.5f };
        if (IsVisible && !wasVisible)
            _onScrollViewReachedEndEvent?.Invoke();
    }
}
