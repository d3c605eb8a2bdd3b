using Pelagon.Privacy;

namespace Pelagon.StandIns;

/// <summary>A stand-in for a phone's advertising id. The id is random, or all zeros unless the player has consented.</summary>
public sealed class LocalAdvertisingIdService : AdvertisingIdService
{
    protected override void FetchAdvertisingIdInfo() => MainThread.Post(() => OnAdvertisingIdInfoReceived(LocalConsent.Answer == true
        ? new AdvertisingIdInfo(IsSupported: true, Journal.IdFor(OutsideService.Advertising), ConsentStatus.Granted)
        : new AdvertisingIdInfo(IsSupported: true, Guid.Empty.ToString(), ConsentStatus.Denied)));
}
