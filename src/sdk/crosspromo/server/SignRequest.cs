/*
 * Holds the data of messages about ad signatures and advert events, with no logic beyond
 * conversion to JSON. SignRequest names the two apps and the ad unit, SignResponse carries the
 * signature and offers it through IAdSignature, and EventPayload adds the details of an event to
 * the identifiers in PayloadBase.
 */
namespace Pelagon.CrossPromo.WaterfallSource;

// The desktop version of the game neither sends nor receives the messages in this file.
public sealed class SignRequest
{
    public string? promotedAppId;
    public string? sourceAppId;
    public string? adUnit;
    public string apiVersion = "2.1";
    public ushort fidelityType;

    public override string ToString() => Json.SerializeToString(this);
}

public sealed class SignResponse : IAdSignature
{
    public string? promotedAppId;
    public string? sourceAppId;
    public string? nonce;
    public string? signature;
    public ushort campaignId;
    public long timestamp;
    public string? adNetworkSourceIdentifier;

    /// <summary>
    /// The properties from here on read the public fields directly, so a later change to a field
    /// shows through the interface.
    /// </summary>
    public string? Signature => signature;
    public string? Nonce => nonce;
    public long Timestamp => timestamp;
    public ushort CampaignId => campaignId;
    public string? PromotedAppId => promotedAppId;
    /// <summary>
    /// The interface calls the app that shows the advert "promoting"; the message calls it
    /// "source".
    /// </summary>
    public string? PromotingAppId => sourceAppId;

    public override string ToString() => Json.SerializeToString(this);
}

public abstract class PayloadBase
{
    public string? idfa;
    public string? idfv;
    public string? appId;
}

public sealed class EventPayload : PayloadBase
{
    public string? eventType;
    public string? adUnitType;
    public string? promotedAppName;
    public string? promotedAppId;
    public string? promotedAppType;
    public string? clickTrackingUrl;
    public string? assetUrl;
}
