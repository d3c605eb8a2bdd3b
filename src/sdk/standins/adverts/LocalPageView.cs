/*
 * Reads an advert's page, fills a card with its games or picture, and reports what happens to the
 * card as events with the advert's id. The three instances share this path; their unit decides the
 * countdown, the value sent with "hidden" and the shape of the click and impression data.
 */
using Pelagon.CrossPromo;

namespace Pelagon.StandIns;

/// <summary>Shows an advert's page over the whole screen: a list of games if the page has links to games, or else a picture.</summary>
public sealed class LocalPageView : LocalWebView
{
    readonly AdUnit _unit;

    LocalPageView(AdUnit unit) => _unit = unit;

    public static LocalPageView Interstitial { get; } = new(AdUnit.Interstitial);
    public static LocalPageView Rewarded { get; } = new(AdUnit.Rewarded);
    public static LocalPageView MoreGames { get; } = new(AdUnit.MoreGames);

    /// <summary>Sends the event "shown" with true, or with false if there is nothing to show.</summary>
    public void Show(string adId, string? hostPath, string contentMap)
    {
        if (AdvertPage.Read(hostPath, contentMap) is { } page and ({ Links.Count: > 0 } or { Picture: not null }))
            Present(adId, page).Forget();
        else
            Send(adId, "shown", "false");
    }

    async Task Present(string adId, AdvertPage page)
    {
        var card = AdvertCard.Open(page.Links.Count > 0 ? "Games" : "Poster");
        // The card is already open while its pictures load, but it ignores taps until CountDown
        // reaches zero, so no click is lost before the handlers below are attached.
        if (!await Fill(card, page))
        {
            card.Object.Destroy();
            Send(adId, "shown", "false");
            return;
        }
        card.Clicked += link => SendClick(adId, link is null ? "" : Json.SerializeToString(ClickOn(link)));
        // A rewarded card can always report "true" here, because it can't be closed before its 5
        // seconds have run out.
        card.Closed += () => Send(adId, "hidden", _unit == AdUnit.Rewarded ? "true" : "");
        card.CountDown(_unit == AdUnit.Rewarded ? AdvertCard.RewardSeconds : 0);
        Send(adId, "shown", "true");
        if (page.Links.Count > 0)
            Send(adId, "impression", Json.SerializeToString(ImpressionOf(page.Links)));
    }

    static async Task<bool> Fill(AdvertCard card, AdvertPage page)
    {
        if (page.Links.Count > 0)
        {
            // WhenAll returns the icons in the order of the links, so Zip gives each game its own.
            // An icon that fails to load is null, and its row is added all the same.
            foreach (var (link, icon) in page.Links.Zip(await Task.WhenAll(page.Links.Select(link => AdvertPicture.Load(link.Icon)))))
                card.AddGame(link, icon);
            return true;
        }
        if (await AdvertPicture.Load(page.Picture) is not { } picture)
            return false;
        card.ShowPicture(picture);
        return true;
    }

    object ClickOn(PageLink link) => _unit == AdUnit.MoreGames
        ? new MoreGamesClickCallbackData { type = "click", platformId = link.App }
        : new WebEventData { links = link.ClickLinks, platformId = link.App };

    /// <summary>
    /// Passes on SeenLinks, where a click passes on ClickLinks. For MoreGames, both carry only app
    /// ids and no links.
    /// </summary>
    object ImpressionOf(List<PageLink> links) => _unit == AdUnit.MoreGames
        ? new MoreGamesImpressionCallbackData { type = "impression", platformIds = links.ConvertAll(link => link.App) }
        : new WebAppImpressEvent { data = [.. links.Select(link => new WebEventData { links = link.SeenLinks, platformId = link.App })] };
}
