/*
 * Ties each of these side buttons to the command for its popup; SideButtonBase registers the tap
 * listener and passes the command to the button.
 */
using Feature.Location.Progression;

namespace Vexo.UI;

public sealed class LeaderboardSideButton : SideButtonBase
{
    public override void OnClickSideButton() => Open(new ShowLeaderboardPopupCommand());
}

public sealed class NewsFeedSideButton : SideButtonBase
{
    public override void OnClickSideButton() => Open(new ShowNewsFeedPopupCommand());
}

public sealed class LocationsProgressionSideButton : SideButtonBase
{
    public override void OnClickSideButton() => Open(new ShowLocationsProgressionPopupCommand());
}
