using System.Text.RegularExpressions;
using ZMatchThree.Core;
using Zentro;

namespace Gemtide.Pack;

/// <summary>
/// Writes the board's rules into the content catalogue, so that client and server play by the same rules. In the catalogue,
/// <c>"$hit":"ID"</c> becomes the blast pattern of the special or mix with this ID, and <c>"$combinations"</c> and <c>"$recipes"</c> become
/// the lists that have these names in the rules.
/// </summary>
static partial class BoardRules
{
    /// <param name="path">The catalogue's file, for error messages.</param>
    public static string WriteInto(string catalogue, string path, string contentFolder)
    {
        if (!Placeholder().IsMatch(catalogue))
            return catalogue;

        var rules = new JsonFile(Path.Combine(contentFolder, "rules", "board.json")).Root;
        return Placeholder().Replace(catalogue, place => place.Groups["name"].Value switch
        {
            "hit" => Entries(HitOf(rules, place.Groups["id"].Value) ?? throw new ContentException(
                $"the board's rules have no hit for \"{place.Groups["id"]}\"", Place.After(catalogue.AsSpan(0, place.Index), path))),
            "combinations" => Records(ListIn(rules, "combinations"), typeof(MatchThreeGameplay.Combination)),
            _ => Records(ListIn(rules, "recipes"), typeof(ChipMixRecipe)),
        });
    }

    [GeneratedRegex("\"\\$(?<name>hit|combinations|recipes)\"(:\\s*\"(?<id>\\w+)\")?")]
    private static partial Regex Placeholder();

    // Empty if the rules have no list of this name. ServerCheck reports that.
    static IEnumerable<JsonPart> ListIn(JsonPart rules, string name) =>
        rules.Parts.TryGetValue(name, out var list) ? list.Parts.Values : [];

    static JsonPart? HitOf(JsonPart rules, string id) => ListIn(rules, "specials").Concat(ListIn(rules, "mixes"))
        .FirstOrDefault(owner => owner.Parts.GetValueOrDefault("id")?.Text == id)?.Parts.GetValueOrDefault("hit");

    static string Records(IEnumerable<JsonPart> list, Type type) =>
        string.Join(",", list.Select(record => $"{{\"type\":\"{type.FullName}\",{Entries(record)}}}"));

    static string Entries(JsonPart record) =>
        string.Join(",", from entry in record.Parts.Values where entry.Name != "kind" select $"\"{entry.Name}\":\"{Value(entry)}\"");

    static string Value(JsonPart entry) => entry.Name switch
    {
        "distanceType" => Number<int2.DistanceType>(entry),
        "ctype" => Number<MatchThreeGameplay.Combination.Type>(entry),
        _ => entry.Text,
    };

    // As on the server, upper and lower case make no difference. ServerCheck reports unknown names.
    static string Number<T>(JsonPart entry) where T : struct, Enum
    {
        Enum.TryParse<T>(entry.Text, ignoreCase: true, out var member);
        return member.ToString("D");
    }
}
