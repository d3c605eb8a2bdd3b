using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>The player among the cast by stars: all of them, and those who share the player's waters.</summary>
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

    // Not by a divisor of the number of faces, or all neighbours would share a few.
    static bool IsLocal(Captain captain) => captain.Id % 5 < 2;

    // The sort is stable, so the player stands first among equals.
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
