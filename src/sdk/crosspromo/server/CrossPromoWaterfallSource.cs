/*
 * Turns consent into advert queues. Initialize reads the configuration and follows the consent
 * status; once that is settled, QueryServiceForAds fixes the advertising id and starts
 * RequestQueue, whose response Process converts and hands to the controller of each ad unit. The
 * id and app id are kept in fields, so a queue requested later by name uses the values of the last
 * query. Initialize has to run before any queue can be requested, and Deinitialize makes late
 * responses go unused.
 */
using Pelagon.ApplicationMetadata;
using Pelagon.Privacy;

namespace Pelagon.CrossPromo.WaterfallSource;

/// <summary>
/// Requests the advert queues from the cross-promotion server as soon as it is known whether the advertising id may be sent.
/// </summary>
public sealed class CrossPromoWaterfallSource : IWaterfallsSource, IMoreGamesWaterfallSource
{
    internal const string Prefix = "[CPWaterfallSource]";

    readonly MoreGamesWaterfallSource _moreGames = new();
    Func<AdUnit, IAdUnitController>? _getAdController;
    CrossPromoWaterfallSourceConfigNode? _config;
    IConsentService? _consent;
    /// <summary>
    /// Null until the first check, so that the first status always counts as a change.
    /// </summary>
    ConsentStatus? _lastConsentStatus;
    string _idfa = CrossPromoService.NoAdvertisingId;
    /// <summary>
    /// Replaced in Initialize if the metadata service knows a store identifier. The server's answer
    /// is compared with this value.
    /// </summary>
    string _appId = Device.AppId;

    /// <summary>
    /// Becomes true after a response has been processed, even if no ad unit got any adverts.
    /// </summary>
    public bool IsInitialized { get; private set; }

    public void Initialize(Func<AdUnit, IAdUnitController> getAdController)
    {
        _getAdController = getAdController;
        _config = Core.Config.GetConfigNode<CrossPromoWaterfallSourceConfigNode>(nameof(CrossPromoWaterfallSourceConfigNode));
        if (Core.GetService<IApplicationMetadataService>()?.StoreApplicationIdentifier is { Length: > 0 } appId)
            _appId = appId;
        if ((_consent = Core.GetService<IConsentService>()) is null || Core.GetService<IAdvertisingIdService>() is not { } advertisingId)
        {
            Log.Warning($"{Prefix} Consent Service implementation is not available in project. "
                + "App might be liable for using IDFA w/o consent.");
            QueryServiceForAds(withId: true).Forget();
            return;
        }
        advertisingId.GetAdvertisingIdInfoAsync().Forget();
        _consent.ConsentChanged += OnConsentChanged;
        // Called directly as well, because a status that is already settled may never raise the
        // event, and then no query would start.
        OnConsentChanged(ConsentType.AdvertisingIdentifier);
    }

    public void Deinitialize()
    {
        // Clearing the two fields stops work at different points: without the configuration no new
        // queue is requested, and without the controller lookup a response that is still on its
        // way is dropped in Process.
        _consent?.ConsentChanged -= OnConsentChanged;
        (_getAdController, _config) = (null, null);
    }

    public void AttachMoreGamesController(IMoreGamesController controller) => _moreGames.AttachController(controller);

    public void PrepareQueueByName(string queueName)
    {
        if (_config != null)
            RequestQueue(queueName, _config).Forget();
    }

    public Task<IAdSignature> GetSkAdNetworkSignatureAsync(string promotedAppId, AdUnit adUnit, ushort fidelityType) =>
        Task.FromResult<IAdSignature>(new SignResponse());

    void OnConsentChanged(ConsentType changed)
    {
        if (changed != ConsentType.AdvertisingIdentifier)
            return;
        var status = _consent!.AdvertisingIdentifierStatus;
        // A repeated status would otherwise request the same queues again. For example, Unknown
        // and then Granted leads to one query, and a second Granted to none.
        if (status == _lastConsentStatus)
        {
            Log.Info($"{Prefix} consent status not actually changed");
            return;
        }

        _lastConsentStatus = status;
        Log.Info($"{Prefix} Processing consent status change, new status is {status}.");
        if (status == ConsentStatus.Unavailable)
            Log.Warning($"{Prefix} Advertising identifier consent is unavailable. Ads will be initialized without advertising identifier.");
        // Nothing is requested here; the query starts when a later event brings another status.
        if (status == ConsentStatus.Unknown)
            Log.Info($"{Prefix} Ads will not be initialized yet. Waiting for advertising identifier consent resolution...");
        else
            QueryServiceForAds(withId: status == ConsentStatus.Granted).Forget();
    }

