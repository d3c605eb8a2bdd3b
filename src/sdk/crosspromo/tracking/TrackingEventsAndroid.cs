/*
 * Extends the base class's replacements with the cached advertising id, null without a
 * CrossPromoService, and the system version.
 */
namespace Pelagon.CrossPromo.Android;

public sealed class TrackingEventsAndroid(AdData adData) : TrackingEvents(adData)
{
    protected override Dictionary<string, string?> BuildReplaceMap() => new(base.BuildReplaceMap())
    {
        ["{GAID}"] = Core.GetService<CrossPromoService>()?.CachedAdvertisingId,
        [OsVersionKey] = Device.System,
    };
}
