using System.Text.RegularExpressions;

namespace Gemtide.Server;

/// <summary>How the client finds a promoted game's page after a click: by redirect, web address, store address or package name.</summary>
enum ClickRoad { Redirect, Web, Store, Package }

sealed record PromotedGame(string Id, string Name, string Blurb, ClickRoad Road) : IChecked
{
    public string Package => $"example.vexo.{Id.Replace("-", "")}";

    public string Picture(string kind) => $"promo/{Id}-{kind}";

    public void Check(NumberCheck check)
    {
        check.That(Regex.IsMatch(Id, "^[a-z0-9-]+$"), "an id has only small letters, digits and dashes.");
        foreach (var kind in new[] { "icon", "poster", "square", "banner" })
            check.Picture(Picture(kind), "id");
    }
}

/// <param name="Split">The ids of the games that share one full-screen advert.</param>
sealed record PromoNumbers(string Campaign, PromotedGame[] Games, string[] Split) : IChecked
{
    public IEnumerable<PromotedGame> SplitGames => Games.Where(game => Split.Contains(game.Id));

    public void Check(NumberCheck check)
    {
        check.Unique(Games.Select((game, index) => ($"games[{index}].id", game.Package)));
        check.That(Split.Length > 1 && SplitGames.Count() == Split.Length, "split: this advert needs at least two of the games.");
    }
}
