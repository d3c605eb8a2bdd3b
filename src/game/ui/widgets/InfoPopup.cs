namespace Vexo.UI;

/// <summary>An explanation that opens inside a popup. Its owner hides it when the player has had enough of it.</summary>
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

    /// <summary>For an owner that has nothing else to do when it opens and closes.</summary>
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

    /// <summary>Also for a tap beside the panel.</summary>
    public void Close()
    {
        if (!_closeButton.Interactable)
            return;

        _closeButton.Interactable = false;
        OnInformationCloseButtonClickedEvent?.Invoke();
    }
}
