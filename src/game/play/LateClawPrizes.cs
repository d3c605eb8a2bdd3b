using Vexo.Services;

namespace Vexo.Play;

/// <summary>
/// Collects the prize of a claw card pack if the pack's popup isn't open to show it, for instance because the prize came late.
/// </summary>
sealed class LateClawPrizes : IPrizeMessageSubscriber
{
    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CLAW_PRIZE;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.Collect(message);
}
