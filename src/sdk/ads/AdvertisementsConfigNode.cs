using System.Reflection;

namespace Pelagon.Advertisements.Configuration;

/// <summary>Marks a field that names a kind of advert, so that an editor can offer a list of the kinds.</summary>
public sealed class AdUnitSelectorAttribute : SelectorAttribute
{
    public override IReadOnlyList<string> Elements => [.. AdvertisementsService.GetAdResultTypes().Select(kind => kind.Name)];
}

public sealed class AdvertisementsAdUnitConfiguration
{
    public string? adUnitName;

    /// <summary>The kind of advert, named by its result interface, such as IBannerAdResult.</summary>
    [AdUnitSelector]
    public string? adUnitResultType;

    [TypeSelector(typeof(ISelector<>))]
    public string? selectorType = AdvertisementsConfigNode.DefaultSelector;

    /// <summary>Whether adverts are prepared automatically: at the start, after each advert and after each failure.</summary>
    public bool autoPrepare = true;

    public bool AutoPrepareOnFinished => autoPrepare;
}

public sealed class AdvertisementsConfigNode : ConfigNode
{
    public const string DefaultSelector = "Pelagon.Advertisements.Selectors.NvsdkSelector`1";
    public const string DefaultFallbackSelector = "Pelagon.Advertisements.Selectors.FirstReadySelector`1";

    static readonly string[] MovedSelectors = ["FirstReadySelector`1", "CrossPromoFirst`1", "CrossPromoLast`1"];

    public List<AdvertisementsAdUnitConfiguration> adUnitConfigs = [];
    public int bannerRefreshTimeMs = 25000;
    public int timeoutPrepareAfterMs = 10000;
    public bool useDummyProvidersOnDevice;
    public bool destroyBannersOnFocusLost;
    public bool debugProviderStateChanges;

    public override string Key => nameof(AdvertisementsConfigNode);

    /// <summary>The loaded configuration, or a default one while the SDK is stopped.</summary>
    internal static AdvertisementsConfigNode Current =>
        Core.Config?.GetConfigNode<AdvertisementsConfigNode>(nameof(AdvertisementsConfigNode)) ?? new();

    public static Assembly? GetAssemblyByName(string name) =>
        AppDomain.CurrentDomain.GetAssemblies().SingleOrDefault(assembly => assembly.GetName().Name == name);

    /// <summary>
    /// Adds an entry for each kind of advert that has none, and updates the names of selectors that have moved to another namespace.
    /// </summary>
    public void InitializeTypes()
    {
        foreach (var kind in AdvertisementsService.GetAdResultTypes())
        {
            if (EntryOf(kind) is not { } entry)
            {
                var hasOneSource = kind.Name is "IMoreGamesAdResult" or "IEmbeddedSquareAdResult";
                adUnitConfigs.Add(new()
                {
                    adUnitName = AdUnitNameAttribute.Of(kind),
                    adUnitResultType = kind.Name,
                    selectorType = hasOneSource ? DefaultFallbackSelector : DefaultSelector,
                });
            }
            else if (Array.Find(MovedSelectors, name => entry.selectorType == $"Pelagon.Advertisements.{name}") is { } moved)
            {
                entry.selectorType = $"Pelagon.Advertisements.Selectors.{moved}";
            }
        }
    }

    public AdvertisementsAdUnitConfiguration GetConfigForAdUnit<T>()
    {
        if (EntryOf(typeof(T)) is { } entry)
            return entry;
        Log.Info($"[{Key}] No config found for {typeof(T).Name}, default will be used.");
        return new();
    }

    public Type GetSelectorTypeForAdUnit<T>()
    {
        var entry = EntryOf(typeof(T)) ?? throw new InvalidOperationException($"No config found for type {typeof(T).FullName} in {Key}");
        if (string.IsNullOrEmpty(entry.selectorType))
            throw new InvalidOperationException($"No selector type set for type {typeof(T).FullName} in {Key}");
        if (ReflectionUtility.GetType(entry.selectorType) is { } selector)
            return selector;
        Log.Error($"[Advertisements:{nameof(GetSelectorTypeForAdUnit)}] Could not find selector type {entry.selectorType}, "
            + $"returning default {DefaultFallbackSelector}");
        return typeof(Selectors.FirstReadySelector<>);
    }

    AdvertisementsAdUnitConfiguration? EntryOf(Type kind) => adUnitConfigs.Find(entry => entry.adUnitResultType == kind.Name);
}
