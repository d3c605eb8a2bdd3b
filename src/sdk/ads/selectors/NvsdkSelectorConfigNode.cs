namespace Pelagon.Advertisements.Selectors;

public sealed class NvsdkSelectorAdUnitConfig
{
    /// <summary>Milliseconds to wait for one provider to get ready.</summary>
    public int mediationTimeout = 3000;
    public int retryCount = 3;

    /// <summary>
    /// How many paid adverts come between two promotions of the publisher's own games. With 0, a promotion is only shown if there is no
    /// suitable paid advert.
    /// </summary>
    public int crossPromoAdInterval = 2;

    /// <summary>After this many promotions in one run of the app, paid adverts are preferred; 0 means no limit.</summary>
    public int crossPromoMaxNumber;

    /// <summary>Whether a promotion may come before the first paid advert.</summary>
    public bool crossPromoPossibleFirst = true;

    /// <summary>If a paid advert brings fewer dollars per thousand impressions than this, a promotion is shown instead.</summary>
    public double revenueThreshold;
}

public sealed class NvsdkSelectorConfigNode : ConfigNode
{
    public bool importFirebaseConfig = true;
    public NvsdkSelectorAdUnitConfig? interstitialConfiguration;
    public NvsdkSelectorAdUnitConfig? rewardedVideoConfiguration;
    public NvsdkSelectorAdUnitConfig? bannerConfiguration;

    /// <summary>Milliseconds to wait before all providers are tried again.</summary>
    public int waitBeforeRetry = 100;

    public override string Key => nameof(NvsdkSelectorConfigNode);

    internal NvsdkSelectorAdUnitConfig? Of<T>() => typeof(T).Name switch
    {
        nameof(IInterstitialAdResult) => interstitialConfiguration,
        nameof(IRewardedAdResult) => rewardedVideoConfiguration,
        nameof(IBannerAdResult) => bannerConfiguration,
        _ => null,
    };
}
