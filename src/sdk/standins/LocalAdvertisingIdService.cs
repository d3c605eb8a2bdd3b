using Pelagon.Privacy;

namespace Pelagon.StandIns;

/// <summary>A stand-in for a phone's advertising id. The id is random if the player has consented, and all zeros if not.</summary>
public sealed class LocalAdvertisingIdService : AdvertisingIdService
{
    protected override void FetchAdvertisingIdInfo() => MainThread.Post(() => OnAdvertisingIdInfoReceived(LocalConsent.Answer == true
        ? new AdvertisingIdInfo(IsSupported: true, Journal.IdFor(OutsideService.Advertising), ConsentStatus.Granted)
        : new AdvertisingIdInfo(IsSupported: true, Guid.Empty.ToString(), ConsentStatus.Denied)));
}
