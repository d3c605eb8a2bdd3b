using Pelagon.CrossPromo.WaterfallSource;
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

/// <summary>
/// Reports impressions of adverts. The implementations are called in order of priority, highest first, until one returns true.
/// </summary>
public interface IImpressionTarget
{
    int Priority { get; }

    void Initialize() { }
    void Deinitialize() { }
    Task<bool> ExecuteImpression(AdUnit adUnit, DisplayedAdInfo adInfo);

    /// <summary>
    /// Reports the impression of one game on a page with several. The placeholders in <paramref name="impressionEndpoints"/> have already
    /// been filled in.
    /// </summary>
    Task<bool> ExecuteImpression(DisplayedAdInfo adInfo, List<string> impressionEndpoints);
}

/// <summary>Reports an impression by requesting its tracking links. The methods return true if at least one request succeeded.</summary>
public sealed class DefaultImpressionTarget : IImpressionTarget
{
    public int Priority => 0;

    public Task<bool> ExecuteImpression(AdUnit adUnit, DisplayedAdInfo adInfo) => Send(adInfo.Impressions, "[CP] impression");

    public Task<bool> ExecuteImpression(DisplayedAdInfo adInfo, List<string> impressionEndpoints) =>
        Send(impressionEndpoints, "[CP] Sent impression at");

    static async Task<bool> Send(List<string> links, string logLine)
    {
        var (handler, isCounted) = (new NetworkHandler(), false);
        ConsentGate.Refused += handler.CancelRequests;
        foreach (var link in links)
        {
            Log.Info($"{logLine} {link}.");
            var success = await handler.SendGetAsync(link, "[CP]");
            Log.Info($"[CP] Impression tracking request was {(success ? "success" : "failure")}.");
            isCounted |= success;
        }
        ConsentGate.Refused -= handler.CancelRequests;
        return isCounted;
    }
}
