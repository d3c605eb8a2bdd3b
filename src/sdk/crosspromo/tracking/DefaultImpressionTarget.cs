using Pelagon.CrossPromo.WaterfallSource;
using Pelagon.StandIns;

namespace Pelagon.CrossPromo;

/// <summary>The targets are asked by priority, highest first, until one answers true.</summary>
public interface IImpressionTarget
{
    int Priority { get; }

    void Initialize() { }
    void Deinitialize() { }
    Task<bool> ExecuteImpression(AdUnit adUnit, DisplayedAdInfo adInfo);

    /// <summary>For one of several games on a page; its links are ready to be sent.</summary>
    Task<bool> ExecuteImpression(DisplayedAdInfo adInfo, List<string> impressionEndpoints);
}

/// <summary>Requests every link in turn, and has succeeded if one of them has.</summary>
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
