/*
 * Fills a toast from a news feed message. Show passes any new winnings to DataLayer, writes the
 * text that TextOf builds, and shows the raider's picture. It also keeps the avatar number, which
 * OnDestroyed needs to unload that picture.
 */
using Vexo.App;
using Vexo.Assets;
using static Vexo.App.NewsFeedService;

namespace Vexo.UI;

/// <summary>Tells the player about a raid by another player, and shows the raider's picture.</summary>
public sealed class NewsFeedMessageView() : InGameMessageView<NewsFeedMessage>("news feed")
{
    Image _userProfileImage = null!;
    int _avatarID;

    protected override void Show(NewsFeedMessage message)
    {
        if (message.winnings != null)
            DataLayer.Instance.RemoteUpdateWinnings(message.winnings);

        _mainMessageText.Text = TextOf(message, Utils.GetPlayerName(message));
        _avatarID = message.avatar;
        _userProfileImage.ShowPlayer(message);
    }

    // An open popup may show the same picture as this message, so the picture then stays loaded.
    protected override void OnDestroyed()
    {
        // The number is still 0 if Show never ran, and then there is nothing to unload.
        if (_avatarID != 0 && Device.IsRunning && PopupManager.Instance.CurrentPopup == null)
            ProfileSpritesService.UnloadAsset(_avatarID);
    }

    /// <summary>
    /// An unknown type is logged and gives an empty text, so the toast still appears.
    /// </summary>
    internal static string TextOf(NewsFeedMessage message, string? name)
    {
        switch (message.type)
        {
            case NewsFeedItemType.Attacked:
                return $"{name} <color=#FF42BA>ATTACKED</color> your Village";
            case NewsFeedItemType.Shielded:
                return $"{name}'s attack\nwas <color=#FF4471>BLOCKED</color>";
            case NewsFeedItemType.Stolen:
                // Drops the sign, so a loss of -5000 is shortened as 5000.
                var coins = Math.Abs(message.vexoCoinsDelta).ToShortAmount();
                return $"{name} <color=#0087FF>STOLE</color>\n<color=#FDC13B>{coins} coins</color> from you";
            default:
                VexoLog.LogError("NewsFeedMessageView: Missing type for news feed message!");
                return "";
        }
    }
}
