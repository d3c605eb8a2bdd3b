using Vexo.Services;

namespace Vexo.Play;

/// <summary>
/// Collects the prize of a claw card pack if the pack's popup isn't open, for instance because the prize came late. An open popup takes the
/// prize itself, because the newest subscriber is asked first.
/// </summary>
sealed class LateClawPrizes : IPrizeMessageSubscriber
{
    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.CLAW_PRIZE;

    public void HandlePrize(Message message) => PrizeMessageService.Instance.Collect(message);
}
