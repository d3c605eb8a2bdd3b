using Vexo;
using Vexo.App;
using Vexo.UI;

namespace Feature.Location;

/// <summary>
/// Shown in a raid that is played automatically: a bar that fills until the game makes the player's choice. The skip button stops the bar,
/// so that the player can choose.
/// </summary>
public sealed class AutoSelectionTimer : Component
{
    VexoButton _skipButton = null!;
    Image _fillImage = null!;
    Animator _autoSelectionAnimator = null!;
    Label _loaderText = null!;
    Tween? _loaderSequence;

    public void InitAutoSelect(AppDesignDataObjects.AutoExperienceDesign design, Action callback)
    {
        _autoSelectionAnimator.SetTrigger("Start");
        _skipButton.AddListener(CloseSelectionTimer);
        _loaderText.Text = design.loaderText;
        _fillImage.FillAmount = 0;
        _loaderSequence = _fillImage.TweenFill(1, design.loadingTime).WithEase(Ease.Linear).OnEnd(callback).OnEnd(CloseSelectionTimer);
    }

    public void CloseSelectionTimer()
    {
        if (!_skipButton.Interactable)
            return;

        _skipButton.Interactable = false;
        _loaderSequence?.Kill();
        _autoSelectionAnimator.SetTrigger("End");
        Jobs.After(_autoSelectionAnimator.GetAnimationDuration("AutoSelectionUI_Outro"), Object.Destroy, this);
    }
}
