using static Vexo.Assets.GetAssetBundleCommand;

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
    public override void OnClickSideButton() =>
        Open(new GetPopupCommand(PopupsNames.LOCATIONS_PROGRESSION_POPUP, AssetBundleType.Locations_Progression_View));
}
