/*
 * Keeps one stopwatch for each key. StartExecution starts it, EndExecution stops it and logs the
 * time, and the TryGet methods read it, giving the time so far if it still runs.
 */
using System.Diagnostics;

namespace Pelagon.Diagnostics;

/// <summary>Measures how long named operations take.</summary>
public static class Performance
{
    const string Preamble = "Performance:";

    static readonly Dictionary<string, Stopwatch> RegisteredExecutions = [];

    /// <summary>
    /// Starting a known key again replaces its watch and discards the earlier time.
    /// </summary>
    public static void StartExecution(string key) => RegisteredExecutions[key] = Stopwatch.StartNew();

    public static void EndExecution(string key)
    {
        if (!RegisteredExecutions.TryGetValue(key, out var watch))
        {
            Log.Info($"{Preamble} The key \"{key}\" not being currently measured. ignoring");
            return;
        }
        watch.Stop();
        Log.Info($"{Preamble} Execution of \"{key}\" took {watch.ElapsedMilliseconds} ms ({watch.Elapsed.Ticks} ticks)");
    }

    public static bool TryGetExecutionTimeTicks(string key, out long ticks)
    {
        if (!RegisteredExecutions.TryGetValue(key, out var watch))
            Log.Info($"{Preamble} The key \"{key}\" has not been measured");
        // These are TimeSpan ticks of 100 ns, not raw Stopwatch ticks, so the method below turns
        // 15,000,000 into 1.5 seconds. An unknown key gives 0.
        ticks = watch?.Elapsed.Ticks ?? 0;
        return watch != null;
    }

    public static bool TryGetExecutionTimeSeconds(string key, out double seconds)
    {
        var isKnown = TryGetExecutionTimeTicks(key, out var ticks);
        seconds = TimeSpan.FromTicks(ticks).TotalSeconds;
        return isKnown;
    }
}
