using System.Diagnostics;

namespace Gemtide.Bench;

/// <summary>
/// Measures the processor load and the frame rate of the real program in a window, while the board rests. The graphics driver's threads
/// don't count. They can be recognised by their names only on Linux, so nothing is measured on other systems.
/// </summary>
public sealed class WindowLoad : Figure
{
    const double TicksPerSecond = 100;

    public override IEnumerable<Row> Measure()
    {
        if (!OperatingSystem.IsLinux())
            return [];

        using var home = new ScratchFolder();
        using var program = new DesktopProcess("--no-tutorial", "--data", home.Path);
        program.SecondsUntil("Playable");
        Thread.Sleep(TimeSpan.FromSeconds(3));

        var (before, watch) = (OwnSeconds(program.Id), Stopwatch.StartNew());
        Thread.Sleep(TimeSpan.FromSeconds(20));
        var share = (OwnSeconds(program.Id) - before) / watch.Elapsed.TotalSeconds;

        program.AskToEnd();
        var rate = program.NumberIn("Closed at ");
        return
        [
            new Row("In the window: share of one core outside the driver", "%", share * 100, "budget", 35),
            new Row("In the window: from frame to frame", "ms", 1000 / rate, "60 a second", 1000 / 60.0, Most: 1.02),
        ];
    }

    static double OwnSeconds(int process) => Directory.GetDirectories($"/proc/{process}/task")
        .Select(thread => File.ReadAllText(Path.Combine(thread, "stat")))
        .Where(stat => !stat.Contains("(llvmpipe"))
        .Sum(stat => stat[stat.LastIndexOf(')')..].Split(' ')[12..14].Sum(long.Parse)) / TicksPerSecond;
}
