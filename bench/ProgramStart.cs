namespace Gemtide.Bench;

/// <summary>From the start of the process, with the built-in server and a player whom it knows.</summary>
public sealed class ProgramStart : Figure
{
    public override IEnumerable<Row> Measure()
    {
        using var home = new ScratchFolder();
        var starts = Enumerable.Range(0, 6).Select(_ => Start(home.Path)).ToList()[1..];
        yield return new Row("Start to the first frame", "s", Median(starts.Select(start => start.FirstFrame)), "budget", 0.7);
        yield return new Row("Start to the loader's end", "s", Median(starts.Select(start => start.Loaded)), "budget", 1.2);
        yield return new Row("Start to the playable board", "s", Median(starts.Select(start => start.Playable)), "budget", 1.5);
    }

    static (double FirstFrame, double Loaded, double Playable) Start(string home)
    {
        using var program = new DesktopProcess("--no-tutorial", "--data", home);
        var times = (program.SecondsUntil("First frame"), program.SecondsUntil("Loaded"), program.SecondsUntil("Playable"));
        program.AskToEnd();
        return times;
    }
}