    async Task QueryServiceForAds(bool withId)
    {
        var service = Core.GetService<CrossPromoService>()!;
        try
        {
            // Without consent, the id that the service has cached is cleared too, because tracking links can contain it.
            _idfa = withId ? await service.GetAdvertisingId() : service.CachedAdvertisingId = CrossPromoService.NoAdvertisingId;
        }
        catch (Exception failure)
        {
            Log.Error($"{Prefix} Error fetching Advertising Identifier. {failure}.");
            // Without a result for the id, no adverts are requested at all until the consent
            // status changes again.
            return;
        }
        // Read only after the await, since Deinitialize may have run while the id was being
        // fetched.
        if (_config is not { } config)
            return;
        Log.Info($"{Prefix} Querying service for ads ");
        // The default queue is requested only if some unit other than the banner is configured.
        // The request isn't awaited, so the query for more games runs alongside it.
        if (config.QueriedUnits.Any(unit => unit != AdUnit.Banner))
            PrepareQueueByName("default");
        if (config.queryForMoreGames)
            await _moreGames.QueryForMoreGames(config, _appId, _idfa);
    }

    async Task RequestQueue(string queueName, CrossPromoWaterfallSourceConfigNode config)
    {
        // The caller doesn't await this task, so failures of the network, the JSON or the
        // conversion are caught and logged here.
        try
        {
            var service = await config.ServiceUrl();
            var query = config.CreateQuery(_appId, _idfa);
            (query.queueName, query.osVersion, query.adUnits) = (queueName, Device.System, config.GetSupportedAdUnits());
            Log.Info($"{Prefix} Querying for ad units, queueName: {queueName}.");
            var text = await new NetworkHandler().SendJsonPostAsync(
                service, CrossPromoWaterfallSourceConfigNode.QueueApiRoute, query, Prefix);
            if (Json.DeserializeFromString<CrossPromoWaterfallResponse>(text) is not { } response)
            {
                Log.Info($"{Prefix} Queue response was successful, but the response body is null!");
                return;
            }
            // A relative container path is resolved against the service address, while an absolute
            // one replaces it.
            var container = new Uri(new Uri(service), config.bannerHtmlContainer).AbsoluteUri;
            Process(response, config, new QueueItemConverter(queueName, response.waterfallId, container, config.GetPlatformID()));
        }
        catch (Exception failure)
        {
            Log.Error($"{Prefix} Exception occured while querying for ads. Exception: {failure}.");
        }
    }

    void Process(CrossPromoWaterfallResponse response, CrossPromoWaterfallSourceConfigNode config, QueueItemConverter converter)
    {
        // A different app id is only logged; the adverts are still used.
        if (response.productId != _appId)
            Log.Warning($"{Prefix} Queue response has a different app id than queried!. Queried: `{_appId}` Got: `{response.productId}`");
        if (_getAdController is null)
        {
            Log.Warning($"{Prefix} Service has been de-initialized before the response has arrived from the server, "
                + "therefore it cannot be processed.");
            return;
        }
        foreach (var unit in config.QueriedUnits)
        {
            var name = CrossPromoWaterfallSourceUtils.GetAdUnitTypeString(unit);
            // Takes the first queue with the unit's name. A missing, null or empty queue skips
            // this unit, and the others are still processed.
            if (response.queues?.Find(queue => queue?.adUnit == name)?.queue is not { Count: > 0 } items)
            {
                Log.Warning($"{Prefix} No Fill. Response for {unit} was successful, but the queue is empty.");
                continue;
            }
            Log.Info($"{Prefix} processing {unit} response {items.Count} count.");
            // Items that the converter turns into null are dropped, so 5 items of which 2 can't be
            // converted give 3 entries. The log line below shows both counts.
            var entries = items.Select(item => converter.Convert(item, unit)).OfType<WaterfallEntry>().ToList();
            Log.Info($"{Prefix} {unit} processing queue of items {items.Count} found {entries.Count} waterfall items.");
            _getAdController(unit).SetWaterfallsData(entries);
        }
        IsInitialized = true;
    }
}
