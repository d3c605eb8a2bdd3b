/*
 * Gives the start-up screens a common way to open and close. Opening activates the object. Closing
 * sets the END trigger and then calls DisableScreen, which a subclass can override to hide the
 * object later, as LoaderScreen does to let its animation finish.
 */
namespace Vexo.App;

public interface IScreen
{
    void CloseScreen();
}

/// <summary>A full-screen view that is shown while the game starts.</summary>
public abstract class UIScreen : Component, IScreen
{
    protected const string START = "Start";
    protected const string END = "End";

    bool _openOnStart;
    Animator? _screenAnimator;

    protected Animator? ScreenAnimator
    {
        get
        {
            // A missing animator isn't remembered, so the search and this error are repeated at
            // the next access.
            if ((_screenAnimator ??= this.Get<Animator>()) == null)
                VexoLog.LogError($"UIScreen: transform named '{Object.Name}' is missing '{nameof(Animator)}' component!");
            return _screenAnimator;
        }
    }

    public virtual void OpenScreen() => Object.SetActive(true);

    public virtual void ResetScreen() { }

    public void CloseScreen()
    {
        if (ScreenAnimator is not { } animator)
        {
            VexoLog.LogError("UIScreen: Missing 'screenAnimator' component!");
            return;
        }

        animator.SetTrigger(END);
        DisableScreen();
    }

    protected virtual void DisableScreen() => Object.SetActive(false);

    protected override void OnEnabled()
    {
        if (_openOnStart)
            OpenScreen();
    }
}
