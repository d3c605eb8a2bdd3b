using System.Diagnostics;
using System.Text.Json.Serialization;

namespace Gemtide.Bench;

/// <summary>A measurement that gives one or more rows of the result table. Each figure is measured in a process of its own.</summary>
public abstract class Figure
{
    public abstract IEnumerable<Row> Measure();

    /// <summary>Returns the median cost of one call, measured after a second of warm-up.</summary>
    protected static Cost CostOf(Action action) => Compare(action)[0];

    /// <summary>Runs every action once in each round, so that a change in the machine's speed affects all of them alike.</summary>
    protected static Cost[] Compare(params Action[] actions)
    {
        for (var warmUp = Stopwatch.StartNew(); warmUp.Elapsed.TotalSeconds < actions.Length;)
            Array.ForEach(actions, action => action());

        var samples = Array.ConvertAll(actions, _ => new List<Cost>());
        for (var watch = Stopwatch.StartNew(); samples[0].Count < 7 || watch.Elapsed.TotalSeconds < actions.Length;)
            for (var i = 0; i < actions.Length; i++)
                samples[i].Add(Once(actions[i]));

        return Array.ConvertAll(samples, costs => new Cost(Median(costs.Select(c => c.Milliseconds)), Median(costs.Select(c => c.Bytes))));
    }

    protected static Cost Once(Action action)
    {
        var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        action();
        return new Cost(Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    protected static T Median<T>(IEnumerable<T> values)
    {
        var sorted = values.Order().ToList();
        return sorted[sorted.Count / 2];
    }
}

public readonly record struct Cost(double Milliseconds, long Bytes);

/// <param name="Yardstick">A few words that say what the value is compared with, such as "budget" or "reading the file".</param>
/// <param name="Most">The highest acceptable ratio of value to yardstick; null for a row that only informs.</param>
/// <param name="Least">The lowest acceptable ratio; null if a value can't be too small.</param>
public sealed record Row(
    string What, string Unit, double Value, string Yardstick, double YardstickValue, double? Most = 1, double? Least = null)
{
    [JsonIgnore]
    public double Ratio => Value == 0 ? 0 : Value / YardstickValue;
}
