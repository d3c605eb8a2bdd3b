using Vexo.Services;

namespace Vexo.Play;

/// <summary>Pays a claw's prize that finds no pack open to catch it: the network was slow, or the popup could not be loaded.</summary>
sealed class LateClawPrizes : IPrizeMessageSubscriber
{
    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CLAW_PRIZE;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.Collect(message);
}
