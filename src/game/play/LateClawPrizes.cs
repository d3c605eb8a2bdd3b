using Vexo.Services;

namespace Vexo.Play;

/// <summary>
/// Collects a claw's prize that arrives when no card pack is open to show it, because the network was slow or the popup could not be
/// loaded.
/// </summary>
sealed class LateClawPrizes : IPrizeMessageSubscriber
{
    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CLAW_PRIZE;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.Collect(message);
}
