namespace Pelagon.Advertisements.LevelPlay;

public sealed class AdapterUseChoice
{
    public string? adapterName;
    public bool use = true;
    public bool isRequired;
    public bool isDefault;
}

public sealed class LevelPlayConfigNode : ConfigNode
{
    public List<AdapterUseChoice> appleAdapters = [];
    public List<AdapterUseChoice> androidAdapters = [];
    public string appKey = "invalid";
    public string adMobAppId = "invalid";
    public string segmentName = "istestwithbid";
    public bool enableTestSuite = true;
    public bool enableAdaptersDebug = true;

    /// <summary>The consent platform's id for the advert network. If the platform doesn't know this id, the network never starts.</summary>
    public string serviceId = StandIns.LocalConsent.AdsServiceId;
    public bool shouldTrackNetworkState = true;

    public override string Key => nameof(LevelPlayConfigNode);

    internal static LevelPlayConfigNode Current => Core.Config.GetConfigNode<LevelPlayConfigNode>(nameof(LevelPlayConfigNode));
}
