using Feature.IdlePopup;
using Vexo.App;
using Vexo.Play;
using Vexo.UI;

namespace Vexo.Services;

public sealed partial class PrizeMessageService
{
    static readonly Dictionary<AvailablePrizes, Action<Message>> Gifts = [];

    /// <summary>
    /// Sets what happens when the player has collected a gift of this type. Called by the feature that the gift belongs to.
    /// </summary>
    public static void SetGift(AvailablePrizes giftType, Action<Message> apply) => Gifts[giftType] = apply;

    /// <summary>Flies the gift's icon to the feature's side button. For a gift that has no counter.</summary>
    /// <param name="count">How many icons fly. By default this is the message's amount.</param>
    public static void FlyToSideButton(Message message, FeatureType feature, int? count = null) => new PlayFlyEffectCommand()
        .WithGenericItemType(PlayFlyEffectCommand.GenericItemType.AvailablePrize)
        .WithIcon(AvailablePrizesUtils.GetAvailablePrizeSprite(message))
        .WithSourceTransform(message.sourceTransform)
        .WithTargetTransform(SideButtonsManager.Instance.GetButton(feature)?.Transform)
        .WithReduceInvokeTime(0.5f)
        .WithEmissionAmount(count ?? (int)message.amount)
        .Execute();

    static void Apply(Message message, Transform? source)
    {
        switch (message.giftType)
        {
            case AvailablePrizes.Coins:
                DataLayer.Instance.UpdateAvailableBuilding(message.numberOfAvailableBuildingToBuild, message.vexoCoinsUpdateCount);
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
            case var gift when Gifts.TryGetValue(gift, out var apply):
                apply(message);
                break;
            default:
                VexoLog.LogError($"{_className}: No implantation for giftType {message.giftType}!");
                break;
        }
    }

    // If the message asks for the idle popup, this popup blocks taps while the prize flies, so that the player can't act on a total that is
    // about to change.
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
