using Pelagon.ApplicationMetadata;

namespace Pelagon.Attribution;

public enum ConversionStatus { Unspecified, Received, Failed }

public enum AdRevenueMediation { EngineLevelPlay, AppLovinMax, Custom, Direct, Other }

/// <summary>Knows which advert, if any, brought the player, and hears of what the player brings in.</summary>
[ServiceIdentifyingType, ServiceInitializationConfiguration(true)]
public interface IAttributionService : ICoreService
{
    event Action<IReadOnlyDictionary<string, object?>>? ConversionDataReceived;
    event Action<string>? ConversionDataFailed;

    /// <summary>Once in a process, however often the SDK starts: ask <see cref="IsAttributionProviderStarted"/> first.</summary>
    event Action? AttributionProviderStarted;

    ConversionStatus ConversionDataStatus { get; }
    bool IsAttributionProviderStarted { get; }
    string UniqueDeviceId { get; }
    IReadOnlyDictionary<string, object?>? ConversionData { get; }

    /// <summary>Starts as soon as the player has answered, whatever the answer.</summary>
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

/// <summary>What conversion data say about where the player came from; null where they are silent.</summary>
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
