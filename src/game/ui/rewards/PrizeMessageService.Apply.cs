using Feature.IdlePopup;
using Vexo.App;
using Vexo.Play;

namespace Vexo.Services;

public sealed partial class PrizeMessageService
{
    static void Apply(Message message, Transform? source)
    {
        switch (message.giftType)
        {
            case AvailablePrizes.Coins:
                DataLayer.Instance.UpdateAvailableBuilding(message.numberOfAvailableBuildingToBuild);
                Fly(message, source, new UpdateCoinsCommand()
                    .WithDeltaVexoCoins(message.amount)
                    .WithTotalVexoCoins(message.amountAfter, message.vexoCoinsUpdateCount));
                break;
            case AvailablePrizes.ExtraMoves:
                Fly(message, source, new UpdateMovesCommand()
                    .WithMovesDeltaAmount((int)message.amount)
                    .WithMovesAmount((int)message.amountAfter, message.movesUpdateCount)
                    .WithMoveOptions(message.moveOptions)
                    .WithTargetTransform(message.targetTransform));
                break;
            case AvailablePrizes.Shield:
                Fly(message, source, new UpdateShieldsCommand()
                    .WithDeltaShieldsAmount((int)message.amount)
                    .WithTotalShieldsAmount((int)message.amountAfter, message.shieldsUpdateCount));
                break;
            default:
                VexoLog.LogError($"{_className}: No implantation for giftType {message.giftType}!");
                break;
        }
    }

    // The wait popup keeps the player from making a move on a total that is about to change.
    static void Fly<T>(Message message, Transform? source, UpdateCounterCommand<T> update) where T : UpdateCounterCommand<T>
    {
        if (message.useIdlePopup && message.amount > 0)
        {
            IdlePopupService.Instance.OpenIdlePopup();
            update.WithReachTargetCallback(IdlePopupService.Instance.CloseIdlePopup);
        }

        update.WithFlyEffectCommand(new PlayFlyEffectCommand().WithSourceTransform(source)).Execute();
    }
}
