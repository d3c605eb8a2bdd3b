/*
 * Holds the outcome of one advert; the values can be set because the controller fills in the
 * provider and, after a failed show, the error before it passes the result to the listeners.
 */
namespace Pelagon.Advertisements;

public abstract class AdResultBase(string? placement) : IAdResult
{
    public bool WasSuccess { get; set; }
    public string? ErrorDescription { get; set; }
    public string? Placement { get; set; } = placement;
    public bool WasClicked { get; set; }
    public Type? ProviderType { get; set; }

    /// <summary>
    /// Shows "null" as the provider until the controller has set ProviderType at the end of a show.
    /// </summary>
    protected string Origin => $"Type: {GetType().Name} Provider: {ProviderType?.Name ?? "null"}  ";

    public override string ToString() => $"Result: WasSuccess: {WasSuccess} {Origin}";
}

public class InterstitialAdResult(string? placement) : AdResultBase(placement), IInterstitialAdResult;

public class BannerAdResult(string? placement) : AdResultBase(placement), IBannerAdResult;

public class RewardedAdResult(string? placement) : AdResultBase(placement), IRewardedAdResult
{
    public bool WasRewarded { get; set; }

    public override string ToString() => $"Result: WasSuccess: {WasSuccess} WasRewarded: {WasRewarded} {Origin}";
}
