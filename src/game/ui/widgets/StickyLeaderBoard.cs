namespace Vexo.UI;

/// <summary>Shows a fixed copy of the player's own row while the real one is scrolled out below it.</summary>
public sealed class StickyLeaderBoard : Component
{
    /// <summary>The one on or above this object, if left out.</summary>
    ScrollView? _myScrollView;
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
        _myScrollView ??= this.GetInParent<ScrollView>()!;
        _myScrollView.Scrolled.Remove(OnScrolled);
        _myScrollView.Scrolled.Add(OnScrolled);
    }

    public void HideStickyFixedPanel() => _fixedLocalPlayerFrame.SetActive(false);

    protected override void OnDestroyed() => _myScrollView?.Scrolled.Remove(OnScrolled);

    void OnScrolled()
    {
        if (_targetChild != null)
            _fixedLocalPlayerFrame.SetActive(_targetChild.Position.Y < _fixedLocalPlayerFrame.Transform.Position.Y);
    }
}
