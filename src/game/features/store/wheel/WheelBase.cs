using Vexo;
using Vexo.UI;

namespace Feature.RainbowWheel;

/// <summary>
/// Turns the wheel's disc. Wedge number i lies i * 45 degrees clockwise from the pointer. Turning the disc counter-clockwise by this angle
/// brings the wedge to the pointer. The popup's animation adds full turns by rotating the disc's parent.
/// </summary>
public abstract class WheelBase(string spinTrigger, string spinAnimationName) : Component
{
    const float ROTATION_ANGLE_MULTIPLIER = 45;
    const float ROTATION_DURATION = 1;
    const float ROTATION_DELAY = 0.5f;
    const string HURRY = "Hurry";

    readonly List<Tween> _turns = [];

    protected VexoButton _spinButton = null!;
    protected Label _buttonText = null!;

    Transform _spinnableObject = null!;
    Animator _popupAnimator = null!;
    WheelState _wheelState;
    JobHandle? _spin;
    int _winningIndex;

    enum WheelState { Idle, Spinning }

    public static event Action? StartSpinningEvent;
    public static event Action? SpinFailedEvent;

    /// <summary>Raised when the spin has ended. The argument is the index of the wedge that has won.</summary>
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

    /// <summary>Ends the running spin at once. Returns false if none was running.</summary>
    public bool Hurry()
    {
        if (_spin is not { IsScheduled: true })
            return false;

        _popupAnimator.SetTrigger(HURRY);
        _turns.ForEach(turn => turn.Complete());
        _spin.Kill();
        Stop();
        return true;
    }

    protected void Turn(Transform part, float angle) =>
        _turns.Add(part.TweenAngle(angle, ROTATION_DURATION).WithDelay(ROTATION_DELAY));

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
        _winningIndex = winningIndex;
        _turns.Clear();
        Turn(_spinnableObject, winningIndex * ROTATION_ANGLE_MULTIPLIER);
        _popupAnimator.ResetTrigger(HURRY);
        _popupAnimator.SetTrigger(spinTrigger);
        _spin = Jobs.After(_popupAnimator.GetAnimationDuration(spinAnimationName), Stop, Object);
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

    void Stop()
    {
        ResetWheelState();
        FinishSpinEvent?.Invoke(_winningIndex);
    }
}

public sealed class RegularWheel() : WheelBase(RAINBOW_SPIN, "RainbowWheel_Spin")
{
    const string RAINBOW_SPIN = "RainbowSpin";

    protected override void SetDynamicText() => _buttonText.Text = $"({Model.GetRainbowWheelData().amountOfSpins})";
}
