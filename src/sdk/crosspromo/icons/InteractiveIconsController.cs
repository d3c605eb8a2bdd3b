using Pelagon.CrossPromo.InteractiveIcons;

namespace Pelagon.CrossPromo;

/// <summary>
/// Creates icons for the games in the queue, one after another. Two icons that exist at the same time never show the same game.
/// </summary>
public sealed class InteractiveIconsController(CrossPromoService service)
    : AdUnitControllerBase(service, AdUnit.InteractiveIcon, needsPage: false, needsMedia: true)
{
    readonly Dictionary<string, string?> _appByIcon = [];

    public override IAd? GetAdForPlacement(string placement)
    {
        for (var left = QueueFor(placement)?.Count ?? 0; left > 0 && NextReady(placement) is { } next; left--)
        {
            var icon = _appByIcon.ContainsValue(next.Entry.internalId) ? null : CreateAd(DisplayedAdInfo.FromAdData(next, placement));
            AdvanceQueue(placement);
            if (icon is null)
                continue;
            LogCreated(next);
            return icon;
        }
        return null;
    }

    public void OnAdUnloaded(string adId)
    {
        Log.Info($"[CP] Icon with id {adId} has been unloaded.");
        _appByIcon.Remove(adId);
    }

    protected override IAd CreateAd(DisplayedAdInfo info)
    {
        var icon = new InteractiveIcon(this, info);
        Log.Info($"[CP] Add icon id to icons. Id: {icon.Identifier} Uri: {info.adData!.localContentAssetUrl}.");
        _appByIcon[icon.Identifier] = info.promotedAppId;
        return icon;
    }
}
