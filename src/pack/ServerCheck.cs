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

/// <summary>Finds what the server, or the client behind it, couldn't make sense of in the server's files.</summary>
static partial class ServerCheck
{
    /// <summary>What travels as a number: the server's, in which file it stands, and the game's.</summary>
    static readonly (Type Server, string File, Type Game)[] Numbered =
    [
        (typeof(Gift), "rewards/Prize.cs", typeof(PrizeMessageService.AvailablePrizes)),
        (typeof(Deck), "rewards/Prize.cs", typeof(PrizeMessageService.CardDeckType)),
        (typeof(Symbol), "board/Chip.cs", typeof(SymbolsType)),
        (typeof(RaidKind), "raids/Raiders.cs", typeof(NewsFeedService.NewsFeedItemType)),
        (typeof(SaleTrigger), "store/Sales.cs", typeof(SaleTriggerType)),
        (typeof(Server.RefusalCode), "core/Refusal.cs", typeof(Vexo.App.RefusalCode)),
    ];

    /// <summary>What the client gets as it is written must fit the client's records.</summary>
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

    /// <summary>Server and client share no class, but a gift's number and a feature's name must mean the same to both.</summary>
    public static void CheckNames(Action<Place, string> report)
    {
        // 0 may have a name of its own on each side, such as None.
        foreach (var (server, file, game) in Numbered)
            foreach (int number in Enum.GetValuesAsUnderlyingType(server))
                if (number != 0 && Enum.GetName(server, number) is var name && Enum.GetName(game, number) != name)
                    report(new Place($"../src/server/{file}", 1), $"the game's {game.Name} needs {name} = {number} too");
        foreach (var gate in Enum.GetNames<Gate>().Except(Enum.GetNames<FeatureType>()))
            report(new Place("../src/server/core/Gate.cs", 1), $"FeatureType needs {gate} too");
        foreach (var kind in Enum.GetNames<FeatureKind>().Except([nameof(FeatureKind.CardPack), .. Enum.GetNames<GameFeatures>()]))
            report(new Place("../src/server/board/Outcome.cs", 1), $"GameFeatures needs {kind} too");
    }

    /// <param name="files">The JSON files by their names in the content folder.</param>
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

    /// <summary>The game must know each special by the symbol that it has for the server.</summary>
    public static void CheckSpecials(JsonFile rules, Action<Place, string> report)
    {
        foreach (var special in rules.Root.Parts["specials"].Parts.Values)
        {
            var (id, symbol) = (special.Parts["id"].Text, special.Parts["symbol"].Text);
            if (!symbol.Equals($"{Field.SymbolOf(id)}", StringComparison.OrdinalIgnoreCase))
                report(rules.PlaceOf(special), $"Field.ContentID needs {symbol} => \"{id}\"");
        }
    }

    /// <summary>Cards and islands are drawn in bundles of their numbers; the first island is built in.</summary>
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

    // The reader names a class that it couldn't make, but not what this class would have taken.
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
