namespace Vexo.UI;

/// <summary>
/// An explanation that opens inside a popup. When the player closes it, an event is raised, and the owner of the explanation hides it.
/// </summary>
public class InfoPopup : Component
{
    VexoButton _closeButton = null!;
    Animator _animator = null!;
    CanvasGroup _canvasGroup = null!;

    public event Action? OnInformationCloseButtonClickedEvent;

    public void Initialize()
    {
        _animator = this.Get<Animator>()!;
        _canvasGroup = this.Get<CanvasGroup>()!;
        _closeButton.AddListener(Close);
    }

    /// <summary>
    /// Sets the explanation up for an owner that has nothing else to do: the given button opens it, and its own close button hides it.
    /// </summary>
    public void InitializeWith(VexoButton infoButton)
    {
        Initialize();
        OnInformationCloseButtonClickedEvent += () => TogglePopup(false);
        infoButton.AddListener(() => TogglePopup(true));
    }

    public virtual void TogglePopup(bool state)
    {
        if (state)
            Object.SetActive(true);
        _animator.SetTrigger(state ? "Start" : "End");
        _closeButton.Interactable = _canvasGroup.BlocksTaps = _canvasGroup.Interactable = state;
    }

    /// <summary>Called when the player presses the close button or taps beside the panel.</summary>
    public void Close()
    {
        if (!_closeButton.Interactable)
            return;

        _closeButton.Interactable = false;
        OnInformationCloseButtonClickedEvent?.Invoke();
    }
}
