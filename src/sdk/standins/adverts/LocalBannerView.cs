/*
 * Loads a banner's picture asynchronously, shows it in a strip and reports each step as an event
 * with the banner's id. Show, Hide and Unload all go through TakeAway, whose counter makes loads
 * that are still running obsolete.
 */
namespace Pelagon.StandIns;

/// <summary>Shows one banner at a time. If a banner is hidden or replaced while its picture is loading, it doesn't appear.</summary>
public sealed class LocalBannerView : LocalWebView
{
    AdvertStrip? _strip;
    string? _bannerId;
    int _changes;

    public void Show(string bannerId, string? hostPath, string contentMap)
    {
        if (_bannerId is { } older && older != bannerId)
        {
            Send(older, "override");
            Unload(older);
        }
        _bannerId = bannerId;
        Present(bannerId, AdvertPage.Read(hostPath, contentMap)).Forget();
    }

    public void Hide()
    {
        TakeAway();
        // The id is kept, so a hidden banner can still be unloaded or overridden.
        if (_bannerId != null)
            Send(_bannerId, "hidden");
    }

    public void Unload(string bannerId)
    {
        if (bannerId != _bannerId)
            return;
        TakeAway();
        _bannerId = null;
        Send(bannerId, "unloaded");
    }

    async Task Present(string bannerId, AdvertPage? page)
    {
        TakeAway();
        var asked = _changes;
        var picture = await AdvertPicture.Load(page?.Picture);
        // For example, Show raises the counter to 1 and Hide to 2. The load that remembered 1 then
        // ends without a strip or a "shown" event.
        if (asked != _changes)
            return;
        if (picture != null)
            _strip = AdvertStrip.Open(() => SendClick(bannerId), picture);
        Send(bannerId, "shown", picture is null ? "false" : "true");
    }

    void TakeAway()
    {
        _changes++;
        _strip?.Object.Destroy();
        _strip = null;
    }
}
