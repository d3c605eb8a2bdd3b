/*
 * Supplies the application's store identifier and its legal URLs. Initialize fetches the
 * configuration node, and each URL request then looks for an entry in the current language and
 * otherwise takes the general URL. The language comes from SystemLocaleProvider at the time of the
 * call, so a change applies to the next request.
 */
namespace Pelagon.ApplicationMetadata;

[ServiceIdentifyingType]
public interface IApplicationMetadataService : ICoreService
{
    string StoreApplicationIdentifier { get; }

    string GetPrivacyPolicyUrl(bool shouldGetMobileView = false);
    string GetTermsOfServiceUrl(bool shouldGetMobileView = false);
}

[RequiredServices]
public sealed class ApplicationMetadataService : CoreService, IApplicationMetadataService
{
    /// <summary>
    /// Starts with a question mark, so it suits only URLs without a query of their own.
    /// </summary>
    public const string MobileViewUrlSuffix = "?layout=mobile";

    /// <summary>
    /// The empty node lets the getters work before Initialize has run.
    /// </summary>
    ApplicationMetadataConfigNode _configNode = new();

    public string StoreApplicationIdentifier => Device.AppId;

    /// <summary>
    /// Ignores case, so "EN" matches "en". The first match wins; the region plays no part.
    /// </summary>
    LocalizedPrivacyPolicyUrls? Localized => _configNode.localizedUrls?.Find(urls =>
        SystemLocaleProvider.Language.Equals(urls.isoLanguageCode, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// The parentheses matter: + binds more tightly than ??, so without them a localized URL would
    /// lose the mobile suffix.
    /// </summary>
    public string GetPrivacyPolicyUrl(bool shouldGetMobileView = false) =>
        (Localized?.privacyPolicyUrl ?? _configNode.privacyPolicyUrl) + (shouldGetMobileView ? MobileViewUrlSuffix : "");

    public string GetTermsOfServiceUrl(bool shouldGetMobileView = false) =>
        (Localized?.termsOfServiceUrl ?? _configNode.termsOfServiceUrl) + (shouldGetMobileView ? MobileViewUrlSuffix : "");

    protected override void Initialize() =>
        _configNode = Core.Config.GetConfigNode<ApplicationMetadataConfigNode>(ApplicationMetadataConfigNode.ConfigKey);

    protected override void Deinitialize() { }
}

public sealed class ApplicationMetadataConfigNode : ConfigNode
{
    public const string ConfigKey = "core_applicationMetadata";

    public int companyIndex;
    public bool useCustomUrls;
    public string termsOfServiceUrl = "";
    public string privacyPolicyUrl = "";
    public List<LocalizedPrivacyPolicyUrls>? localizedUrls = [];
    public string advertisingAttributionReportEndpoint = "";
    public string appStoreId = "";

    public override string Key => ConfigKey;
}

public sealed class LocalizedPrivacyPolicyUrls
{
    public string isoLanguageCode = "";
    public string privacyPolicyUrl = "";
    public string termsOfServiceUrl = "";
}

/// <summary>
/// Two-letter codes of the language and region. They don't follow the system's settings, because the program runs without culture data.
/// </summary>
public static class SystemLocaleProvider
{
    public static string Language { get; set; } = "en";
    public static string Region { get; set; } = "US";
}
