namespace Pelagon.Advertisements;

/// <summary>How a show has ended. Each interface derived from this one is a kind of advert.</summary>
public interface IAdResult
{
    bool WasSuccess { get; set; }
    string? ErrorDescription { get; set; }
    string? Placement { get; set; }
    bool WasClicked { get; set; }
    Type? ProviderType { get; set; }
}

public interface IInterstitialAdResult : IAdResult;

public interface IBannerAdResult : IAdResult;

public interface IRewardedAdResult : IAdResult
{
    bool WasRewarded { get; set; }
}
