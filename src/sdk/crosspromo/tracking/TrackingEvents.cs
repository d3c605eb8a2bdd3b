/*
 * Takes the entry and the current video of an advert and turns its raw tracking links into ones
 * that can be requested. ProcessUrls fills in the placeholders of each link and then appends the
 * parameters, so AddParameter must be called before it to have an effect.
 */
using Pelagon.ApplicationMetadata;

namespace Pelagon.CrossPromo;

/// <summary>
/// Completes the tracking links of a shown advert: replaces placeholders such as
/// {CAMPAIGN_ID} and appends parameters. All values are escaped.
/// </summary>
public class TrackingEvents
{
    public const string AssetIdParam = "af_ad_id";
    public const string AssetUnitFormatParam = "af_ad";
    public const string OsVersionKey = "{OS_VERSION}";

    /// <summary>
    /// Keeps the order in which parameters were added; setting a key again replaces its value in
    /// the same position.
    /// </summary>
    readonly OrderedDictionary<string, string?> _additionalAssetParams = [];
    readonly WaterfallEntry _entry;

    public TrackingEvents(AdData adData)
    {
        _entry = adData.Entry;
        if (adData.CurrentContent.VideoAsset is not { } video)
            return;
        AddParameter(AssetIdParam, video.AssetInfo?.assetId);
        AddParameter(AssetUnitFormatParam, video.AssetInfo?.originalName);
    }

    /// <summary>
    /// Each parameter starts with "&amp;", so the links need a query part of their own.
    /// </summary>
    public string AdditionalAssetParams =>
        string.Concat(_additionalAssetParams.Select(pair => $"&{Escape(pair.Key)}={Escape(pair.Value)}"));

    public void AddParameter(string key, string? value) => _additionalAssetParams[key] = value;

    public List<string> ProcessUrls(List<string>? urls) => urls?.ConvertAll(url => ReplaceMapKeys(url) + AdditionalAssetParams) ?? [];

    /// <summary>
    /// Escaping turns braces into %7B and %7D, so an inserted value can't be mistaken for another
    /// placeholder.
    /// </summary>
    public string ReplaceMapKeys(string? url) =>
        BuildReplaceMap().Aggregate(url ?? "", (link, macro) => link.Replace(macro.Key, Escape(macro.Value)));

    protected virtual Dictionary<string, string?> BuildReplaceMap() => new()
    {
        ["{SOURCE_APP_ID}"] = Core.GetService<IApplicationMetadataService>()?.StoreApplicationIdentifier,
        ["{CAMPAIGN_ID}"] = _entry.campaignId,
        ["{CREATIVE_ID}"] = _entry.creativeId,
        ["{DEVICE_MODEL}"] = Device.Model,
        ["{REGION}"] = SystemLocaleProvider.Region,
        ["{CREATIVE_NAME}"] = _entry.creativeName,
    };

    static string Escape(string? value) => Uri.EscapeDataString(value ?? "");
}
