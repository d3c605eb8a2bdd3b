using Vexo.App;

namespace Vexo.UI;

/// <summary>The game's usual button, with an animation and a sound for a click.</summary>
public class VexoButton : UiButton
{
    public const string DefaultClickSound = "VexoButtonClickEffect";

    const string PRESS = "Press";

    protected Animator? _buttonAnimator;
    protected bool _playClickAnimation = true;

    Color _enabledColor = Color.White;
    Color _disabledColor = new Color32(128, 128, 128);
    string overrideClickSound = "";

    public void AddListener(Action? action, bool resetButton = false)
    {
        if (resetButton)
            RemoveAllListeners();
        Clicked.Add(() =>
        {
            if (_playClickAnimation)
                PlayClickAnimation();
            action?.Invoke();
            PlayClickSound();
        });
    }

    public void RemoveAllListeners() => Clicked.Clear();

    public void OverrideClickSound(string? soundName)
    {
        if (!string.IsNullOrEmpty(soundName))
            overrideClickSound = soundName;
    }

    public virtual void PlayClickSound() => SoundManager.PlaySound(overrideClickSound.Length > 0 ? overrideClickSound : DefaultClickSound);

    // A button without an animator of its own uses its popup's animator, which has no trigger "Press".
    public virtual void PlayClickAnimation()
    {
        if (_buttonAnimator != null && _buttonAnimator.Parameters.Any(parameter => parameter.Name == PRESS))
            PlayButtonAnimation(PRESS);
    }

    public void PlayButtonAnimation(string trigger)
    {
        if (_buttonAnimator != null)
            _buttonAnimator.SetTrigger(trigger);
    }

    public virtual void ToggleButtonInteraction(bool state)
    {
        Interactable = state;
        OnStateChanged(state ? ControlState.Normal : ControlState.Disabled);
    }

    /// <summary>
    /// Opens the popup. The button is switched off until the popup has closed or failed, so that a second tap can't open it twice.
    /// </summary>
    public void Open(GetPopupCommand command)
    {
        ToggleButtonInteraction(false);
        command.WithWaitingPlayer().WithEndedCallback(() => ToggleButtonInteraction(true)).Execute();
    }

    public void SetDisableColor(Color color) => _disabledColor = color;

    protected override void OnCreated() => _buttonAnimator ??= this.GetInParent<Animator>();

    protected override void OnStateChanged(ControlState state)
    {
        if (Target != null && state is ControlState.Normal or ControlState.Disabled)
            Target.Color = state == ControlState.Normal ? _enabledColor : _disabledColor;
    }
}
