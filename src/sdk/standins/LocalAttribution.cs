using Pelagon.Attribution;
using Parameters = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Pelagon.StandIns;

public enum MediationNetwork { IronSource = 2, ApplovinMax = 3, Custom = 13, DirectMonetization = 14 }

/// <summary>
/// A stand-in for the attribution provider. It reports for every player that no advert led them to the
/// app, and writes events to the log if the player has consented.
/// </summary>
public static class LocalAttribution
{
    static AppsFlyerListener? _listener;
    static string? _appId;

    public static string DeviceId => Journal.IdFor(OutsideService.Attribution);

    public static void SetCustomerUserId(string id) => Write($"customer {id}");

    public static void SendEvent(string name, Parameters? parameters = null) => Write($"event {name}{Journal.Describe(parameters)}");

    internal static void Initialize(string appId, AppsFlyerListener listener) => (_appId, _listener) = (appId, listener);

    internal static void Start()
    {
        Write($"started for {_appId}");
        MainThread.Post(() => _listener?.onConversionDataSuccess("""{"af_status":"Organic"}"""));
    }

    internal static void LogAdRevenue(
        string network, MediationNetwork mediation, string currency, double revenue, Parameters? parameters) =>
        Write($"ad revenue {revenue} {currency} from {network} through {mediation}{Journal.Describe(parameters)}");

    internal static void SetAdditionalData(Parameters data) => Write($"additional data{Journal.Describe(data)}");

    internal static void UpdateUninstallToken(string token) => Write("new uninstall token");

    static void Write(string line) => Journal.Write($"Attribution stand-in: {line}");
}
