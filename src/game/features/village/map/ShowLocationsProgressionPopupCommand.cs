using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.Location.Progression;

public sealed class ShowLocationsProgressionPopupCommand()
    : GetPopupCommand(PopupsNames.LOCATIONS_PROGRESSION_POPUP, AssetBundleType.Locations_Progression_View)
{
    bool _autoClosePopup;
    int _locationId = -1;

    /// <param name="LocationId">The number of the island that is unlocked while the player watches, or less than 1 for none.</param>
    public sealed record LocationsProgressionPopupData(bool AutoClosePopup, int LocationId);

    public ShowLocationsProgressionPopupCommand WithAutoClosePopup() => this.With(() => _autoClosePopup = true);

    public ShowLocationsProgressionPopupCommand WithShowCurrentLocation(int locationId) => this.With(() => _locationId = locationId);

    protected override Popup Describe(CommandPayload payload) =>
        base.Describe(payload).WithData(new LocationsProgressionPopupData(_autoClosePopup, _locationId));
}
