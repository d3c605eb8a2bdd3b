/*
 * Sends robot voyages through the game on up to three threads and collects their reports in
 * concurrent bags. A failing seed leaves its message in a text file and contributes no clicks,
 * because its exception comes before any of its reports are added. Afterwards the visits to each
 * screen are summed over the passed runs.
 */
using System.Collections.Concurrent;

namespace Gemtide.Bench;

/// <summary>
/// Runs a robot that clicks whatever the screen offers, 2,000 times for each of the seeds 1 to 50, and counts failures. The environment
/// variable RESTLESS_SEEDS=17-20 chooses other seeds.
/// </summary>
public sealed class Restless : Figure
{
    public override IEnumerable<Row> Measure()
    {
        // Both ends are needed and both are included: "17-20" gives the four seeds 17, 18, 19 and
        // 20.
        var range = Array.ConvertAll((Environment.GetEnvironmentVariable("RESTLESS_SEEDS") ?? "1-50").Split('-'), int.Parse);
        // Without buffering, a thread takes one seed at a time, so no seeds wait behind a slow one
        // while another thread is idle.
        var seeds = Partitioner.Create(Enumerable.Range(range[0], range[1] - range[0] + 1), EnumerablePartitionerOptions.NoBuffering);
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "../../../restless")).FullName;
        ConcurrentBag<Voyage.Report> passed = [];
        ConcurrentBag<int> failed = [];
        Parallel.ForEach(seeds, new ParallelOptions { MaxDegreeOfParallelism = 3 }, seed =>
        {
            try
            {
                Voyage.Make(seed, runs: 3, clicksPerRun: 667).ForEach(passed.Add);
            }
            catch (InvalidOperationException failure)
            {
                failed.Add(seed);
                File.WriteAllText(Path.Combine(folder, $"seed-{seed}.txt"), failure.Message);
            }
        });

        // Starts from the list of all screens, so one that was never met still gets a zero and
        // comes first in popups.txt.
        var taps = Voyage.AllScreens.ToDictionary(screen => screen, screen => passed.Sum(run => run.Screens.GetValueOrDefault(screen)));
        File.WriteAllLines(Path.Combine(folder, "popups.txt"), taps.OrderBy(pair => pair.Value).Select(pair => $"{pair.Value} {pair.Key}"));
        return
        [
            new Row("Restless clicks that passed", "", passed.Sum(run => run.Clicks), "checks", passed.Sum(run => run.Checks), Most: null),
            new Row("Seeds that failed (see artifacts/restless)", "", failed.Count, "allowed", 0),
            new Row("Kinds of popup that it met", "", taps.Count(pair => pair.Value > 0), "there are", taps.Count, Most: null),
        ];
    }
}
