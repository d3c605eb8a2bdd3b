/*
 * Adds up purchase prices across app starts, and sends an event to the attribution provider or
 * Facebook for each threshold that the sum newly reaches. Until Apply brings thresholds, Count
 * only raises the sum.
 */
using System.Globalization;
using Pelagon.Attribution;
using Pelagon.Facebook;

namespace Pelagon.BusinessLogic;

/// <summary>Reports when the sum of all purchases reaches a threshold. The remote configuration defines the thresholds.</summary>
sealed class IapRevenueTracking
{
    readonly LifetimeRevenue _lifetimeRevenue = new("NV_LIFETIME_IAP_REVENUE");
    Ladder _mmpThresholdList = new(0);
    Ladder _fbThresholdList = new(0);

    public void Apply(RemoteValues remote)
    {
        // With a sum of 12 and the list 5,10,20, only 20 is still to be reported.
        _fbThresholdList = LadderOf(remote.List("IAP_REVENUE_FB_THRESHOLD_LIST"));
        _mmpThresholdList = LadderOf(remote.List("IAP_REVENUE_MMP_THRESHOLD_LIST"));
    }

    public void Count(string baseCost)
    {
        _lifetimeRevenue.Add(RemoteValues.Number(baseCost) ?? 0);
        foreach (var threshold in _mmpThresholdList.Climb(step => _lifetimeRevenue.Sum >= step))
            Core.GetService<IAttributionService>()?.SendEvent($"{EventName(threshold)}_mmp");
        foreach (var threshold in _fbThresholdList.Climb(step => _lifetimeRevenue.Sum >= step))
            Core.GetService<IFacebookService>()?.LogEvent($"{EventName(threshold)}_fb");
    }

    /// <summary>
    /// The ".000" must go before the point is replaced: 5 gives iap_revenue_over_5, and 4.99 gives
    /// iap_revenue_over_4_990.
    /// </summary>
    static string EventName(double threshold) =>
        "iap_revenue_over_" + threshold.ToString("F3", CultureInfo.InvariantCulture).Replace(".000", "").Replace('.', '_');

    /// <summary>
    /// Text that isn't a positive number is dropped. The list must be rising, because Climb stops
    /// at the first step not reached.
    /// </summary>
    Ladder LadderOf(string[] thresholds) =>
        new(_lifetimeRevenue.Sum, [0, .. thresholds.Select(text => RemoteValues.Number(text) ?? 0).Where(step => step > 0)]);
}
