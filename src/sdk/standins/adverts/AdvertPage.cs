using System.Xml;
using System.Xml.Linq;

namespace Pelagon.StandIns;

/// <summary>
/// A game on an advert's page. ClickLinks are requested to report a click on the game, and SeenLinks to report that it was seen. Icon is a
/// "data:" URL.
/// </summary>
sealed record PageLink(string App, List<string> ClickLinks, List<string> SeenLinks, string Text, string? Icon);

/// <summary>What the stand-ins read from an advert's web page. They don't display the page itself, and don't run its scripts.</summary>
/// <param name="Picture">
/// The address of the advert's picture. It comes from the contentMap that is passed to Read, not from the page.
/// </param>
sealed record AdvertPage(List<PageLink> Links, string? Picture)
{
    const int MostLinks = 50;

    static readonly XmlReaderSettings Safe = new() { DtdProcessing = DtdProcessing.Ignore, MaxCharactersInDocument = 4 << 20 };

    /// <summary>Returns null if the file is missing or isn't valid XML.</summary>
    public static AdvertPage? Read(string? path, string contentMap)
    {
        try
        {
            using var file = File.OpenRead(path ?? "");
            using var reader = XmlReader.Create(file, Safe);
            var links = Named(XDocument.Load(reader), "a").Where(anchor => anchor.Attribute("data-app") != null).Take(MostLinks);
            var picture = Json.DeserializeFromString<Dictionary<string, string>>(contentMap)?.GetValueOrDefault("$asset_path_0$");
            return new AdvertPage([.. links.Select(LinkOf)], picture);
        }
        catch (Exception failure) when (failure is XmlException or IOException or UnauthorizedAccessException or ArgumentException)
        {
            EngineLog.Warning($"An advert's page can't be read: {failure.Message}");
            return null;
        }
    }

    static IEnumerable<XElement> Named(XContainer within, string name) => within.Descendants().Where(each => each.Name.LocalName == name);

    static PageLink LinkOf(XElement anchor)
    {
        var icon = Named(anchor, "img").Select(image => (string?)image.Attribute("src"))
            .FirstOrDefault(source => source?.StartsWith("data:") == true);
        return new PageLink((string)anchor.Attribute("data-app")!, Words("data-links"), Words("data-seen"), anchor.Value.Trim(), icon);

        List<string> Words(string attribute) =>
            [.. ((string?)anchor.Attribute(attribute) ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)];
    }
}
