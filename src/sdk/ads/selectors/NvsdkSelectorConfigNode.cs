namespace Pelagon.Advertisements.Selectors;

public sealed class NvsdkSelectorAdUnitConfig
{
    /// <summary>Milliseconds that one provider has to get ready.</summary>
    public int mediationTimeout = 3000;
    public int retryCount = 3;

    /// <summary>Paid adverts between two promotions. With 0, promotions only fill in.</summary>
    public int crossPromoAdInterval = 2;

    /// <summary>In one run of the app; 0 for no limit.</summary>
    public int crossPromoMaxNumber;

    /// <summary>A promotion may come before the first paid advert.</summary>
    public bool crossPromoPossibleFirst = true;

    /// <summary>Dollars for a thousand showings, below which a promotion is worth more.</summary>
    public double revenueThreshold;
}

public sealed class NvsdkSelectorConfigNode : ConfigNode
{
    public bool importFirebaseConfig = true;
    public NvsdkSelectorAdUnitConfig? interstitialConfiguration;
    public NvsdkSelectorAdUnitConfig? rewardedVideoConfiguration;
    public NvsdkSelectorAdUnitConfig? bannerConfiguration;

    /// <summary>Milliseconds between two cycles of a selection.</summary>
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
