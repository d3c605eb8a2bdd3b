namespace Vexo.UI;

/// <summary>
/// An explanation that opens inside a popup. Its close button only raises an event: a listener has to hide the explanation.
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

    /// <summary>Sets the explanation up so that <paramref name="infoButton"/> opens it and the close button hides it.</summary>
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

    /// <summary>Called when the player presses the close button or taps beside the explanation.</summary>
    public void Close()
    {
        if (!_closeButton.Interactable)
            return;

        _closeButton.Interactable = false;
        OnInformationCloseButtonClickedEvent?.Invoke();
    }
}
