/*
 * Keeps a banner on screen by running a timed loop that selects a provider, shows its banner and
 * then hides the other providers. ShowInternal starts the loop, SwapTimer repeats it and
 * ShowBannerAsync does one round; cancelling _cts ends the refreshing. A fullscreen advert and, if
 * configured, loss of focus take the banner away for a while. _wasBannerShown records that a
 * banner is wanted rather than visible, so the banner can return afterwards, whereas Hide clears
 * that wish.
 */
using Pelagon.Advertisements.Configuration;
using Pelagon.Advertisements.CrossPromoProvider;
using Pelagon.Advertisements.Events;
using Pelagon.Advertisements.LevelPlay;

namespace Pelagon.Advertisements.Banners;

/// <summary>Shows a banner, and requests a new one at regular intervals.</summary>
public sealed class BannerController
    : AdUnitController<IBannerAdResult>, IBannerController, IAdEventHandler<FullscreenAdShownEvent>,
        IAdEventHandler<FullscreenAdHiddenEvent>
{
    const string LogPreamble = "[Advertisements:BannerController]";

    CancellationTokenSource? _cts;
    bool _wasBannerShown;
    bool _isFullscreenAdShown;

    protected override bool ShowsOverItself => true;

    public override void Initialize()
    {
        base.Initialize();
        if (AdvertisementsConfigNode.Current.destroyBannersOnFocusLost)
            Core.SceneComponentHost?.ApplicationFocus += OnApplicationFocus;
    }

    public override void Deinitialize()
    {
        // Removing a handler that was never added does nothing, so the configuration needn't be
        // checked again here.
        Core.SceneComponentHost?.ApplicationFocus -= OnApplicationFocus;
        StopSwapping();
        base.Deinitialize();
    }

    public void Hide()
    {
        _wasBannerShown = false;
        TakeAway();
    }

    public void Destroy()
    {
        StopSwapping();
        Tell<IDestroyableAdProvider>("destroying", provider => provider.Destroy());
    }

    public void OnAdEvent(FullscreenAdShownEvent adEvent)
    {
        // While this is true, ShowInternal only records the wish and returns, for example when
        // focus comes back before the advert has closed.
        _isFullscreenAdShown = true;
        TakeAway();
    }

    public void OnAdEvent(FullscreenAdHiddenEvent adEvent)
    {
        _isFullscreenAdShown = false;
        if (_wasBannerShown)
            ShowInternal(currentPlacement);
    }

    protected override IAdUnitProvider<IBannerAdResult>[] CreateProviders() =>
        [new LevelPlayBannerProvider(), new CrossPromoBannerProvider()];

    protected override void ShowInternal(string placement)
    {
        _wasBannerShown = true;
        if (_isFullscreenAdShown)
        {
            Log.Info($"{Tag()} Not showing banner because isFullscreenAdShown is true");
            return;
        }
        // Ends the earlier loop first, otherwise two loops would swap banners at once. Each loop
        // holds its own token, so cancelling the old one leaves the new one running.
        StopSwapping();
        SwapTimer(placement, (_cts = new()).Token).Forget();
    }

    async Task SwapTimer(string placement, CancellationToken token)
    {
        // Read once for each loop, so a changed value counts only from the next ShowInternal call.
        // With 30000, a round starts about 30 seconds after the one before it has ended.
        var refreshTime = AdvertisementsConfigNode.Current.bannerRefreshTimeMs;
        while (!token.IsCancellationRequested)
        {
            try
            {
                Log.Info($"{LogPreamble} SwapTimer Calling ShowBannerAsync");
                await ShowBannerAsync(placement, token);
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                // The loop survives such a failure and tries again after the delay, while a
                // cancellation isn't caught here and ends the method.
                Log.Error($"{LogPreamble} Exception while performing ShowInternal in SwapTimer: {failure.Message}");
            }
            Log.Info($"{LogPreamble} SwapTimer Starting delay of {refreshTime} ms");
            await Until.Passed(refreshTime, token);
        }
    }

    async Task ShowBannerAsync(string placement, CancellationToken token)
    {
        const string tag = "[Advertisements:ShowBannerAsync]";
        var provider = await currentSelector.SelectProvider(Providers, placement, immediate: false, token);
        if (provider is null || token.IsCancellationRequested)
        {
            Log.Info($"{tag} Current provider is null (returned from selector {SelectorName}), cannot show.");
            return;
        }
        Log.Info($"{tag} Selector {SelectorName} returned {provider.GetType().Name}");
        Log.Info($"{tag} Calling Show() using provider '{provider.GetType().Name}'.");
        // Must be set before Show, because the null check further down uses it to learn whether
        // showing has failed.
        CurrentProvider = provider;
        try
        {
            provider.Show(placement);
        }
        catch (Exception failure)
        {
            Log.Error($"{Tag(nameof(ShowInternal))} Exception while showing {failure.Message}.");
            StateChangedHandler(AdState.ShowFailed);
        }

        // CurrentProvider is null if the new banner couldn't be shown. In that case, the previous banner stays on screen.
        if (CurrentProvider is null)
            return;
        HideExcluding(provider);
        StateChangedHandler(AdState.Finished);
    }

    void TakeAway()
    {
        StopSwapping();
        HideExcluding(null);
    }

    void HideExcluding(object? toExclude) => Tell<IHideableAdProvider>("hiding", provider => provider.Hide(), toExclude);

    void StopSwapping()
    {
        if (_cts != null)
            Log.Info($"{LogPreamble} SwapTimer Swap timer cancelled");
        // Takes the source out of the field in one step, so a second call finds null and doesn't
        // cancel again.
        Interlocked.Exchange(ref _cts, null)?.Cancel();
    }

    /// <summary>
    /// Calls act on each provider that implements TAble, apart from the excepted one. Failures are
    /// caught one by one, so a provider that throws doesn't keep the rest from being told.
    /// </summary>
    void Tell<TAble>(string doing, Action<TAble> act, object? except = null) where TAble : class
    {
        foreach (var provider in Providers.OfType<TAble>().Where(provider => provider != except))
        {
            try
            {
                act(provider);
            }
            catch (Exception failure)
            {
                Log.Info($"[{LogPreamble}] Exception while {doing} {provider.GetType().Name}: {failure.Message}");
            }
        }
    }

    void OnApplicationFocus(bool isFocused)
    {
        if (CurrentProvider != null)
            EngineLog.Info($"[!!!] Focus {isFocused}, states == {State} ");
        if (!isFocused)
        {
            TakeAway();
        }
        else if (_wasBannerShown)
        {
            EngineLog.Info($"{LogPreamble} Showing banner again");
            ShowInternal(currentPlacement);
        }
    }
}
