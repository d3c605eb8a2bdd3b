using Vexo.Services;
using Vexo.UI;

namespace Feature.RainbowWheel;

/// <summary>A wedge or a multiplier of the wheel. The summary of a spin shows the winning ones larger.</summary>
public interface IWheelElement
{
    const string SUMMARY = "Summary";
    const string RESET = "Reset";

    void ShowSummary(Message? prize);

    void ResetSummary();
}

public sealed class WedgeObject : Component, IWheelElement
{
    // Seconds from the start of the summary's animation until the multiplier hits the prize.
    const float MultiplyDelay = 1.2f;

    Transform _prizeContainer = null!;
    Animator _animator = null!;
    RewardContainer? _rewardContainer;
    Message? _prize;
    JobHandle? _multiplying;

    public Transform Prize => _prizeContainer;

    public void SetPrize(List<Message> prizes)
    {
        _prize = prizes.FirstOrDefault();
        _rewardContainer = RewardContainer.ShowAll(prizes.Take(1), _prizeContainer).FirstOrDefault();
    }

    public void ShowSummary(Message? prize)
    {
        _animator.SetTrigger(IWheelElement.SUMMARY);
        _multiplying = Jobs.After(MultiplyDelay, () => SetMultiplierMessage(prize), Object);
    }

    public void ResetSummary()
    {
        _multiplying?.Kill();
        _animator.SetTrigger(IWheelElement.RESET);
    }

    /// <summary>Replaces the multiplied prize by the original one. The animation calls this while the prize is hidden.</summary>
    public void ResetMessage() => SetMultiplierMessage(_prize);

    public void SetMultiplierMessage(Message? prize)
    {
        if (prize != null)
            _rewardContainer?.SetReward(prize);
    }
}

public sealed class PremiumMultiplier : Component, IWheelElement
{
    Animator _animator = null!;
    Label _multiplierText = null!;

    public void SetMultiplier(int multiplier) => _multiplierText.Text = $"x{multiplier}";

    public void ShowSummary(Message? prize) => _animator.SetTrigger(IWheelElement.SUMMARY);

    public void ResetSummary() => _animator.SetTrigger(IWheelElement.RESET);
}

/// <summary>Shows the summary of a spin and the button that collects the prize.</summary>
public sealed class WheelCollectExperience : Component
{
    VexoButton _collectButton = null!;

    public void OpenCollectExperience(List<IWheelElement> elements, Action callback)
    {
        var prize = RainbowWheelService.Instance.GetSpinPrizes().FirstOrDefault();
        elements.ForEach(element => element.ShowSummary(prize));
        Object.SetActive(true);
        _collectButton.ToggleButtonInteraction(true);
        _collectButton.AddListener(Collect, resetButton: true);

        void Collect()
        {
            _collectButton.ToggleButtonInteraction(false);
            elements.ForEach(element => element.ResetSummary());
            callback();
        }
    }
}
