using Vexo.App;
using Vexo.Assets;
using static Vexo.App.NewsFeedService;

namespace Vexo.UI;

/// <summary>What another player has just done to the village, beside their picture.</summary>
public sealed class NewsFeedMessageView() : InGameMessageView<NewsFeedMessage>("news feed")
{
    Image _userProfileImage = null!;
    int _avatarID;

    protected override void Show(NewsFeedMessage message)
    {
        if (message.winnings != null)
            DataLayer.Instance.RemoteUpdateWinnings(message.winnings);

        // Other players choose their names, and must not be able to write tags with them.
        _mainMessageText.Text = TextOf(message, Utils.GetPlayerName(message)?.Replace('<', '(').Replace('>', ')'));
        _avatarID = message.avatar;
        if (ProfileSpritesService.GetProfileSprite(message, ShowPicture) is { IsCompletedSuccessfully: true } picture)
            ShowPicture(picture.Result);
    }

    // An open list may be showing the same avatar.
    protected override void OnDestroyed()
    {
        if (_avatarID != 0 && Device.IsRunning && PopupManager.Instance.CurrentPopup == null)
            ProfileSpritesService.UnloadAsset(_avatarID);
    }

    static string TextOf(NewsFeedMessage message, string? name)
    {
        switch (message.type)
        {
            case NewsFeedType.Attacked:
                return $"{name} <color=#FF42BA>ATTACKED</color> your Village";
            case NewsFeedType.Shielded:
                return $"{name}'s attack\nwas <color=#FF4471>BLOCKED</color>";
            case NewsFeedType.Stolen:
                var coins = Math.Abs(message.vexoCoinsDelta).ToNumberFormatted(digits: 2, percentageFontSize: 80);
                return $"{name} <color=#0087FF>STOLE</color>\n<color=#FDC13B>{coins} coins</color> from you";
            default:
                VexoLog.LogError("NewsFeedMessageView: Missing type for news feed message!");
                return "";
        }
    }

    void ShowPicture(Sprite? picture) => _userProfileImage.Sprite = picture;
}
