using System.Collections;
using Zentro.Analytics;

namespace Zentro;

/// <summary>A button that plays animations and sounds when it is pressed and clicked. It takes only one press at a time.</summary>
public class Button : UIBehaviour, IPointerDown, IPointerUp
{
    enum State
    {
        None,
        PressDown,
        PressUp,
        Escaped,
    }

    public const string pressDownClip = "PressDown";
    public const string successClip = "Click";
    const string restClip = "Awake";

    public readonly Signal onClick = new();

    /// <summary>The name under which the button's clicks are reported to the analytics. With an empty name, they aren't reported.</summary>
    public string eventName = "";

    ContentAnimator? animator;
    ContentSound? sound;
    State state;

    public bool interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            animator?.Rewind(value ? "Unlock" : "Lock");
        }
    } = true;

    public override void Initialize()
    {
        Cached(ref animator);
        Cached(ref sound);
    }

    public void ResetAnimation() => animator?.Rewind(restClip);

    public void SetAction(Action? action) => onClick.Set(action);

    public void NoAction() => onClick.Clear();

    public void Click()
    {
        if (!interactable)
            return;
        Announce(successClip);
        if (eventName != "")
            Analytic.Event("ButtonPress_" + eventName);
        onClick.Invoke();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (interactable && state == State.None && InputLock.GetAccess(contextTag.ID))
            Pressing().Run();
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (state != State.PressDown)
            return;
        var counts = interactable && !pointer.IsDragging && pointer.Over == Object && InputLock.GetAccess(contextTag.ID);
        state = counts ? State.PressUp : State.Escaped;
    }

    protected override void OnEnabled() => animator?.Play(restClip);

    IEnumerator Pressing()
    {
        state = State.PressDown;
        try
        {
            Announce(pressDownClip);
            while (state == State.PressDown && !IsDestroyed)
                yield return null;

            // The button's page may have been closed in the frame in which the button was released.
            if (state == State.PressUp && IsActiveAndEnabled)
                Click();
            else
                animator?.Play(restClip);

            // Waits until the click's animation has ended. The resting clip isn't waited for, because it may loop for ever.
            while (animator && animator.IsActiveAndEnabled && animator.IsPlaying() && !animator.IsPlaying(restClip))
                yield return null;
        }
        finally
        {
            state = State.None;
        }
    }

    void Announce(string moment)
    {
        sound?.Play(moment);
        animator?.Play(moment);
    }
}
