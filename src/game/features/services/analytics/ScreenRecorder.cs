using System.Globalization;
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>Runs the screen recorder for the first minutes after a login, if the server has switched this on for the player.</summary>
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

        // A job from an earlier login would stop this recording too early.
        _stop?.Kill();
        _stop = Jobs.After(GameManager.GetSmartLookSettingsDesign().recrodTime * 60, LocalRecorder.Stop);
    }
}
