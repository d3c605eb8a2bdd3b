namespace Gemtide.Server;

/// <summary>The configuration that a client fetches before it logs in. It is the same for all clients.</summary>
sealed class RemoteConfig(ContentFiles content, BundleFiles bundles)
{
    public const string DesignPath = "design";
    public const string BundlesPath = "cdn";

    public static string Hosts(Uri address) => $"""
        <?xml version="1.0" encoding="utf-8"?>
        <config>
          <httpHost>{address.GetLeftPart(UriPartial.Authority)}</httpHost>
          <cdnHost>{address}{BundlesPath}</cdnHost>
          <appResourceURL>{address}{DesignPath}</appResourceURL>
          <overrideManagerAssetBundleVersion></overrideManagerAssetBundleVersion>
          <iOSStoreUrl>https://gemtide.example/download</iOSStoreUrl>
          <androidStoreUrl>https://gemtide.example/download</androidStoreUrl>
        </config>
        """;

    public string Design(Uri address)
    {
        var design = content.Design();
        var settings = design["managerDesignEngine"]!["SettingsPopupDesign"]!;

        // The content file has only the paths of these two pages on this server, but the client needs whole addresses.
        foreach (var key in (string[])["privacyPolicyUrl", "termsOfServiceUrl"])
            settings[key] = new Uri(address, (string?)settings[key]).AbsoluteUri;
        bundles.ListIn(design["managerAssetsBundle"]!.AsObject());
        return design.ToJsonString();
    }
}
