/*
 * Adds a last resort to the click handling of ClickTarget: if the base class has opened nothing,
 * Open starts the installed game or goes to its store page. AndroidStore builds the store link
 * from the vendor that ChooseStore set earlier, and ContentHost resolves it before it is opened.
 */
using Pelagon.StandIns;
using Pelagon.Web;

namespace Pelagon.CrossPromo.Android;

/// <summary>If the advert contains no address to open, opens the advertised game or its store page by the package name.</summary>
public sealed class ClickTargetAndroid : ClickTarget
{
    public override async Task<bool> ExecuteClick(AdUnit adUnit, DisplayedAdInfo adInfo) =>
        await base.ExecuteClick(adUnit, adInfo) || await Open(adInfo.bundleId, adInfo);

    /// <summary>
    /// The base method only requests the tracking links and returns false, so Open does the
    /// opening. It gets the appId of the clicked game, not the bundleId of the whole advert.
    /// </summary>
    public override async Task<bool> ExecuteClick(AdUnit adUnit, DisplayedAdInfo adInfo, string appId, List<string> trackingEndpoints) =>
        await base.ExecuteClick(adUnit, adInfo, appId, trackingEndpoints) || await Open(appId, adInfo);

    static async Task<bool> Open(string? bundleId, DisplayedAdInfo adInfo)
    {
        if (!adInfo.isInstalled)
            return await AndroidStore.OpenStore(bundleId, adInfo.vendorBundleId, adInfo.utmSource);
        LocalApps.OpenAppDirectly(bundleId);
        return true;
    }
}

/// <summary>Opens store pages. The promoted games are invented, so their store pages are on this game's own server.</summary>
public static class AndroidStore
{
    public const string AmazonVendor = "com.amazon.venezia";
    public const string SamsungVendor = "com.sec.android.app.samsungapps";

    public static async Task<bool> OpenStore(string? bundleId, string? vendorBundleId, string? utmSource)
    {
        Log.Info($"[CP] Opening using store details {bundleId}");
        return WebAddress.TryOpen(await ContentHost.Resolve(GetStoreLink(bundleId, vendorBundleId, utmSource)));
    }

    public static string GetStoreLink(string? bundleId, string? vendorBundleId, string? utmSource)
    {
        // Null and unknown vendors throw, so vendorBundleId must be set before a click gets here.
        var start = vendorBundleId switch
        {
            PromotedApp.DefaultVendor => "/store/apps/details?id=",
            AmazonVendor => "/gp/mas/dl/android?p=",
            SamsungVendor => "samsungapps://ProductDetail/",
            _ => throw new ArgumentException($"Store no supported! Vendor bundle id: {vendorBundleId}."),
        };
        // With the default vendor, "com.example.game" and "promo" give
        // "/store/apps/details?id=com.example.game&utm_source=promo".
        var suffix = string.IsNullOrEmpty(utmSource) ? "" : $"&utm_source={Uri.EscapeDataString(utmSource)}";
        return start + Uri.EscapeDataString(bundleId ?? "") + suffix;
    }
}
