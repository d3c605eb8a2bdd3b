using Vexo.UI;

namespace Feature.CollectionsAlbum;

/// <summary>A tab above the pages of the album. It only reports a click; the album popup decides which tab is highlighted.</summary>
public sealed class AlbumTabButton : Component
{
    const string UNPRESS = "Unpress";
    const string SELECT = "Select";
    const string SELECTED = "Selected";

    VexoButton _button = null!;
    Animator _animator = null!;
    TabState _tabState = TabState.UnSelected;

    public event Action<AlbumTabButton>? OnTabClickedEvent;

    /// <summary>
    /// <see cref="Select"/> highlights the tab with an animation after a click. <see cref="Selected"/> shows it highlighted when the album
    /// opens.
    /// </summary>
    public enum TabState { NONE, Select, UnSelected, Selected }

    public void Initialize() => _button.AddListener(() => OnTabClickedEvent?.Invoke(this));

    public void SetState(TabState state)
    {
        if (state != _tabState && state != TabState.NONE)
            _animator.SetTrigger(state switch { TabState.Select => SELECT, TabState.Selected => SELECTED, _ => UNPRESS });
        _tabState = state;
    }
}
