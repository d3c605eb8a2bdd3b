using System.Text.Json;
using System.Text.RegularExpressions;
using ZMatchThree.Core;
using Zentro;

namespace Gemtide.Pack;

/// <summary>
/// Writes the board's rules into the content catalogue, so that client and server play by one file:
/// <c>"$hit":"ID"</c> becomes the blast pattern of that special or mix, <c>"$combinations"</c> and <c>"$recipes"</c> the lists.
/// </summary>
static partial class BoardRules
{
    public static string WriteInto(string catalogue, string contentFolder)
    {
        if (!Placeholder().IsMatch(catalogue))
            return catalogue;

        using var document = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(contentFolder, "rules", "board.json")));
        var rules = document.RootElement;
        return Placeholder().Replace(catalogue, place => place.Groups["name"].Value switch
        {
            "hit" => Entries(HitOf(rules, place.Groups["id"].Value)),
            "combinations" => Records(rules.GetProperty("combinations"), typeof(MatchThreeGameplay.Combination)),
            _ => Records(rules.GetProperty("recipes"), typeof(ChipMixRecipe)),
        });
    }

    [GeneratedRegex("\"\\$(?<name>hit|combinations|recipes)\"(:\"(?<id>\\w+)\")?")]
    private static partial Regex Placeholder();

    static JsonElement HitOf(JsonElement rules, string id)
    {
        foreach (var owner in rules.GetProperty("specials").EnumerateArray().Concat(rules.GetProperty("mixes").EnumerateArray()))
            if (owner.GetProperty("id").ValueEquals(id))
                return owner.GetProperty("hit");
        throw new ContentException($"the board's rules have no special or mix \"{id}\"");
    }

    static string Records(JsonElement list, Type type) =>
        string.Join(",", list.EnumerateArray().Select(record => $"{{\"type\":\"{type.FullName}\",{Entries(record)}}}"));

    static string Entries(JsonElement record) =>
        string.Join(",", from entry in record.EnumerateObject() where entry.Name != "kind" select $"\"{entry.Name}\":\"{Value(entry)}\"");

    // The rules name the members of enumerations; the catalogue holds their numbers.
    static string Value(JsonProperty entry) => entry.Name switch
    {
        "distanceType" => Number<int2.DistanceType>(entry),
        "ctype" => Number<MatchThreeGameplay.Combination.Type>(entry),
        _ => entry.Value.ToString(),
    };

    static string Number<T>(JsonProperty entry) where T : struct, Enum => Enum.TryParse<T>(entry.Value.ToString(), out var member)
        ? member.ToString("D")
        : throw new ContentException($"\"{entry.Name}\" in the board's rules must be one of {string.Join(", ", Enum.GetNames<T>())}");
}
