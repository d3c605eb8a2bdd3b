using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// Ranks the player and the captains (made-up players) by stars: once among all, and once among those of the player's country.
/// </summary>
sealed class StarRanking : IFeature
{
    public void Map(FeatureMap map) => map.Command("player/get_star_ranking", Describe);

    static JsonObject Describe(Call call)
    {
        call.RequireOpen(Gate.Leaderboard);
        return new JsonObject
        {
            ["globalStarsRanking"] = Rank(call.Player, call.Captains),
            ["countryStarsRanking"] = Rank(call.Player, call.Captains.Where(IsLocal)),
        };
    }

    // The countries are made up: two in five captains live in the player's country.
    static bool IsLocal(Captain captain) => captain.Id % 5 < 2;

    // The player is first in the list and the sort is stable, so with equal stars the player ranks before the captains.
    static JsonArray Rank(PlayerState player, IEnumerable<Captain> others)
    {
        var own = (Row: player.Profile(), player.Stars, IsLocal: true, IsOwn: true);
        var all = others.Select(captain => (Row: captain.Profile(), captain.Stars, IsLocal: IsLocal(captain), IsOwn: false)).Prepend(own);
        return Wire.List(all.OrderByDescending(entry => entry.Stars).Index(), place =>
        {
            var row = place.Item.Row;
            row["rank"] = place.Index + 1;
            row["points"] = place.Item.Stars;
            row["country"] = place.Item.IsLocal ? "Home Waters" : "Far Seas";
            row["isCurrentPlayer"] = place.Item.IsOwn;
            return row;
        });
    }
}
