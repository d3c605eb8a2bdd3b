using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using Gemtide.Server;
using Gemtide.Server.Rules;
using Vexo.App;
using Vexo.Play;
using Vexo.Services;
using Vexo.UI;
using ZMatchThree.Core;

namespace Gemtide.Pack;

/// <summary>Finds mistakes in the server's files that would cause errors in the server or in the game.</summary>
static partial class ServerCheck
{
    /// <summary>
    /// Enumerations that server and game exchange as numbers: the server's type, the file that defines it, and the game's type.
    /// </summary>
    static readonly (Type Server, string File, Type Game)[] Numbered =
    [
        (typeof(Gift), "rewards/Prize.cs", typeof(PrizeMessageService.AvailablePrizes)),
        (typeof(Deck), "rewards/Prize.cs", typeof(PrizeMessageService.CardDeckType)),
        (typeof(Symbol), "board/Chip.cs", typeof(SymbolsType)),
        (typeof(RaidKind), "raids/Raiders.cs", typeof(NewsFeedService.NewsFeedItemType)),
        (typeof(SaleTrigger), "store/Sales.cs", typeof(SaleTriggerType)),
        (typeof(Server.RefusalCode), "core/Refusal.cs", typeof(Vexo.App.RefusalCode)),
    ];

    /// <summary>
    /// Checks the records "design" and "user", which the server sends to the client unchanged, against the client's classes.
    /// </summary>
    public static void CheckRecords(string name, JsonFile file, Action<Place, string> report)
    {
        var check = new RecordCheck(file, RecordCheck.Properties, report);
        foreach (var (key, type) in new[] { ("design", typeof(AppDesignDataObjects.AppDesign)), ("user", typeof(UserData)) })
        {
            if (name == $"server/{key}.json")
                check.Compare(file.Root, type);
            else if (file.Root.Parts.TryGetValue(key, out var part))
                check.Compare(part, type);
        }
    }

    /// <summary>Checks that the enumerations of server and game agree. Each side has its own, because the two share no classes.</summary>
    public static void CheckNames(Action<Place, string> report)
    {
        // The value 0 may have different names on the two sides, such as None and Transparent.
        foreach (var (server, file, game) in Numbered)
            foreach (int number in Enum.GetValuesAsUnderlyingType(server))
                if (number != 0 && Enum.GetName(server, number) is var name && Enum.GetName(game, number) != name)
                    report(new Place($"../src/server/{file}", 1), $"the game's {game.Name} needs {name} = {number} too");
        foreach (var gate in Enum.GetNames<Gate>().Except(Enum.GetNames<FeatureType>()))
            report(new Place("../src/server/core/Gate.cs", 1), $"FeatureType needs {gate} too");
        foreach (var kind in Enum.GetNames<FeatureKind>().Except([nameof(FeatureKind.CardPack), .. Enum.GetNames<GameFeatures>()]))
            report(new Place("../src/server/board/Outcome.cs", 1), $"GameFeatures needs {kind} too");
    }

    /// <param name="files">The JSON files by their paths in the content folder.</param>
    public static void CheckNumbers(string source, Dictionary<string, JsonFile> files, Action<Place, string> report)
    {
        foreach (var mistake in NumberCheck.Run(source))
        {
            var parts = mistake.Split(": ");
            var text = Lack().Replace(string.Join(": ", parts[1..]), "this needs ").TrimStart(':', ' ');
            if (!files.TryGetValue(parts[0], out var file))
            {
                report(new Place(parts[0], 1), text);
                continue;
            }
            var path = string.Join('.', parts[1..].TakeWhile(part => !part.Contains(' ')));
            var entry = file.Find(path);
            report(file.PlaceOf(entry), Refusal().Match(text) is { Success: true } refusal ? $"{path}: {Explained(refusal, entry)}" : text);
        }
    }

    /// <summary>Reports specials for which the game and the rules name different symbols.</summary>
    public static void CheckSpecials(JsonFile rules, Action<Place, string> report)
    {
        foreach (var special in rules.Root.Parts["specials"].Parts.Values)
        {
            var (id, symbol) = (special.Parts["id"].Text, special.Parts["symbol"].Text);
            if (!symbol.Equals($"{Field.SymbolOf(id)}", StringComparison.OrdinalIgnoreCase))
                report(rules.PlaceOf(special), $"Field.ContentID needs {symbol} => \"{id}\"");
        }
    }

    /// <summary>
    /// Reports cards and islands without a bundle that holds their drawings. The first island needs none, because its drawings come with
    /// the game.
    /// </summary>
    public static void CheckBundles(string source, Dictionary<string, JsonFile> files, Action<Place, string> report)
    {
        if (!Directory.Exists(Path.Combine(source, "bundles")))
            return;
        var (album, village) = (files["server/album.json"], files["server/village.json"]);
        foreach (var (collection, numbers) in album.Root.Parts["collections"].Parts.Values.Index())
            foreach (var (card, entry) in numbers.Parts["cards"].Parts.Values.Index())
                Need(album, entry, $"collections/collections_bundles/{collection + 1:0000}/{card + 1}");
        foreach (var (island, entry) in village.Root.Parts["islands"].Parts.Values.Index().Skip(1))
            Need(village, entry, $"locations/locations_bundles/{island + 1:000}");

        void Need(JsonFile file, JsonPart entry, string bundle)
        {
            if (!Directory.Exists(Path.Combine(source, "bundles", bundle)))
                report(file.PlaceOf(entry), $"its drawings are missing: bundles/{bundle}");
        }
    }

    // The JSON reader's own message only names a class. The message that is made here says what the file may contain.
    static string Explained(Match refusal, JsonPart entry)
    {
        var name = refusal.Groups["type"].Value;
        var type = typeof(NumberCheck).Assembly.GetType(name) ?? Type.GetType(name)!;
        if (refusal.Groups["member"] is { Success: true } member)
            return ContentException.Unknown($"member of {type.Name} named", member.Value, type.GetProperties().Select(NameOf)).Message;

        var (wanted, given) = Array.Find(type.GetProperties(), property => NameOf(property) == entry.Name) is { } property
            ? (Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType, entry.Text)
            : (type, entry.Kind == JsonTokenType.String ? entry.Text : entry.Name);
        return wanted.IsEnum
            ? ContentException.Unknown(wanted.Name, given, Enum.GetNames(wanted)).Message
            : $"{RecordCheck.Wanted(wanted)} belongs here";
    }

    static string NameOf(PropertyInfo property) => JsonNamingPolicy.CamelCase.ConvertName(property.Name);

    [GeneratedRegex("JSON deserialization for type .* was missing required properties including: ")]
    private static partial Regex Lack();

    [GeneratedRegex(@"(property '(?<member>[^']+)' could not be mapped.* type '|converted to )"
        + @"(?<type>Gemtide[\w.+]+\w|System\.\w+(?=\.$))")]
    private static partial Regex Refusal();
}
