/*
 * Chooses a provider for one kind of advert and gets it ready to show. PrepareInternal does the
 * work: it asks the selector for a provider, makes it the current one, and prepares it if it isn't
 * ready yet. The outcome goes to StateChangedHandler, which the subclass implements and which also
 * receives the current provider's own state changes. Each preparation has its own cancellation
 * token and checks it after waiting, so that a replaced call leaves the state alone. Initialize
 * must run first, because it sets the selector and the providers.
 */
using System.Runtime.CompilerServices;
using Pelagon.Advertisements.Configuration;

namespace Pelagon.Advertisements;

/// <summary>Prepares the adverts of one kind. A selector chooses which provider supplies the next one.</summary>
public abstract class AdUnitControllerBase<T> where T : class, IAdResult
{
    protected ISelector<T> currentSelector = null!;
    protected string currentPlacement = AdvertisementsService.DefaultPlacement;
    protected bool prepareOnFinished;

    CancellationTokenSource? _cancelTokenSource;

    public IReadOnlyList<IAdUnitProvider<T>> Providers { get; private set; } = [];
    public AdState State => CurrentProvider?.State ?? AdState.Default;

    public IAdUnitProvider<T>? CurrentProvider
    {
        get;
        protected set
        {
            if (field != value && AdvertisementsConfigNode.Current.debugProviderStateChanges)
                Log.Info($"[{GetType().Name}] Changing current provider to {value?.GetType().Name ?? "null"}");
            // Moves the subscription along with the provider, so only the current one reaches
            // StateChangedHandler. Setting the same provider again has an effect too:
            // PrepareInternal has unsubscribed from it, and this subscribes again.
            field?.StateChanged -= StateChangedHandler;
            field = value;
            field?.StateChanged += StateChangedHandler;
        }
    }

    protected string SelectorName => currentSelector.GetType().Name;

    public virtual void Initialize()
    {
        var config = AdvertisementsConfigNode.Current;
        currentSelector = AdvertisementsService.GetSelector<T>();
        prepareOnFinished = config.GetConfigForAdUnit<T>().AutoPrepareOnFinished;
        Providers = [.. CreateProviders().Where(provider => provider is not IDummyProvider || config.useDummyProvidersOnDevice)];
        foreach (var provider in Providers)
            provider.Initialize();
    }

    public virtual void Deinitialize()
    {
        // The properties are cleared before the providers are stopped, so state changes during the
        // stop no longer reach StateChangedHandler and no further automatic preparation starts.
        // The copy keeps the providers for the loop below.
        var stopping = Providers;
        (Providers, CurrentProvider, prepareOnFinished) = ([], null, false);
        _cancelTokenSource?.Cancel();
        foreach (var provider in stopping)
            provider.Deinitialize();
    }

    /// <summary>Creates the providers. Their order matters, because some selectors choose the first one that is ready.</summary>
    protected abstract IAdUnitProvider<T>[] CreateProviders();

    protected abstract void StateChangedHandler(AdState newState);

    protected string Tag([CallerMemberName] string operation = "") => $"[Advertisements:{GetType().Name}:{operation}]";

    /// <summary>Chooses a provider and prepares it. A newer call cancels a running one.</summary>
    /// <param name="immediate">True if the advert is to be shown at once, rather than just prepared.</param>
    protected async Task PrepareInternal(string placement, bool immediate)
    {
        // The selector may prepare the current provider again. The controller's listeners must not be told of that.
        CurrentProvider?.StateChanged -= StateChangedHandler;
        if (Providers.Count == 0)
        {
            Log.Info($"{Tag()} No providers were found.");
            StateChangedHandler(AdState.PrepareFailed);
            return;
        }

        currentPlacement = placement;
        var token = ReplaceToken();
        if (State is AdState.PreInitialization or AdState.Finished or AdState.Default)
            StateChangedHandler(AdState.Preparing);
        var provider = await Select(placement, immediate, token);
        if (token.IsCancellationRequested)
            return;

        // This has to come before PrepareChosen, because it subscribes to the provider's state
        // changes, including a failure to prepare.
        CurrentProvider = provider;
        if (provider is null)
            StateChangedHandler(AdState.PrepareFailed);
        else if (!provider.IsReady)
            await PrepareChosen(provider, placement, immediate, token);
        else if (!immediate)
            StateChangedHandler(AdState.Ready);
    }

    // _cancelTokenSource is set before Cancel, because Cancel can run code that calls this method again.
    CancellationToken ReplaceToken()
    {
        // The tuple is evaluated from left to right, so older gets the previous source before the
        // field gets the new one.
        var (older, newer) = (_cancelTokenSource, _cancelTokenSource = new());
        older?.Cancel();
        return newer.Token;
    }

    /// <summary>
    /// An exception from the selector counts as no choice, which PrepareInternal turns into
    /// PrepareFailed. After a cancellation it isn't logged, and the caller ignores the null.
    /// </summary>
    async Task<IAdUnitProvider<T>?> Select(string placement, bool immediate, CancellationToken token)
    {
        var tag = $"{Tag(nameof(PrepareInternal))} Selector {SelectorName}";
        try
        {
            var provider = await currentSelector.SelectProvider(Providers, placement, immediate, token);
            Log.Info($"{tag} returned {(provider is null ? "null" : $"{provider.GetType().Name}, it's state is {provider.State}")}.");
            return provider;
        }
        catch (Exception failure)
        {
            if (!token.IsCancellationRequested)
                Log.Error($"{tag} threw an exception {failure.Message}.");
            return null;
        }
    }

    async Task PrepareChosen(IAdUnitProvider<T> provider, string placement, bool immediate, CancellationToken token)
    {
        var tag = Tag(nameof(PrepareInternal));
        Log.Info($"{tag} Provider was not ready, trying to prepare async.");
        await provider.PrepareAsync(placement, token);
        if (token.IsCancellationRequested)
            return;

        Log.Info($"{tag} Finished awaiting prepare, state is {provider.State}, isReady={provider.IsReady}");
        if (provider.IsReady)
        {
            // An immediate preparation leaves out this announcement, because PrepareAndShow goes
            // on to show the advert.
            if (!immediate)
                StateChangedHandler(AdState.Ready);
            return;
        }
        Log.Info($"{tag.TrimEnd(']')} Provider failed to get ready.");
        // In the state PrepareFailed, the failure is expected to have come through the provider's
        // StateChanged event. Reporting it again here would start a second retry.
        if (provider.State != AdState.PrepareFailed)
            StateChangedHandler(AdState.PrepareFailed);
    }
}
