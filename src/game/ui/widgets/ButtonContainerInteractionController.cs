using Vexo.Play;

namespace Vexo.UI;

/// <summary>Makes the buttons inside its object ignore taps while the board is busy.</summary>
public sealed class ButtonContainerInteractionController : Component
{
    CanvasGroup _canvasGroup = null!;

    protected override void OnEnabled()
    {
        _canvasGroup = this.GetOrAdd<CanvasGroup>();
        MatchManager.ToggleUIInteractionEvent += Toggle;
    }

    protected override void OnDisabled() => MatchManager.ToggleUIInteractionEvent -= Toggle;

    void Toggle(bool takesTaps) => _canvasGroup.BlocksTaps = takesTaps;
}
