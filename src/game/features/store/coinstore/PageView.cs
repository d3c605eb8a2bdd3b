namespace Feature.CoinStore;

/// <summary>
/// Shows pages side by side. The player turns them by dragging sideways. Dragging up or down scrolls the list that contains the pages.
/// </summary>
public sealed class PageView : Component, IDragBegin, IDrag, IDragEnd
{
    const float SnapSeconds = 0.3f;
    const float WayToTellDirection = 10;
    const float ShareThatTurns = 0.1f;
    const float GiveBeyondTheEnds = 0.3f;

    UiRect _pages = null!;
    Toggle _togglePrefab = null!;
    Transform _toggleParent = null!;
    Toggle[] _markers = [];
    ScrollView? _list;
    Tween? _snap;
    Vector2 _from;
    float _pagesFrom;
    Direction _direction;

    enum Direction { Unknown, Sideways, Upright }

    public int Page { get; private set; }

    float Width => Rect.Size.X;

    /// <summary>Prepares the pages that were added. If there is only one, it has no markers and can't be dragged.</summary>
    public void SetUp()
    {
        var count = _pages.ChildCount;
        Object.SetActive(count > 0);
        Vexo.Utils.DestroyChildren(_toggleParent).Object.SetActive(count > 1);
        _markers = [.. Enumerable.Range(0, count).Select(CreateMarker)];
        TurnTo(Page);
    }

    public void OnDragBegin(PointerEvent pointer) => (_from, _direction) = (pointer.In(Transform), Direction.Unknown);

    public void OnDrag(PointerEvent pointer)
    {
        var way = pointer.In(Transform) - _from;
        if (_direction == Direction.Unknown && way.Length() >= WayToTellDirection)
            Begin(pointer, isSideways: Math.Abs(way.X) > Math.Abs(way.Y) && _markers.Length > 1);
        if (_direction == Direction.Upright)
            _list?.OnDrag(pointer);
        if (_direction != Direction.Sideways)
            return;

        var wanted = _pagesFrom + way.X;
        var allowed = Math.Clamp(wanted, (1 - _markers.Length) * Width, 0);
        _pages.AnchoredPosition = _pages.AnchoredPosition with { X = float.Lerp(allowed, wanted, GiveBeyondTheEnds) };
    }

    public void OnDragEnd(PointerEvent pointer)
    {
        if (_direction == Direction.Upright)
            _list?.OnDragEnd(pointer);
        if (_direction != Direction.Sideways)
            return;

        // A drag also ends when the window is resized, and the pointer's position is useless then. So this uses the position of the pages.
        var share = (_pagesFrom - _pages.AnchoredPosition.X) / Width;
        TurnTo(Math.Abs(share) < ShareThatTurns ? Page : Page + Math.Sign(share));
    }

    protected override void OnStart() => _list = Transform.Parent.GetInParent<ScrollView>();

    void Begin(PointerEvent pointer, bool isSideways)
    {
        (_direction, _pagesFrom) = (isSideways ? Direction.Sideways : Direction.Upright, _pages.AnchoredPosition.X);
        if (isSideways)
            _snap?.Kill();
        else
            _list?.OnDragBegin(pointer);
    }

    Toggle CreateMarker(int page)
    {
        var marker = _togglePrefab.Instantiate(_toggleParent);
        marker.Changed.Add(_ => TurnTo(page));
        return marker;
    }

    void TurnTo(int page)
    {
        Page = Math.Clamp(page, 0, Math.Max(_markers.Length - 1, 0));
        foreach (var (index, marker) in _markers.Index())
            marker.SetSilently(index == Page);
        _snap?.Kill();
        _snap = _pages.TweenAnchoredPosition(_pages.AnchoredPosition with { X = -Page * Width }, SnapSeconds).WithEase(Ease.OutCubic);
    }
}
