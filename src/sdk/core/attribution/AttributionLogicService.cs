/*
 * Collects module versions and hands them to the attribution service as additional data, once,
 * during Initialize. The attribute puts that after the attribution service's own initialization;
 * if there is no such service, nothing is sent. Exceptions are logged and go no further.
 */
namespace Pelagon.Attribution;

/// <summary>Sends the versions of some of the SDK's modules to the attribution provider.</summary>
[RequiredServices, InitializeAfterServices(typeof(IAttributionService))]
public sealed class AttributionLogicService : CoreService
{
    const string Tag = $"{nameof(AttributionLogicService)} :: {nameof(SendAdditionalData)}";

    protected override void Initialize()
    {
        try
        {
            if (Core.GetService<IAttributionService>() is { } attribution)
                SendAdditionalData(attribution, CoreModuleInfo.Versions);
        }
        catch (Exception failure)
        {
            Log.Error($"{Tag} :: Error while sending AppsFlyer Additional Metadata.\n{failure.Message}\n{failure.StackTrace}");
        }
    }

    protected override void Deinitialize() { }

    static void SendAdditionalData(IAttributionService attribution, IReadOnlyDictionary<string, string> versions)
    {
        Log.Info(Tag);
        // With nvsdk_facade at 1.2 and ironsource present this gives "1.2 IS"; with neither key it
        // gives "- AL", so AL doesn't prove that applovin_max is there.
        var facade = $"{versions.GetValueOrDefault("nvsdk_facade", "-")} {(versions.ContainsKey("ironsource") ? "IS" : "AL")}";
        Log.Info($"{Tag} :: nvsdk :: {facade}");
        // If both ad modules are present, "ads" carries the ironsource version.
        attribution.SetAdditionalData(new Dictionary<string, string>
        {
            ["ads"] = versions.GetValueOrDefault("ironsource") ?? versions.GetValueOrDefault("applovin_max", ""),
            ["af"] = versions.GetValueOrDefault("appsflyer_sdk", ""),
            ["nvsdk"] = facade,
        });
    }
}
