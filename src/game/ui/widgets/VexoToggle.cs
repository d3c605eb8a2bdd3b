using Vexo.App;

namespace Vexo.UI;

/// <summary>A button that is on or off. Its animator shows the state.</summary>
public sealed class VexoToggle : VexoButton
{
    Action<bool>? _callback;
    bool _toggleState = true;

    public void AddListener(Action<bool> callback, bool resetButton = false)
    {
        // Flip is added only once, because a second Flip at the same click would undo the first.
        if (resetButton || _callback == null)
            AddListener(Flip, resetButton);
        _callback = resetButton ? callback : _callback + callback;
    }

    public bool GetToggle() => _toggleState;

    public void SetToggle(bool state)
    {
        if (state == _toggleState)
            return;

        _toggleState = state;
        ShowToggle();
    }

    protected override void OnCreated()
    {
        if ((_buttonAnimator ??= this.Get<Animator>()) == null)
            VexoLog.LogError($"VexoToggle: transform named {Object.Name} is missing '_buttonAnimator' component!");
        _playClickAnimation = false;
    }

    // The animator loses its state while the object is hidden.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowToggle();
    }

    void ShowToggle() => PlayButtonAnimation(_toggleState ? "On" : "Off");

    void Flip()
    {
        SetToggle(!_toggleState);
        _callback?.Invoke(_toggleState);
    }
}
