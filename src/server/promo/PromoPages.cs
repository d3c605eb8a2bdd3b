using System.Xml.Linq;

namespace Gemtide.Server;

sealed class PromoPages(string contentFolder)
{
    /// <summary>A page with one picture. The client replaces the placeholder by the picture's address.</summary>
    public static string Frame { get; } = WebPage.Write("Sample advert", Image("$asset_path_0$"));

    public static string Store(PromotedGame game) => WebPage.Write(
        game.Name,
        Image($"/{Pictures.Route}/{game.Picture("square")}.png"),
        new XElement("h1", game.Name),
        new XElement("p", game.Blurb),
        new XElement("p", "This game is made up. There is nothing to install, and this page comes from your own computer."));

    /// <param name="links">Makes the links that the page holds for each game. Null if the client gets the links separately.</param>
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
