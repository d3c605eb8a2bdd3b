using System.Xml.Linq;

namespace Gemtide.Server;

/// <summary>Writes the HTML pages that a browser may show. They are valid XML, because the game reads some of them itself.</summary>
static class WebPage
{
    const string Style = "body { margin: 2em auto; max-width: 26em; background: #2a2580; color: #d9d6ff; font: 1.2em sans-serif; "
        + "text-align: center } h1 { color: #fff } img { max-width: 100%; border-radius: 1em } a { display: block } "
        + "p { text-align: left; line-height: 1.5 }";

    public static string Write(string title, params IEnumerable<XElement> body) => "<!DOCTYPE html>\n" + new XElement(
        "html", new XElement("head", new XElement("title", title), new XElement("style", Style)), new XElement("body", body));
}
