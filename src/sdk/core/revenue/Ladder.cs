using System.Globalization;

namespace Pelagon.BusinessLogic;

/// <summary>
/// Rising thresholds for a growing sum. Climb returns those that the sum has newly passed. The first threshold must be 0, and is never
/// returned.
/// </summary>
sealed class Ladder(double sum, params double[] steps)
{
    int _passed = Math.Max(steps.TakeWhile(step => sum >= step).Count(), 1);

    public List<double> Climb(Predicate<double> isPassed)
    {
        var climbed = steps.Skip(_passed).TakeWhile(step => isPassed(step)).ToList();
        _passed += climbed.Count;
        return climbed;
    }

    /// <summary>Starts again from the first threshold, for a sum that has been reset to 0.</summary>
    public void Descend() => _passed = 1;
}

/// <summary>The total revenue in dollars, which is kept in the settings.</summary>
sealed class LifetimeRevenue(string key)
{
    public double Sum { get; private set; } = RemoteValues.Number(Settings.GetString(key)) ?? 0;

    public void Add(double revenue) => Settings.SetString(key, (Sum += revenue).ToString(CultureInfo.InvariantCulture));

    public void Forget()
    {
        Sum = 0;
        Settings.Delete(key);
    }
}

readonly struct RemoteValues(IReadOnlyDictionary<string, string> values)
{
    public string? this[string key] => values.GetValueOrDefault(key);

    public static double? Number(string? text) =>
        double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number) ? number : null;

    public bool IsOn(string key) => "TRUE".Equals(this[key], StringComparison.OrdinalIgnoreCase);

    public string[] List(string key) => this[key]?.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) ?? [];
}
