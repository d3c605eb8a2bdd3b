using System.Text.Json.Nodes;

namespace Gemtide.Server;

/// <summary>
/// A made-up player. The level and stars rise with time, so features store only the id, and look up the rest when they need it.
/// </summary>
public sealed record Captain(long Id, string Name, int Avatar, int Level, int Stars)
{
    /// <summary>The captain in the form in which the client reads a player.</summary>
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

/// <param name="Names">The captains' names. A name's place in this list also decides the avatar, which must suit the name.</param>
/// <param name="IslandDays">
/// For each island, after how many days of play a captain of pace 1 has finished it. A captain of pace 2 needs half as many.
/// </param>
/// <param name="LateStarsPerDay">The stars that a captain of pace 1 wins each day after finishing the last island.</param>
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

/// <summary>The game's made-up players, called captains. They aren't stored, but computed anew for each command that needs them.</summary>
sealed class Cast(CastNumbers numbers) : IFeature
{
    // The id of the first captain. Id 1 is used by clients that aren't logged in yet, and the ids of real players begin at 1001.
    const long FirstId = 101;

    // If the clock was ahead when the player was created, the Created date lies in the future, and the captains would make no progress
    // until that date. So such a date is moved back to now.
    public void Map(FeatureMap map) => map.Hear<TimePassed>((call, _) => call.Player.Created = call.Past(call.Player.Created));

    public Captain[] Around(PlayerState player, DateTime now)
    {
        var seed = new Random((int)player.Id);
        var days = Math.Max(0, (now - player.Created).TotalDays);
        return [.. numbers.Names.Select((name, index) =>
        {
            // Most captains have hardly any head start, so that a new player finds some on the first island.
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
