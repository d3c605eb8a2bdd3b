/*
 * Finds the figures by reflection, runs each through Isolated and prints its rows as a table. A
 * child sends its rows back as marked JSON lines on standard output, which the parent filters and
 * parses. The sequence is lazy, so a figure's rows appear before the next figure starts.
 */
using System.Text.Json;
using Gemtide.Bench;

const string RowMark = "row: ";

var figures = typeof(Figure).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Figure)) && !type.IsAbstract)
    .Where(type => args.Length == 0 || args.Any(name => type.Name.Contains(name, StringComparison.OrdinalIgnoreCase)))
    .OrderBy(type => type.Name);

Console.WriteLine($"| {"figure",-58} | {"this run",16} | {"yardstick",-46} | {"at most",7} | {"ratio",12} |");
Console.WriteLine($"|{new string('-', 60)}|{new string('-', 17)}:|{new string('-', 48)}|{new string('-', 8)}:|{new string('-', 13)}:|");
foreach (var row in figures.SelectMany(type => Measure(type.FullName!)))
{
    var yardstick = $"{row.Yardstick}: {row.YardstickValue:#,0.###} {row.Unit}";
    // Comparing with a null limit gives false, so a row without that limit can't miss it.
    var ratio = $"{(row.Ratio > row.Most || row.Ratio < row.Least ? "MISSED " : "")}{row.Ratio:0.00}";
    Console.WriteLine($"| {row.What,-58} | {$"{row.Value:#,0.###} {row.Unit}",16} | {yardstick,-46} | {row.Most,7} | {ratio,12} |");
}

static IEnumerable<Row> Measure(string figure)
{
    var output = Isolated.Run(() =>
    {
        PlayedGame.WorksAhead = true;
        foreach (var row in ((Figure)Activator.CreateInstance(Type.GetType(figure)!)!).Measure())
            Console.WriteLine(RowMark + JsonSerializer.Serialize(row));
    }, Timeout.InfiniteTimeSpan);
    return output.Split('\n').Where(line => line.StartsWith(RowMark))
        .Select(line => JsonSerializer.Deserialize<Row>(line[RowMark.Length..])!);
}
