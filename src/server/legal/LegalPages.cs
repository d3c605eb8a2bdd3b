/*
 * Builds two fixed pages once, when the class is initialised, and answers both routes with those
 * stored strings, so a request needs no player state and a changed text shows only after a
 * restart.
 */
using System.Xml.Linq;

namespace Gemtide.Server;

/// <summary>
/// The terms of service and the privacy policy, which the menu links to. If you change what the server stores, change these texts too.
/// </summary>
sealed class LegalPages : IFeature
{
    static readonly string Terms = Page(
        "Terms of Service",
        "Gemtide is yours to play, as much and as long as you like.",
        "No money is charged. The store's prices are make-believe, and what you win or buy is worth nothing outside the game.",
        "The other captains and the games in the adverts are made up.",
        "Your game comes without a guarantee. If it is dear to you, keep a copy of its folder.");

    /// <summary>
    /// A comma starts a new paragraph, while a plus only continues the sentence on the next line:
    /// these six strings after the title make four paragraphs.
    /// </summary>
    static readonly string Privacy = Page(
        "Privacy Policy",
        "Your game is kept by its own server, where this page comes from. Unless you chose another one, it runs inside the game, on "
            + "your computer. It passes nothing on to anybody.",
        "If you said yes to notes, it also keeps the steps and windows that you came across, and which adverts you watched. Without your "
            + "yes, it doesn't. Change your answer whenever you like: menu, Settings, Your Privacy. A no deletes the notes.",
        "Either way it keeps what you write to the support, and error messages, so that faults can be found.",
        "To delete all of it, delete the folder \"Gemtide\" in your user's local application data.");

    public void Map(FeatureMap map)
    {
        map.Route("terms", (http, _) => http.Response.SendAsync("text/html", Terms));
        map.Route("privacy", (http, _) => http.Response.SendAsync("text/html", Privacy));
    }

    /// <summary>
    /// The title is used twice, for the page itself and as the heading put before the paragraphs.
    /// XElement takes each text as plain characters, so a tag written in it, such as &lt;b&gt;,
    /// would be escaped, not applied.
    /// </summary>
    static string Page(string title, params string[] paragraphs) =>
        WebPage.Write(title, paragraphs.Select(text => new XElement("p", text)).Prepend(new XElement("h1", title)));
}
