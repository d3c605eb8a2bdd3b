using System.Reflection;

namespace Pelagon.Advertisements;

/// <summary>The outcome of showing an advert. Each interface derived from this one stands for one kind of advert.</summary>
public interface IAdResult
{
    bool WasSuccess { get; set; }
    string? ErrorDescription { get; set; }
    string? Placement { get; set; }
    bool WasClicked { get; set; }
    Type? ProviderType { get; set; }
}

[AdUnitName("Interstitial")]
public interface IInterstitialAdResult : IAdResult;

[AdUnitName("Banner")]
public interface IBannerAdResult : IAdResult;

[AdUnitName("Rewarded")]
public interface IRewardedAdResult : IAdResult
{
    bool WasRewarded { get; set; }
}

[AttributeUsage(AttributeTargets.Interface)]
public sealed class AdUnitNameAttribute(string adUnitName) : Attribute
{
    public string AdUnitName => adUnitName;

    public static string Of(Type kind) => kind.GetCustomAttribute<AdUnitNameAttribute>()?.AdUnitName ?? kind.Name;
}
