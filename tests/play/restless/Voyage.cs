using System.Text.Json;
using Gemtide.Server;
using Vexo.UI;

namespace Gemtide.Testing;

/// <summary>Lets the restless robot play the game several times as the same player. Each run is a new process on the same folder.</summary>
public static class Voyage
{
    const string ReportMark = "report: ";
    const int Islands = 8;

    public sealed record Report(int Clicks, int Checks, Dictionary<string, int> Screens, long EndedAt);

    public static IEnumerable<string> AllScreens => typeof(PopupBase).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(PopupBase)) && !type.IsAbstract).Select(type => type.Name);

    /// <summary>
    /// The last digit of the seed is the island to start on; 0 and 9 start in the tutorial. The first run begins ten minutes before the end
    /// of a month, so that the date changes soon.
    /// </summary>
    public static List<Report> Make(int seed, int runs, int clicksPerRun)
    {
        using var home = new ScratchFolder();
        List<Report> reports = [];
        for (var run = 0; run < runs; run++)
            reports.Add(RunGame(home.Path, seed, run, clicksPerRun, reports.LastOrDefault()?.EndedAt, isLast: run == runs - 1));
        return reports;
    }

    static Report RunGame(string home, int seed, int run, int clicks, long? lastEnd, bool isLast)
    {
        var output = Isolated.Run(() =>
        {
            var random = new Random(seed * 100 + run);
            TestHost.LeaveNothingToChance(seed);
            var isNew = seed % 10 is 0 or > Islands;
            var start = lastEnd is { } end
                ? new DateTime(end).AddHours(random.Pick([0.001, 0.2, 9, 30, 100]))
                : new DateTime(2026, 1, 1).AddMonths(seed % 12 + 1).AddMinutes(-10);
            var game = PlayedGame.LaunchUnspared(
                home, start, Options, run > 0 || isNew ? null : player => Equip(player, seed % 10, random));

            var robot = new RestlessRobot(game, random, $"seed-{seed}-run-{run}");
            robot.Play(clicks, endsTidily: isLast);
            var report = new Report(robot.Clicks, robot.Checks, robot.Screens, Clock.UtcNow.Ticks);
            Console.WriteLine(ReportMark + JsonSerializer.Serialize(report));

            // Half of the runs end like a crash, so that the game can't save anything at its end.
            if (random.Next(2) == 0)
                Environment.Exit(0);
            game.Dispose();

            ServerOptions Options(ServerOptions options) => options with
            {
                Seed = random.Next(),
                NewPlayersGetTutorial = isNew,
                EditContent = (file, json) =>
                {
                    if (file == "user" && seed % 7 == 0)
                        json["recentVersion"] = "99.0.0";
                },
            };
        });
        return JsonSerializer.Deserialize<Report>(output.Split('\n').Last(line => line.StartsWith(ReportMark))[ReportMark.Length..])!;
    }

    static void Equip(PlayerState player, int island, Random random)
    {
        int[] buildings = [.. Enumerable.Range(0, 5).Select(_ => random.Next(3, 5))];
        PlayedGame.OnIsland(island, random.Pick([0, 300_000, 20_000_000, 500_000_000]), buildings)(player);
        player.Moves.Set(random.Pick([0, 50, 400]));
        player.State<FriendsState>().Friends = [.. Enumerable.Range(101, random.Next(4))];
    }
}
