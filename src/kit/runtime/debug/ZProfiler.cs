using System.Collections;

namespace Zentro;

/// <summary>Shows the frame time and the frame rate in the debug panel, updated once a second.</summary>
public static class ZProfiler
{
    const string Group = "Profiler";

    public static readonly Dictionary<string, AreaProfiler> areas = [];

    /// <summary>
    /// Measures the time until the result is disposed. Returns null unless a developer has added the area to <see cref="areas"/>, so that
    /// measuring costs players nothing.
    /// </summary>
    public static AreaProfiler? Area(string name)
    {
        var area = areas.GetValueOrDefault(name);
        area?.Start();
        return area;
    }

    public static IEnumerator Update()
    {
        var reportUpdate = new DelayedAccess(1, DelayedAccess.AccessMoment.ThisMoment);
        var (lastCheck, frames) = (Clock.Provider.GetTimestamp(), 0);
        while (true)
        {
            yield return null;
            frames++;
            foreach (var area in areas.Values)
                area.Frame();
            if (!reportUpdate.GetAccess())
                continue;

            Report(Clock.Provider.GetElapsedTime(lastCheck).TotalMilliseconds, frames);
            (lastCheck, frames) = (Clock.Provider.GetTimestamp(), 0);
        }
    }

    static void Report(double milliseconds, int frames)
    {
        DebugPanel.Log("Frame Time", Group, $"{milliseconds / frames:F2}ms.");
        DebugPanel.Log("FPS", Group, (int)Math.Round(frames * 1000 / milliseconds));
        foreach (var (name, area) in areas)
        {
            DebugPanel.Log(name, Group, area.GetReport(milliseconds));
            area.Clear();
        }
    }
}

/// <summary>Measures how many milliseconds a piece of code takes in each frame.</summary>
public sealed class AreaProfiler : IDisposable
{
    double memory;
    double sum;
    double min = double.MaxValue;
    double max;
    int frames;
    long? startTime;

    public static string TimeUnits(double milliseconds) => ExecutionTimer.TimeUnits(milliseconds);

    public void Start()
    {
        CompleteArea();
        startTime = Clock.Provider.GetTimestamp();
    }

    public void CompleteArea()
    {
        if (startTime is { } start)
            memory += Clock.Provider.GetElapsedTime(start).TotalMilliseconds;
        startTime = null;
    }

    public void Dispose() => CompleteArea();

    public void Frame()
    {
        frames++;
        sum += memory;
        min = Math.Min(min, memory);
        max = Math.Max(max, memory);
        memory = 0;
    }

    public void Clear()
    {
        frames = 0;
        sum = 0;
        min = double.MaxValue;
        max = 0;
        memory = 0;
    }

    public string GetReport(double totalFrameTime) =>
        frames == 0 ? "NaN" : $"{TimeUnits(sum / frames)} ({TimeUnits(min)} - {TimeUnits(max)}) [{sum / totalFrameTime * 100:F2}%]";
}

/// <summary>Measures the frame rate over ten frames at a time.</summary>
public sealed class FPSMonitor
{
    const int Sample = 10;

    float FPS = 30;
    bool isDefined;
    long lastTime = Clock.Provider.GetTimestamp();
    int frames;

    /// <summary>Must be called once in each frame.</summary>
    public void Frame()
    {
        if (++frames < Sample)
            return;

        var seconds = Clock.Provider.GetElapsedTime(lastTime).TotalSeconds;
        FPS = seconds > 0 ? (float)Math.Round(frames / seconds) : 0;
        (isDefined, frames, lastTime) = (FPS > 0, 0, Clock.Provider.GetTimestamp());
    }

    public bool GetFPS(out float fps)
    {
        fps = FPS;
        return isDefined;
    }
}
