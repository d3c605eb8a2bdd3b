/*
 * Turns a reward message into the icon and the text that stand for it on screen. Both methods ask
 * CanShow first and return null if it refuses, so callers must accept null.
 */
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.UI;

public static class AvailablePrizesUtils
{
    public static Sprite? GetAvailablePrizeSprite(Message? message) =>
        CanShow(message, "sprite") ? IconsManager.GetAvailablePrizeSprite(message!) : null;

    public static string? GetAvailablePrizeText(Message? message)
    {
        if (!CanShow(message, "text"))
            return null;

        // For these three types the amount is a duration: 30 becomes "30 min.". Other amounts are
        // shortened as numbers.
        return message!.giftType is AvailablePrizes.WinFrenzo or AvailablePrizes.CoinFrenzo or AvailablePrizes.BuildFrenzo
            ? $"{message.amount} min."
            : message.amount.ToShortAmount();
    }

    /// <summary>
    /// A missing message, Attack, Steal and undefined values are logged as errors, while NONE is
    /// refused silently.
    /// </summary>
    static bool CanShow(Message? message, string what)
    {
        if (message == null)
            VexoLog.LogError("AvailablePrizesUtils: Reward Message is NULL !!!");
        else if (message.giftType is AvailablePrizes.Attack or AvailablePrizes.Steal || !Enum.IsDefined(message.giftType))
            VexoLog.LogError($"AvailablePrizesUtils: Error getting {what} for AvailablePrizes type of -> {message.giftType}!");
        else
            return message.giftType != AvailablePrizes.NONE;
        return false;
    }
}
