namespace Zentro.Services;

/// <summary>A window of the game that replaces a phone's system window, such as the one that confirms a purchase.</summary>
public abstract class ServiceSheet : Component
{
    Animator _animator = null!;
    CanvasGroup _canvasGroup = null!;

    /// <summary>
    /// Closes the window and calls <paramref name="answer"/>. The window takes no taps during its closing animation, so that the player can
    /// answer only once.
    /// </summary>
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
