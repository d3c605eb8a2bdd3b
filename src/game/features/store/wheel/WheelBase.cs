using Vexo;
using Vexo.UI;

namespace Feature.RainbowWheel;

/// <summary>
/// Spins the disc. Wedge i lies i times 45 degrees clockwise from the pointer, so a turn of as much to the left brings it there;
/// the whole turns on top of that are the popup's clip, which turns the disc's parent.
/// </summary>
public abstract class WheelBase(string spinTrigger, string spinAnimationName) : Component
{
    const float ROTATION_ANGLE_MULTIPLIER = 45;
    const float ROTATION_DURATION = 1;
    const float ROTATION_DELAY = 0.5f;

    protected VexoButton _spinButton = null!;
    protected Label _buttonText = null!;

    Transform _spinnableObject = null!;
    Animator _popupAnimator = null!;
    WheelState _wheelState;

    enum WheelState { Idle, Spinning }

    public static event Action? StartSpinningEvent;
    public static event Action? SpinFailedEvent;

    /// <summary>Carries the winning wedge.</summary>
    public static event Action<int>? FinishSpinEvent;

    protected static RainbowWheelModel Model => RainbowWheelService.Instance.GetDataModel();

    public virtual void InitWheel(Animator popupAnimator)
    {
        _popupAnimator = popupAnimator;
        _spinButton.AddListener(OnButtonPressed, resetButton: true);
        SetDynamicText();
    }

    public void ToggleSpinInteraction(bool state) => _spinButton.ToggleButtonInteraction(state);

    public void ResetWheelState() => _wheelState = WheelState.Idle;

    protected static void Turn(Transform part, float angle) => part.TweenAngle(angle, ROTATION_DURATION).WithDelay(ROTATION_DELAY);

    protected abstract void SetDynamicText();

    protected virtual void OnButtonPressed()
    {
        if (Model.GetCurrentAmountOfSpins() == 0 || _wheelState == WheelState.Spinning)
            return;

        _wheelState = WheelState.Spinning;
        ToggleSpinInteraction(false);
        RainbowWheelService.Instance.Spin(OnSpun, OnSpinFailed);
    }

    protected virtual void Rotate(int winningIndex, int multiplierIndex)
    {
        _popupAnimator.SetTrigger(spinTrigger);
        Turn(_spinnableObject, winningIndex * ROTATION_ANGLE_MULTIPLIER);
        Jobs.After(_popupAnimator.GetAnimationDuration(spinAnimationName), () => Stop(winningIndex), Object);
    }

    void OnSpun(int winningIndex, int multiplierIndex)
    {
        if (IsDestroyed)
        {
            RainbowWheelService.Instance.CollectSpinPrizes();
            return;
        }

        StartSpinningEvent?.Invoke();
        Rotate(winningIndex, multiplierIndex);
        SetDynamicText();
    }

    void OnSpinFailed()
    {
        if (IsDestroyed)
            return;

        ResetWheelState();
        ToggleSpinInteraction(true);
        SpinFailedEvent?.Invoke();
    }

    void Stop(int winningIndex)
    {
        ResetWheelState();
        FinishSpinEvent?.Invoke(winningIndex);
    }
}

public sealed class RegularWheel() : WheelBase(RAINBOW_SPIN, "RainbowWheel_Spin")
{
    const string RAINBOW_SPIN = "RainbowSpin";

    protected override void SetDynamicText() => _buttonText.Text = $"({Model.GetRainbowWheelData().amountOfSpins})";
}
