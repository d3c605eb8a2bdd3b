namespace Gemtide.Bench;

/// <summary>
/// Measures how long the program takes to start with the built-in server and an advanced player's saved game. To compare it with another
/// build, set the environment variable EARLIER_BUILD to the folder artifacts/bin/Gemtide.Desktop/debug of another checkout.
/// </summary>
public sealed class ProgramStart : Figure
{
    const int Starts = 11;

    public override IEnumerable<Row> Measure()
    {
        using var home = new ScratchFolder();
        using var earlierHome = new ScratchFolder();
        Veteran.Start(home.Path).Dispose();
        var earlier = Environment.GetEnvironmentVariable("EARLIER_BUILD") is { } folder ? new DirectoryInfo(folder) : null;

        var pairs = Enumerable.Range(0, Starts + 1)
            .Select(_ => (
                Own: Time(new DesktopProcess("--data", home.Path)),
                Earlier: earlier is null ? default : Time(new DesktopProcess(earlier, "--data", earlierHome.Path))))
            .ToList()[1..];
        var playable = Median(pairs.Select(pair => pair.Own.Playable));
        yield return new Row("Start to the first frame", "s", Median(pairs.Select(pair => pair.Own.FirstFrame)), "budget", 0.7);
        yield return new Row("Start to the loader's end", "s", Median(pairs.Select(pair => pair.Own.Loaded)), "budget", 1.2);
        yield return new Row("Start to the playable board", "s", playable, "budget", 1.5);
        if (earlier is not null)
            yield return new Row("The same", "s", playable, "the earlier build", Median(pairs.Select(pair => pair.Earlier.Playable)), 1.15);
    }

    static (double FirstFrame, double Loaded, double Playable) Time(DesktopProcess program)
    {
        using (program)
        {
            var times = (program.SecondsUntil("First frame"), program.SecondsUntil("Loaded"), program.SecondsUntil("Playable"));
            program.AskToEnd();
            return times;
        }
    }
}
