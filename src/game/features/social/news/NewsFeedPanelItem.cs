/*
 * Shows one raid, with a container chosen by its type and the raider's picture, name and time.
 */
using Vexo.App;
using Vexo.Assets;
using static Vexo.App.NewsFeedService;

namespace Vexo.UI;

public sealed class NewsFeedPanelItem : Component
{
    SceneObject _attackedContainer = null!;
    SceneObject _shieldedContainer = null!;
    SceneObject _stolenContainer = null!;
    Image _userProfileImage = null!;
    Label _dynamicText = null!;
    Label _dateText = null!;

    public void SetNewsFeedPanelItem(NewsFeedMessage message)
    {
        // All three containers are set each time, so at most one is visible. Another type would
        // show none, but NewsFeedPopup filters those out.
        _attackedContainer.SetActive(message.type == NewsFeedItemType.Attacked);
        _shieldedContainer.SetActive(message.type == NewsFeedItemType.Shielded);
        _stolenContainer.SetActive(message.type == NewsFeedItemType.Stolen);
        _userProfileImage.ShowPlayer(message);
        _dynamicText.Text = NewsFeedMessageView.TextOf(message, Utils.GetPlayerName(message));
        _dateText.Text = message.nowDate.TotalTimeSpan();
    }
}
