using Pelagon.ApplicationMetadata;

namespace Pelagon.Attribution;

public enum ConversionStatus { Unspecified, Received, Failed }

public enum AdRevenueMediation { EngineLevelPlay, AppLovinMax, Custom, Direct, Other }

/// <summary>
/// Learns from the attribution provider which advert, if any, led the player to install the app, and tells the provider of purchases and
/// advert revenue.
/// </summary>
[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IAttributionService : ICoreService
{
    event Action<IReadOnlyDictionary<string, object?>>? ConversionDataReceived;
    event Action<string>? ConversionDataFailed;

    /// <summary>
    /// Raised only once in a process, even if the SDK restarts. So don't wait for this event if <see cref="IsAttributionProviderStarted"/>
    /// is true already.
    /// </summary>
    event Action? AttributionProviderStarted;

    ConversionStatus ConversionDataStatus { get; }
    bool IsAttributionProviderStarted { get; }
    string UniqueDeviceId { get; }
    IReadOnlyDictionary<string, object?>? ConversionData { get; }

    /// <summary>Starts the provider as soon as the player has answered the consent question, whatever the answer is.</summary>
    void StartAttributionProvider();
    void SetCustomUserId(string customUserId);
    void SendEvent(string eventName, IReadOnlyDictionary<string, string>? parameters = null);
    void TrackPurchase(double revenue, string currency, string contentId);

    void LogAdRevenue(
        string monetizationNetwork, AdRevenueMediation mediation, double revenue, string revenueCurrency,
        IReadOnlyDictionary<string, string>? parameters);

    void SetAdditionalData(IReadOnlyDictionary<string, string> additionalData);
}

public sealed class AppsFlyerConfigNode : ConfigNode
{
    public const string ConfigKey = "appsFlyer";

    public string? devKey;
    public bool startAutomatically = true;
    public bool startRequiresCustomUserId;
    public bool usePurchaseConnector = true;
    public bool debugMode;
    public bool purchaseConnectorSandbox;
    public Store storeVariant;

    public override string Key => ConfigKey;
}

/// <summary>
/// Which ad network and campaign brought the player, according to the conversion data. A property is null if the data don't contain it.
/// </summary>
readonly record struct Origin(string? AdNetwork, string? Campaign)
{
    public static Origin Of(IReadOnlyDictionary<string, object?> data) => new(
        data.GetValueOrDefault("af_status") switch
        {
            null => null,
            "Non-organic" when data.GetValueOrDefault("media_source") is { } source => source.ToString(),
            _ => "organic",
        },
        data.GetValueOrDefault("campaign")?.ToString());

    public void TellAnalytics()
    {
        var analytics = Core.GetService<Firebase.IFirebaseService>();
        if (AdNetwork != null)
            analytics?.SetUserPropertyString("ad_network", AdNetwork);
        if (Campaign != null)
            analytics?.SetUserPropertyString("campaign", Campaign);
    }
}
