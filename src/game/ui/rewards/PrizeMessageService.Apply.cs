using Vexo.App;

namespace Vexo.Services;

public sealed partial class PrizeMessageService
{
    static void Apply(Message message, Transform? source)
    {
        var data = DataLayer.Instance;
        switch (message.giftType)
        {
            case AvailablePrizes.Coins:
                data.UpdateAvailableBuilding(message.numberOfAvailableBuildingToBuild);
                data.UpdateWinnings(new() { vexoCoins = message.amountAfter, vexoCoinsUpdateCount = message.vexoCoinsUpdateCount });
                break;
            case AvailablePrizes.ExtraMoves:
                data.UpdateWinnings(new() { moves = (int)message.amountAfter, movesUpdateCount = message.movesUpdateCount });
                break;
            case AvailablePrizes.Shield:
                data.UpdateWinnings(new() { shields = (int)message.amountAfter, shieldsUpdateCount = message.shieldsUpdateCount });
                break;
            default:
                VexoLog.LogError($"{_className}: No implantation for giftType {message.giftType}!");
                break;
        }
    }
}
