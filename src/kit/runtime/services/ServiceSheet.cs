namespace Zentro.Services;

/// <summary>A window that stands in for a sheet which a phone's service lays over the game.</summary>
public abstract class ServiceSheet : Component
{
    Animator _animator = null!;
    CanvasGroup _canvasGroup = null!;

    /// <summary>Answers once, however often it is tapped. What comes next may be tapped while the window leaves.</summary>
    protected void Leave(Action answer)
    {
        if (!_canvasGroup.BlocksTaps)
            return;

        _canvasGroup.BlocksTaps = false;
        _animator.SetTrigger("End");
        Jobs.After(_animator.ClipLength("popup-out"), Object.Destroy, this);
        answer();
    }
}
