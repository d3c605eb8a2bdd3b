using Vexo.App;

namespace Vexo.UI;

/// <summary>
/// Shows a copy of the player's own row at the upper or lower edge of a list while the row itself is scrolled out beyond that edge.
/// </summary>
public sealed class StickyLeaderBoard : Component
{
    /// <summary>The ScrollView of the list. If the template doesn't set it, it is looked for in this object and its parents.</summary>
    ScrollView? _myScrollView;
    UiRect? _targetChild;
    SceneObject _fixedLocalPlayerFrame = null!;
    Vector2 _lowerPlace;

    /// <param name="frame">The copy of the player's row. Its place in the template is the lower edge of the list.</param>
    public StickyLeaderBoard WithStickyFrame(SceneObject frame) =>
        this.With(() => (_fixedLocalPlayerFrame, _lowerPlace) = (frame, frame.Rect.AnchoredPosition));

    public void InitStickyLeaderBoard(Transform ownRow)
    {
        _targetChild = ownRow.Object.Rect;
        _myScrollView ??= this.GetInParent<ScrollView>()!;
        _myScrollView.Scrolled.Remove(PlaceFrame);
        _myScrollView.Scrolled.Add(PlaceFrame);
        Layout.Now(_myScrollView.Rect);
        PlaceFrame();
    }

    public void HideStickyFixedPanel() => _fixedLocalPlayerFrame.SetActive(false);

    protected override void OnRectChanged() => PlaceFrame();

    protected override void OnDestroyed() => _myScrollView?.Scrolled.Remove(PlaceFrame);

    void PlaceFrame()
    {
        if (_targetChild == null)
            return;

        var frame = _fixedLocalPlayerFrame.Rect;
        frame.AnchoredPosition = _lowerPlace;
        var (row, lower) = (HeightInList(_targetChild), HeightInList(frame));
        var upper = 2 * _myScrollView!.Rect.Area.Center.Y - lower;
        if (row > upper)
            frame.AnchoredPosition += new Vector2(0, upper - lower);
        _fixedLocalPlayerFrame.SetActive(row < lower || row > upper);
    }

    float HeightInList(UiRect rect) => _myScrollView!.Transform.ToLocal(rect.WorldCenter).Y;
}
