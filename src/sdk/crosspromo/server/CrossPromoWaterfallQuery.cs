/*
 * Defines the JSON bodies exchanged with the server for an advert queue: the query with app,
 * device and user data, and the response with one queue per ad unit, each holding items with their
 * files, click targets and analytics. CrossPromoWaterfallSource fills the query and reads the
 * response.
 */
namespace Pelagon.CrossPromo.WaterfallSource;

public sealed class CrossPromoWaterfallQuery
{
    public string? productId;
    public string? queueName;

    /// <summary>The advertising id. All platforms send it in this field.</summary>
    public string? idfa;
    public string? idfv;
    public string? gaid;
    public string? userCountry;
    public string? userRegion;
    public CrossPromoScreenResolution? resolution;
    public string? osType;
    public string? osVersion;
    public int deviceMemory;
    public string? userAgent;
    public List<string>? supportedClickTargets;
    public List<string>? adUnits;
    public string? deviceModel;
}

public sealed class CrossPromoScreenResolution
{
    public int width;
    public int height;
}

public sealed class CrossPromoWaterfallResponse
{
    public string? productId;
    public string? productName;
    public string? waterfallId;
    public string? queueName;
    /// <summary>
    /// Entries can be null, so the search by ad unit has to allow for that.
    /// </summary>
    public List<CrossPromoQueue?>? queues;
}

public sealed class CrossPromoQueue
{
    /// <summary>
    /// Compared with the name from GetAdUnitTypeString; a queue with another name is ignored.
    /// </summary>
    public string? adUnit;
    public List<QueueItem?>? queue;
}

public sealed class QueueItem
{
    public string? productName;
    public string? productId;
    public List<QueueAsset?>? assets;
    public CrossPromoClickTarget? clickTargets;
    public CrossPromoAnalytics? analytics;
    public string? creativeId;
    public string? creativeName;
    public string? clickTarget;
}

public sealed class QueueAsset
{
    public string? url;
    public string? adUnitFormat;
    public string? assetId;
    public string? originalName;
    public string? size;
    public bool isSplitScreen;
}
