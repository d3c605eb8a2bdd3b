using Vexo.App;

namespace Feature.Location;

/// <summary>
/// Opens the village if its island is downloaded. If not, this starts the download again and tells the player that the connection is slow.
/// </summary>
public sealed class OpenLocationPopupCommand : BasicCommand
{
    Action<bool>? _isLocationOpenedCallback;

    public OpenLocationPopupCommand WithIsLocationOpenedCallback(Action<bool>? callback) =>
        this.With(() => _isLocationOpenedCallback += callback);

    protected override void InternalExecute()
    {
        var village = LocationController.Instance;
        var isDownloaded = village.IsCurrentLocationDownloaded();
        _isLocationOpenedCallback?.Invoke(isDownloaded);
        if (!isDownloaded)
        {
            village.CheckDownloads();
            HttpProvider.Show(ConnectionNotice.SlowConnection);
        }
        else if (!village.IsShowingCurrentLocation())
            VexoEventSystem.LocationEvents.OnToggleLocationViewEvent.Invoke();
    }
}
