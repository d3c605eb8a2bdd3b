/*
 * Picks one paid provider and one promotion provider and decides which of them goes first.
 * SelectProvider takes the order from IsPromotionDue, lets a promotion replace a paid advert that
 * earns too little, and otherwise prepares both in turn through TryInCycles until one is ready.
 * OnFinished closes the loop: it updates the counters on which the next choice rests, so it has to
 * be called after each advert or the rhythm stands still. The counters live in this object and
 * start at zero with it.
 */
namespace Pelagon.Advertisements.Selectors;

/// <summary>
/// Chooses between other companies' paid adverts and promotions of the publisher's own games. Normally, a promotion comes after every few
/// paid adverts.
/// </summary>
public sealed class NvsdkSelector<T> : ISelector<T> where T : class, IAdResult
{
    const string ReasonKey = "af_sub3";

    readonly NvsdkSelectorConfigNode _configNode = Core.Config.GetConfigNode<NvsdkSelectorConfigNode>(nameof(NvsdkSelectorConfigNode));
    readonly string _logPreamble = $"[NvsdkSelector:{AdUnitNameAttribute.Of(typeof(T))}]";
    readonly NvsdkSelectorAdUnitConfig _adUnitConfig;
    /// <summary>
    /// Successful paid adverts since the last successful promotion, whereas _crossPromoAdCounter is
    /// a total that is never reset.
    /// </summary>
    int _nonCrossPromoAdCounter;
    int _crossPromoAdCounter;
    bool _firstNonCpFired;

    public NvsdkSelector()
    {
        if (_configNode.importFirebaseConfig)
            NvsdkFirebaseConfigurationImporter<T>.ImportConfig(_configNode);
        if (_configNode.Of<T>() is null)
            Log.Info($"[NvsdkSelector] No configuration found for {typeof(T).Name}, creating default");
        // This is the object that the import writes to, so remote values that arrive later still
        // take effect. Without a configured entry nothing is imported and the defaults apply.
        _adUnitConfig = _configNode.Of<T>() ?? new();
    }

    static string TimeSinceStartup => $"Time since startup {Time.UnscaledNow:F3}s";

    /// <summary>
    /// With a maximum of 2, promotions are allowed at counts 0 and 1 and no longer at 2. Values
    /// below 1 switch the limit off.
    /// </summary>
    bool CrossPromoMaxImpressionsNotReached =>
        _adUnitConfig.crossPromoMaxNumber < 1 || _crossPromoAdCounter < _adUnitConfig.crossPromoMaxNumber;

    bool MayPromote => CrossPromoMaxImpressionsNotReached && (_adUnitConfig.crossPromoPossibleFirst || _firstNonCpFired);

    bool CrossPromoNoFillOnly => _adUnitConfig.crossPromoAdInterval == 0;

    /// <summary>
    /// With an interval of 2, two paid successes raise the counter to 2 and a promotion is due; its
    /// success sets the counter back to 0. A promotion that fails leaves the counter at 2, so the
    /// next choice is a promotion again.
    /// </summary>
    bool IsPromotionDue => MayPromote && !CrossPromoNoFillOnly && _nonCrossPromoAdCounter >= _adUnitConfig.crossPromoAdInterval;

    /// <summary>Why a promotion would be chosen now. The text goes into the promotion's tracking links.</summary>
    string Reason =>
        IsPromotionDue && !_firstNonCpFired ? "pre-fill"
        : _firstNonCpFired && CrossPromoNoFillOnly ? "no-fill"
        : "internal-fill";

