/*
 * Carries the data of one advert impression to the listeners of AdImpression; the class returns
 * its constructor arguments unchanged, and only the mediation name and the revenue are declared as
 * always present.
 */
namespace Pelagon.Advertisements;

public interface IAdImpressionInfo
{
    string Mediation { get; }
    string? AdNetwork { get; }
    string? AdFormat { get; }
    string? AdUnitId { get; }
    string? Placement { get; }

    /// <summary>Revenue from this impression, in dollars.</summary>
    double Revenue { get; }
}

public class AdImpressionInfo(string mediation, string? placement, double revenue, string? adNetwork, string? adFormat, string? adUnitId)
    : IAdImpressionInfo
{
    public string Mediation => mediation;
    public string? AdNetwork => adNetwork;
    public string? AdFormat => adFormat;
    public string? AdUnitId => adUnitId;
    public string? Placement => placement;
    public double Revenue => revenue;
}
