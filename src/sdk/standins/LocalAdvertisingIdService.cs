using Pelagon.Privacy;

namespace Pelagon.StandIns;

/// <summary>Stands in for a phone's advertising id: a made-up one, which is all zeros unless the player has said yes.</summary>
public sealed class LocalAdvertisingIdService : AdvertisingIdService
{
    protected override void FetchAdvertisingIdInfo() => MainThread.Post(() => OnAdvertisingIdInfoReceived(LocalConsent.Answer == true
        ? new AdvertisingIdInfo(IsSupported: true, Journal.IdFor(OutsideService.Advertising), ConsentStatus.Granted)
        : new AdvertisingIdInfo(IsSupported: true, Guid.Empty.ToString(), ConsentStatus.Denied)));
}
