using Vexo.App;
using static Providers.AssetsProviders.VexoProviders.AssetBundlesManager;

namespace Vexo.Assets;

static class BundleLog
{
    public static readonly Color Red = new(1, 0, 0);
    public static readonly Color Green = new(0, 1, 0);
    public static readonly Color Yellow = new(1, 0.92156863f, 0.015686275f);

    /// <summary>Writes to the console, not to the server's log. A developer option can switch these messages off.</summary>
    public static void Debug(string text, string? prefix = null)
    {
        if (ConstStoredPrefs.GetBool(ConstStoredPrefs.DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF, whenAbsent: true))
            Log.Info($"{prefix ?? LOGGER_PREFIX_TEXT} {text}");
    }

    public static void Error(string text) => VexoLog.LogError($"{LOGGER_PREFIX_TEXT} {text}");

    /// <summary>Runs the step. If it throws, the exception is only logged, together with <paramref name="failure"/>.</summary>
    public static void Guard(Action step, string failure, string? prefix = null)
    {
        try
        {
            step();
        }
        catch (Exception exception)
        {
            VexoLog.LogException($"{prefix ?? LOGGER_PREFIX_TEXT}{failure}{exception}", exception);
        }
    }
}
