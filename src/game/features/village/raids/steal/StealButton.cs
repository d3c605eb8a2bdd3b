using Vexo.UI;

namespace Feature.Location;

/// <summary>A button that the player can press once in a steal: a hiding place on the beach, or one of the vault's buttons.</summary>
public abstract class StealButton : Component
{
    protected VexoButton _button = null!;
    protected Animator _animator = null!;

    Action<StealButton, bool>? _clickCallback;

    public int Index { get; private set; } = -1;

    public void SetIndex(int index) => Index = index;

    /// <param name="callback">Called at a press. The second argument is true if the press was automatic.</param>
    public void SetButtonCallback(Action<StealButton, bool> callback)
    {
        _clickCallback = callback;
        _button.AddListener(() => OnPress(isAutomaticOpen: false), resetButton: true);
    }

    public void OnPress(bool isAutomaticOpen)
    {
        if (IsEnabled())
            _clickCallback?.Invoke(this, isAutomaticOpen);
    }

    public bool IsEnabled() => _button.Interactable;

    public void ToggleInteraction(bool state) => _button.ToggleButtonInteraction(state);

    /// <summary>Plays the animation that shows the reward.</summary>
    public abstract void SetReward(StealTarget target);

    public abstract float GetRevealAnimationLength();
}