    public async Task<IAdUnitProvider<T>?> SelectProvider(
        IReadOnlyList<IAdUnitProvider<T>> providers, string placement, bool immediate, CancellationToken token)
    {
        if (providers.Count == 0)
        {
            Note("No providers found, returning null.");
            return null;
        }
        Note($"Selecting from {providers.Count} providers, {TimeSinceStartup}");
        // Only the first provider of each kind in the list is considered.
        var nonCrossPromo = providers.FirstOrDefault(provider => provider is not ICrossPromoProvider);
        var promotion = providers.FirstOrDefault(provider => provider is ICrossPromoProvider);
        if (nonCrossPromo is null || promotion is not ICrossPromoProvider tracked)
        {
            var missing = nonCrossPromo is null ? "mediation" : "cross promo";
            Log.Warning($"{_logPreamble} No {missing} provider found for result {typeof(T).Name}");
            // With one kind missing there is nothing to alternate, so the first provider is
            // prepared directly, without the timeout, the retries or the counters.
            return await providers[0].PrepareAsync(placement, token);
        }

        var (selectedProvider, fallbackProvider) = IsPromotionDue ? (promotion, nonCrossPromo) : (nonCrossPromo, promotion);
        // If the promotion doesn't get ready in time, the poorly paid advert stays the preferred
        // one and the normal course follows.
        if (PaysTooLittle(selectedProvider) && await PrepareOrTimeout(promotion, placement, token))
        {
            tracked.AddTrackingParameter(ReasonKey, "ecpm-fill");
            return promotion;
        }
        // Set even if the paid provider is preferred, because the promotion may still step in as
        // the fallback. With an interval of 0 and a paid advert already shown, the reason is
        // "no-fill"; with an interval of 2 it is "internal-fill" from then on.
        tracked.AddTrackingParameter(ReasonKey, Reason);
        // An advert that is to be shown at once is taken from whichever provider is ready, without
        // a new Prepare. The cycles only start if neither is.
        return (immediate ? WhicheverIsReady(selectedProvider, fallbackProvider) : null)
            ?? await TryInCycles(selectedProvider, fallbackProvider, placement, immediate, token);
    }

    public void OnFinished(T result)
    {
        Note($"Selector got Finished signal, result was success: {result.WasSuccess}, {TimeSinceStartup}");
        // Failed shows change no counter, so they neither bring a promotion closer nor use one up.
        if (!result.WasSuccess)
            return;
        // A result without a provider type isn't assignable and therefore counts as a paid advert.
        if (typeof(ICrossPromoProvider).IsAssignableFrom(result.ProviderType))
        {
            (_crossPromoAdCounter, _nonCrossPromoAdCounter) = (_crossPromoAdCounter + 1, 0);
            Note($" Selector discovered successful Cross-Promo impression (total of {_crossPromoAdCounter})");
            return;
        }
        _nonCrossPromoAdCounter++;
        if (!_firstNonCpFired)
            Note($"Selector discovered first successful non-Cross-Promo impression (nr {_nonCrossPromoAdCounter})");
        _firstNonCpFired = true;
    }

    bool PaysTooLittle(IAdUnitProvider<T> selectedProvider)
    {
        // ExpectedRevenue is for a single impression: 0.002 dollars become a cpm of 2, which is
        // below a threshold of 5. A provider that has no revenue figure yet has 0 and so falls
        // below any positive threshold.
        var cpm = selectedProvider.ExpectedRevenue * 1000;
        if (_adUnitConfig.revenueThreshold > 0)
            Note($"Ad expected revenue (cpm) is {cpm}, compared to set revenue threshold {_adUnitConfig.revenueThreshold}.");
        if (selectedProvider is ICrossPromoProvider || cpm >= _adUnitConfig.revenueThreshold)
            return false;
        Note($"Ad expected revenue (cpm) is below revenue threshold for {selectedProvider.GetType().Name}, "
            + "it will now fallback to another provider.");
        return true;
    }

