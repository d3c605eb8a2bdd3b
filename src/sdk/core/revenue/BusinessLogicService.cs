/*
 * Connects the purchase, advert and remote configuration services to the trackers that do the
 * counting. Initialize creates the trackers and subscribes to the services, and Deinitialize
 * removes the subscriptions. Adverts go straight to AdImpressionTracking, while purchases pass the
 * filters here before IapRevenueTracking adds their price. Remote values reach both trackers
 * through Apply, after the first fetch and on later updates. A service that is missing is skipped.
 */
using Pelagon.Advertisements;
using Pelagon.Attribution;
using Pelagon.Facebook;
using Pelagon.Firebase;
using Pelagon.StandIns;

namespace Pelagon.BusinessLogic;

[ServiceIdentifyingType]
public interface IBusinessLogicService : ICoreService
{
    /// <summary>
    /// Call this only for adverts that are shown without the advertisements service. All others are reported automatically.
    /// </summary>
    void TrackCustomAdImpression(IAdImpressionInfo adImpressionInfo);
}

public sealed class BusinessLogicConfigNode : ConfigNode
{
    public const string ConfigKey = "businessLogic";

    public bool importFirebaseConfig = true;

    /// <summary>Whether purchases in the store's test environment are ignored.</summary>
    public bool debugMode;

    public override string Key => ConfigKey;
}

public sealed class CustomAdImpressionInfo(
    AdRevenueMediation mediation, string placement, double revenue, string adNetwork, string adFormat, string adUnitId)
    : AdImpressionInfo(NameOf(mediation), placement, revenue, adNetwork, adFormat, adUnitId)
{
    /// <summary>
    /// AdImpressionTracking compares the mediation with these same texts. A name changed only here
    /// would reach the attribution provider as Custom.
    /// </summary>
    static string NameOf(AdRevenueMediation mediation) =>
        mediation switch { AdRevenueMediation.EngineLevelPlay => "LevelPlay", AdRevenueMediation.AppLovinMax => "AlMAX", _ => "Custom" };
}

/// <summary>
/// Reports adverts and purchases to analytics, the attribution provider and the social network. Also tells analytics which ad network
/// brought the player.
/// </summary>
[ServiceInitializationConfiguration(true)]
[InitializeAfterServices(typeof(IAttributionService), typeof(IFacebookService), typeof(IFirebaseRemoteConfigService),
    typeof(IInAppPurchasesService), typeof(IAdvertisementsService))]
public sealed class BusinessLogicService : CoreService, IBusinessLogicService
{
    BusinessLogicConfigNode _configNode = null!;
    IapRevenueTracking _iapRevenueTracking = null!;
    AdImpressionTracking? _adImpressionTracking;
    BasicAnalyticsTracking _analyticsTracking = null!;

    /// <summary>
    /// Before Initialize there is no tracker yet, and the impression is dropped.
    /// </summary>
    public void TrackCustomAdImpression(IAdImpressionInfo adImpressionInfo) => _adImpressionTracking?.TrackAdImpression(adImpressionInfo);

    protected override void Initialize()
    {
        _configNode = Core.Config.GetConfigNode<BusinessLogicConfigNode>(BusinessLogicConfigNode.ConfigKey);
        // Both trackers must exist before the fetch below, because its callbacks run Apply, which
        // uses them.
        _iapRevenueTracking = new IapRevenueTracking();
        _adImpressionTracking = new AdImpressionTracking();
        ConsentGate.Refused += _adImpressionTracking.Forget;
        if (_configNode.importFirebaseConfig && Core.GetService<IFirebaseRemoteConfigService>() is { } remote)
        {
            // The second callback brings no values, so it applies those that the service already
            // holds.
            remote.FetchRemoteConfig(Apply, () => Apply(remote.RemoteConfig));
            remote.RemoteConfigUpdated += OnRemoteConfigUpdated;
        }
        Core.GetService<IInAppPurchasesService>()?.PurchaseUpdated += PurchaseUpdated;
        Core.GetService<IInAppPurchasesService>()?.SubscriptionRenewed += SubscriptionUpdated;
        Core.GetService<IAdvertisementsService>()?.AdImpression += TrackCustomAdImpression;
        _analyticsTracking = new BasicAnalyticsTracking();
    }

    protected override void Deinitialize()
    {
        ConsentGate.Refused -= _adImpressionTracking!.Forget;
        // Removing a handler that was never added does nothing, so importFirebaseConfig needn't be
        // checked again.
        Core.GetService<IFirebaseRemoteConfigService>()?.RemoteConfigUpdated -= OnRemoteConfigUpdated;
        Core.GetService<IInAppPurchasesService>()?.PurchaseUpdated -= PurchaseUpdated;
        Core.GetService<IInAppPurchasesService>()?.SubscriptionRenewed -= SubscriptionUpdated;
        Core.GetService<IAdvertisementsService>()?.AdImpression -= TrackCustomAdImpression;
        _analyticsTracking.Dispose();
    }

    internal void PurchaseUpdated(Purchase purchase)
    {
        // Subscriptions are left to SubscriptionUpdated, so a payment that both events report is
        // counted once.
        if (purchase is { IsRestored: false, IsSubscription: false })
            Count(purchase, nameof(PurchaseUpdated));
    }

    internal void SubscriptionUpdated(Purchase purchase)
    {
        if (purchase.IsSubscription)
            Count(purchase, nameof(SubscriptionUpdated));
    }

    void Count(Purchase purchase, string kind)
    {
        // A pending or failed purchase adds nothing. A sandbox purchase counts like a real one
        // while debugMode is off.
        if (purchase.State != PurchaseState.Succeeded || (purchase.IsSandbox && _configNode.debugMode))
            return;
        Log.Info($"{nameof(BusinessLogicService)} :: {kind} :: {kind} {purchase.ProductId}, BaseCost => {purchase.BaseCost}");
        _iapRevenueTracking.Count(purchase.BaseCost);
    }

    void OnRemoteConfigUpdated(IReadOnlyDictionary<string, string> values, IReadOnlyList<string> changedKeys) => Apply(values);

    void Apply(IReadOnlyDictionary<string, string> values)
    {
        // This can run again with the same values: the purchase ladders are rebuilt from the
        // current sum, so thresholds already passed stay passed.
        _iapRevenueTracking.Apply(new RemoteValues(values));
        _adImpressionTracking!.Apply(new RemoteValues(values));
    }
}
