using Vexo.App;
using Vexo.Services;
using Vexo.UI;

namespace Feature.PartyTime;

/// <summary>One of the three gifts in the popup of party time. It hops while the player can pick it.</summary>
public sealed class PartyTimeGiftItem : Component
{
    VexoButton _giftButton = null!;
    RewardContainer _rewardObject = null!;
    Animator _animator = null!;

    public Transform PrizeIcon => _rewardObject.GetIconTransform();

    public void InitGift(int prizeIndex, Action<int> callback)
    {
        _giftButton.AddListener(() => callback(prizeIndex));
        ToggleGiftButtonInteraction(true);
    }

    public void ToggleGiftButtonInteraction(bool state)
    {
        _giftButton.ToggleButtonInteraction(state);
        _animator.SetBool("Offered", state);
    }

    public void SetPrize(Message message, bool isPicked)
    {
        _rewardObject.SetReward(message);
        _animator.SetTrigger(isPicked ? "Won" : "Missed");
    }

    public void TakePrize() => _animator.SetTrigger("Taken");
}