    IAdUnitProvider<T>? WhicheverIsReady(IAdUnitProvider<T> selectedProvider, IAdUnitProvider<T> fallbackProvider)
    {
        if (selectedProvider.IsReady)
            return selectedProvider;
        if (fallbackProvider.IsReady)
        {
            Note($"Immediate call is true, and fallback provider is ready, returning fallback provider: {TimeSinceStartup}");
            return fallbackProvider;
        }
        Note($"Immediate call is true, but fallback provider is not ready, proceeding with normal procedure: {TimeSinceStartup}");
        return null;
    }

    async Task<IAdUnitProvider<T>?> TryInCycles(
        IAdUnitProvider<T> selectedProvider, IAdUnitProvider<T> fallbackProvider, string placement, bool immediate, CancellationToken token)
    {
        var name = selectedProvider.GetType().Name;
        // With the default settings, a cycle takes up to about 3000 + 3000 + 100 ms, so three
        // fruitless cycles last roughly 18 seconds. A retryCount of 0 returns null without trying.
        for (var cycle = 1; cycle <= _adUnitConfig.retryCount; cycle++)
        {
            if (token.IsCancellationRequested)
            {
                Note($"Cancellation requested, returning null {TimeSinceStartup}");
                return null;
            }
            Note($"starting cycle {cycle} of {_adUnitConfig.retryCount} preferred provider is {name} {TimeSinceStartup} "
                + $"immediate={immediate}");
            if (await PrepareOrTimeout(selectedProvider, placement, token))
            {
                if (selectedProvider is not IPlacementCap cap || !cap.IsCapped(placement))
                    return selectedProvider;
                Note($"Mediation cap reached for {name}, trying callback");
                // If the fallback doesn't get ready either, the capped provider is returned after
                // all, so this path never ends in null.
                return await PrepareOrTimeout(fallbackProvider, placement, token) ? fallbackProvider : selectedProvider;
            }
            Note($"Selected provider was not ready, {TimeSinceStartup}, trying fallbacl provider");
            if (await FillsIn(fallbackProvider, placement, token))
                return fallbackProvider;
            await Until.Passed(_configNode.waitBeforeRetry, token);
        }
        Note($"Selector failed to find a provider after {_adUnitConfig.retryCount} retries, {TimeSinceStartup}");
        return null;
    }

    async Task<bool> FillsIn(IAdUnitProvider<T> fallbackProvider, string placement, CancellationToken token)
    {
        var isPaid = fallbackProvider is not ICrossPromoProvider;
        // A paid fallback may always step in, but a promotion has to respect the maximum and, if
        // crossPromoPossibleFirst is false, wait for the first paid success.
        if (!isPaid && !MayPromote)
            return false;
        Note($"conditions crossPromoMaxImpressionsNotReached={CrossPromoMaxImpressionsNotReached} "
            + $"crossPromoPossibleFirst={_adUnitConfig.crossPromoPossibleFirst} firstNonCpFired={_firstNonCpFired} "
            + $"fallbackProvider == nonCrossPromo {isPaid}");
        if (!await PrepareOrTimeout(fallbackProvider, placement, token))
            return false;
        Note($"Selector returns fallback provider {TimeSinceStartup}, fallback provider ready: {fallbackProvider.IsReady}.");
        return true;
    }

    async Task<bool> PrepareOrTimeout(IAdUnitProvider<T> provider, string placement, CancellationToken token)
    {
        if (token.IsCancellationRequested)
        {
            Note("Cancellation requested");
            return false;
        }
        var preparing = provider.PrepareAsync(placement, token);
        // What counts is IsReady once the task has ended, not the task's result. After a timeout
        // the preparation isn't cancelled here, so a later cycle may find the provider ready.
        if (await preparing.EndsWithin(_adUnitConfig.mediationTimeout, token))
            return provider.IsReady;
        Note($"PrepareOrTimeout: Timeout occured after {_adUnitConfig.mediationTimeout} ms for {provider.GetType().Name} "
            + $"isReady={provider.IsReady}, provider task {preparing.Status} ");
        return false;
    }

    void Note(string line) => Log.Info($"{_logPreamble} {line}");
}
