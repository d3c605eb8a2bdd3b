using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>A made-up player at one moment. Id, name and avatar never change, so a feature stores only the id.</summary>
public sealed record Captain(long Id, string Name, int Avatar, int Level, int Stars)
{
    /// <summary>As the client's record of a player.</summary>
    public JsonObject Profile() => new()
    {
        ["guid"] = Id,
        ["name"] = Name,
        ["avatar"] = Avatar,
        ["isBot"] = true,
        ["winnings"] = new JsonObject { ["stars"] = Stars },
        ["level"] = new JsonObject { ["levelNumber"] = Level },
    };
}

/// <param name="Names">The avatars take turns, so each name suits the face in its place.</param>
/// <param name="IslandDays">When a captain of pace 1 finishes each island.</param>
/// <param name="LateStarsPerDay">What still comes in after the last island.</param>
sealed record CastNumbers(
    string[] Names,
    int Avatars,
    int StarsPerIsland,
    double[] IslandDays,
    double LateStarsPerDay,
    double SlowestPace,
    double FastestPace,
    double LongestHeadStartDays) : IChecked
{
    public void Check(NumberCheck check)
    {
        check.That(Names.Length is > 0 and < 900 && Names.Distinct().Count() == Names.Length, "names: needs 1 to 899 different ones.");
        check.Positive(Avatars);
        check.Positive(StarsPerIsland);
        check.Positive(SlowestPace);
        check.That(IslandDays.Length == check.Numbers<GameTuning>().Islands, "islandDays: needs one entry for each island.");
        check.That(IslandDays.Prepend(0).Zip(IslandDays).All(pair => pair.First < pair.Second), "islandDays: must rise.");
    }
}

/// <summary>The other players of every feature. Nothing of them is stored: they follow from the player's id and the clock.</summary>
sealed class Cast(CastNumbers numbers) : IFeature
{
    // Above the id of a client that has not logged in, and below those of real players.
    const long FirstId = 101;

    // Whoever began under a clock that ran ahead would have captains who stand still until then.
    public void Map(FeatureMap map) => map.Hear<TimePassed>((call, _) => call.Player.Created = call.Past(call.Player.Created));

    public Captain[] Around(PlayerState player, DateTime now)
    {
        var seed = new Random((int)player.Id);
        var days = Math.Max(0, (now - player.Created).TotalDays);
        return [.. numbers.Names.Select((name, index) =>
        {
            // Most began about when the player did, so that there are always some on the same island.
            var headStart = numbers.LongestHeadStartDays * Math.Pow(seed.NextDouble(), 5);
            var pace = double.Lerp(numbers.SlowestPace, numbers.FastestPace, seed.NextDouble());
            var stars = StarsAfter((headStart + days) * pace);
            var level = Math.Min(1 + stars / numbers.StarsPerIsland, numbers.IslandDays.Length);
            return new Captain(FirstId + index, name, 1 + index % numbers.Avatars, level, stars);
        })];
    }

    int StarsAfter(double days)
    {
        var ends = numbers.IslandDays;
        var island = Array.FindIndex(ends, end => days < end);
        if (island < 0)
            return ends.Length * numbers.StarsPerIsland + (int)((days - ends[^1]) * numbers.LateStarsPerDay);
        var start = island == 0 ? 0 : ends[island - 1];
        return Math.Max(1, (int)((island + (days - start) / (ends[island] - start)) * numbers.StarsPerIsland));
    }
}
