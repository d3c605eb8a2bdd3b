using System.Diagnostics;
using System.Text;

namespace Zentro;

/// <summary>A stopwatch with named checkpoints. When it is disposed, it reports the times.</summary>
public sealed class ExecutionTimer(string title, Action<string>? onDispose = null) : IDisposable
{
    readonly long start = Stopwatch.GetTimestamp();
    readonly List<Checkpoint> checkpoints = [];

    double Milliseconds => Stopwatch.GetElapsedTime(start).TotalMilliseconds;

    public void Flash(string? name = null) => checkpoints.Add(new(Milliseconds, name));

    public void Dispose()
    {
        var report = new StringBuilder(title).Append(checkpoints.Count == 0 ? ": " : ":\nTotal: ").Append(TimeUnits(Milliseconds));
        var previous = 0.0;
        foreach (var (index, checkpoint) in checkpoints.Index())
        {
            report.Append($"\n{checkpoint.name ?? $"Checkpoint{index}"}: {TimeUnits(checkpoint.time - previous)}");
            previous = checkpoint.time;
        }
        (onDispose ?? ZDebug.Log.Plain)(report.ToString());
    }

    public static string TimeUnits(double ms) => ms switch
    {
        < 0 => "-" + TimeUnits(-ms),
        >= 1000 => "{0:F2}s.".FormatText(ms / 1000),
        >= 1 => "{0:F2}ms.".FormatText(ms),
        >= 0.001f => "{0:F2}mcs.".FormatText(ms * 1000),
        >= 0.000001f => "{0:F2}ns.".FormatText(ms * 1000000),
        0 => "0",
        _ => "~0",
    };

    readonly record struct Checkpoint(double time, string? name);
}
