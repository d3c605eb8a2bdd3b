namespace Zentro.Services;

/// <summary>A window that stands in for a sheet which a phone's service lays over the game.</summary>
public abstract class ServiceSheet : Component
{
    Animator _animator = null!;
    CanvasGroup _canvasGroup = null!;

    /// <summary>False if it is leaving already. What comes next may be tapped meanwhile.</summary>
    protected bool Leave()
    {
        if (!_canvasGroup.BlocksTaps)
            return false;

        _canvasGroup.BlocksTaps = false;
        _animator.SetTrigger("End");
        Jobs.After(_animator.ClipLength("popup-out"), Object.Destroy, this);
        return true;
    }
}
