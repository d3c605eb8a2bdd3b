using System.Diagnostics;
using System.Text.Json.Serialization;

namespace Gemtide.Bench;

/// <summary>One or more rows of the table. Each figure is measured in a process of its own.</summary>
public abstract class Figure
{
    public abstract IEnumerable<Row> Measure();

    /// <summary>The median cost of one call, after a second for the compiler to warm up.</summary>
    protected static Cost CostOf(Action action) => Compare(action)[0];

    /// <summary>Runs them in turn, so that a machine whose speed drifts is fair to all.</summary>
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

/// <param name="Yardstick">What the value is held against: a plain way to do the same, or a budget.</param>
/// <param name="Most">The highest ratio of value to yardstick that is good enough; none for a row that only informs.</param>
/// <param name="Least">The lowest such ratio, where too little is a miss as well.</param>
public sealed record Row(
    string What, string Unit, double Value, string Yardstick, double YardstickValue, double? Most = 1, double? Least = null)
{
    [JsonIgnore]
    public double Ratio => Value == 0 ? 0 : Value / YardstickValue;
}
