using System.Xml.Linq;

namespace Gemtide.Server;

/// <summary>The promotion service's pages. They are XML too, as the game reads them itself, and echo no request.</summary>
sealed class PromoPages(string contentFolder)
{
    /// <summary>Around one picture, whose address the game puts in.</summary>
    public static string Frame { get; } = WebPage.Write("Sample advert", Image("$asset_path_0$"));

    public static string Store(PromotedGame game) => WebPage.Write(
        game.Name,
        Image($"/{Pictures.Route}/{game.Picture("square")}.png"),
        new XElement("h1", game.Name),
        new XElement("p", game.Blurb),
        new XElement("p", "This game is made up. There is nothing to install, and this page comes from your own computer."));

    /// <param name="links">Left out where the game already knows each one's links.</param>
    public string List(IEnumerable<PromotedGame> games, PromoQueues? links) =>
        WebPage.Write("More games", games.Select(game => new XElement(
            "a",
            new XAttribute("data-app", game.Package),
            new XAttribute("data-links", links?.Link("click", game, "interstitial") ?? ""),
            new XAttribute("data-seen", links?.Link("seen", game, "interstitial") ?? ""),
            Image($"data:image/png;base64,{Convert.ToBase64String(Pictures.Read(contentFolder, game.Picture("icon")))}"),
            game.Name)));

    static XElement Image(string source) => new("img", new XAttribute("src", source), new XAttribute("alt", ""));
}
