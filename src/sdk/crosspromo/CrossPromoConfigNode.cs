/*
 * Holds the cross-promotion settings: one configuration object for each ad unit, and values that
 * apply to the whole service. CrossPromoService looks the node up by its key in Initialize and
 * reaches the settings of a single ad unit through Of.
 */
namespace Pelagon.CrossPromo;

/// <summary>
/// The numeric values serve as indexes into the type and controller arrays of CrossPromoService, so
/// the order must be the same in all three places. Banner, for instance, is 1 and takes the second
/// element of each array.
/// </summary>
public enum AdUnit { EmbeddedSquare, Banner, Interstitial, Rewarded, MoreGames, InteractiveIcon }

public enum EditorEventBehaviour { SendSuccessEvents, SendFailedEvents, DoNotSendEvents }

public enum EmbeddedSquareBehaviourOnClick { DoNothing, ShowNextVideo, Hide }

public abstract class AdUnitConfiguration
{
    /// <summary>The queue of this placement is also used for placements that have no queue of their own.</summary>
    public string defaultPlacementIdentifier = "default";
    public int adsDownloadedInAdvance = 1;
}

public sealed class BannerAdUnitConfiguration : AdUnitConfiguration;

public sealed class InterstitialConfiguration : AdUnitConfiguration;

public sealed class RewardedConfiguration : AdUnitConfiguration;

public sealed class MoreGamesConfiguration : AdUnitConfiguration;

public sealed class InteractiveIconsConfiguration : AdUnitConfiguration;

public sealed class EmbeddedSquareAdUnitConfiguration : AdUnitConfiguration
{
    public EmbeddedSquareBehaviourOnClick behaviourOnClick = EmbeddedSquareBehaviourOnClick.ShowNextVideo;

    /// <summary>Seconds from a click until the next video starts.</summary>
    public float nextVideoDelay = 0.5f;

    /// <summary>
    /// Runs after the field initializer of the base class, so 2 replaces the inherited 1.
    /// </summary>
    public EmbeddedSquareAdUnitConfiguration() => adsDownloadedInAdvance = 2;
}

public sealed class CrossPromoConfigNode : ConfigNode
{
    public const string ConfigNodeKey = "CrossPromo";
    /// <summary>
    /// FullscreenAd.Show uses this text as a key of its content map, with a line break as the
    /// value.
    /// </summary>
    public const string VideoPauseJsCallString = "document.getElementById('main_video').pause();";

    /// <summary>The full name of the class that fetches the adverts. If it is empty, there is no cross-promotion.</summary>
    [TypeSelector(typeof(IWaterfallsSource))]
    public string? waterfallsSource;
    /// <summary>
    /// If false, no adverts are fetched until someone calls CrossPromoService.PrepareQueues.
    /// </summary>
    public bool prepareQueuesOnInit = true;
    public EmbeddedSquareAdUnitConfiguration embeddedSquareConfiguration = new();
    public BannerAdUnitConfiguration bannerConfiguration = new();
    public InterstitialConfiguration interstitialConfiguration = new();
    public RewardedConfiguration rewardedConfiguration = new();
    public MoreGamesConfiguration moreGamesConfiguration = new();
    public InteractiveIconsConfiguration interactiveIconsConfiguration = new();
    public string iosSchemaTranslationUrl = "";
    /// <summary>
    /// Copied to the download manager in CrossPromoService.Initialize, so a later change has no
    /// effect until that runs again.
    /// </summary>
    public int maximumConcurrentDownloads = 3;
    public EditorEventBehaviour editorEventBehaviour;
    /// <summary>
    /// Names of queues to request once the waterfalls source has been started. Null means none.
    /// </summary>
    public List<string>? additionalQueues;

    public override string Key => ConfigNodeKey;

    /// <summary>
    /// A new ad unit needs a case here, or asking for its configuration throws.
    /// </summary>
    internal AdUnitConfiguration Of(AdUnit adUnit) => adUnit switch
    {
        AdUnit.EmbeddedSquare => embeddedSquareConfiguration,
        AdUnit.Banner => bannerConfiguration,
        AdUnit.Interstitial => interstitialConfiguration,
        AdUnit.Rewarded => rewardedConfiguration,
        AdUnit.MoreGames => moreGamesConfiguration,
        AdUnit.InteractiveIcon => interactiveIconsConfiguration,
        _ => throw new ArgumentOutOfRangeException(nameof(adUnit)),
    };
}
