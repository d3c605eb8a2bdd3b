using Vexo.App;

namespace Feature.Location;

/// <summary>Opens the village if its island is on this device; if not, it starts the download again and says so.</summary>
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
