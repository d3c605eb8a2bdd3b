using Vexo.Services;

namespace Vexo.Play;

/// <summary>
/// Collects the prize of a claw card pack if no popup is open to show it. The network may have been slow, or the popup could not be loaded.
/// </summary>
sealed class LateClawPrizes : IPrizeMessageSubscriber
{
    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CLAW_PRIZE;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.Collect(message);
}
