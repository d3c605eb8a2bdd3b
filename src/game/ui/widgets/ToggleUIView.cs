using Vexo.App;
using Vexo.Services.Tutorial;

namespace Vexo.UI;

/// <summary>
/// Fades a group of counters or side buttons out during an attack or a celebration, and in again afterwards. Some of them are hidden during
/// the first tutorial.
/// </summary>
public sealed class ToggleUIView : Component
{
    const float FadeSeconds = 0.5f;

    SceneObject? _starsUIView;
    SceneObject? _settingsButton;
    SceneObject? _sideButtonsContainer;

    // The signs on the coin counter, such as the red dot for a free gift. Other classes switch them on and off, so this class only makes
    // them transparent.
    CanvasGroup[] _storeSigns = [];
    CanvasGroup _canvasGroup = null!;
    Tween? _fade;

    public void ToggleOn() => OnToggleUIAlpha(true);

    public void ToggleOff() => OnToggleUIAlpha(false);

    public void OnToggleUIAlpha(bool state)
    {
        OnToggleUIInteraction(false);
        _fade?.Kill();
        _fade = _canvasGroup.TweenAlpha(state ? 1 : 0, FadeSeconds).OnEnd(() => OnToggleUIInteraction(state));
    }

    // This doesn't set the group's Interactable, because its buttons would turn grey during every fade.
    public void OnToggleUIInteraction(bool state) => _canvasGroup.BlocksTaps = state && !TutorialService.IsFtueRunning;

    public void OnToggleTopUIElementsActive(bool state)
    {
        state &= !TutorialService.IsFtueRunning;
        _starsUIView?.SetActive(state);
        _settingsButton?.SetActive(state);
        _sideButtonsContainer?.SetActive(state);
        foreach (var sign in _storeSigns)
            sign.Alpha = state ? 1 : 0;
    }

    protected override void OnCreated()
    {
        _canvasGroup = this.GetOrAdd<CanvasGroup>();
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += OnLoadingCompleted;
        TutorialService.TutorialCompleteEvent += OnTutorialComplete;
    }

    protected override void OnEnabled()
    {
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent += ToggleOn;
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOffEvent += ToggleOff;
    }

    protected override void OnDisabled()
    {
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOnEvent -= ToggleOn;
        VexoEventSystem.LocationEvents.OnToggleLocationViewUIOffEvent -= ToggleOff;
    }

    protected override void OnDestroyed()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent -= OnLoadingCompleted;
        TutorialService.TutorialCompleteEvent -= OnTutorialComplete;
    }

    void OnLoadingCompleted()
    {
        ToggleOn();
        OnToggleTopUIElementsActive(true);
    }

    void OnTutorialComplete(string tutorial)
    {
        if (tutorial != TutorialService.FTUE_TUTORIAL)
            return;

        OnToggleTopUIElementsActive(true);
        OnToggleUIInteraction(true);
    }
}
