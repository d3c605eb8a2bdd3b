using System.Globalization;
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>Has the first minutes of a session recorded, for the players whose switch the server has turned on.</summary>
public static class ScreenRecorder
{
    static JobHandle? _stop;

    public static void StartIfAllowed()
    {
        if (GameManager.GetEnableBySwitchObject() is not { smartlookRecord: true })
            return;

        var settings = OutsideServicesConfig.Load();
        if (settings.RecorderProjectKey.Length == 0)
        {
            VexoLog.LogError("InitManager: Missing Smartlook ProjectKey parameter!");
            return;
        }

        LocalRecorder.Start(settings.RecorderProjectKey, settings.RecorderFrameRate);
        LocalRecorder.TrackEvent("Start recording");
        LocalRecorder.SetUser(GameManager.GetUserId().ToString(CultureInfo.InvariantCulture));

        // The stop of an earlier login would cut this recording short.
        _stop?.Kill();
        _stop = Jobs.After(GameManager.GetSmartLookSettingsDesign().recrodTime * 60, LocalRecorder.Stop);
    }
}
