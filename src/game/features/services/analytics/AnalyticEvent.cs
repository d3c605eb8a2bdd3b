/*
 * Collects an event's name and parameters through chained `With` calls, and defines the flags that
 * choose its receivers. `ClientEventManager` enumerates the parameters and turns them into texts
 * for each service.
 */
using System.Collections;
using Vexo.App;

namespace Vexo.Analytics;

/// <summary>An event that is sent to outside services, such as analytics. Its name is also one of its parameters.</summary>
public sealed class AnalyticEvent(string eventName, string? eventToken = null) : IEnumerable<KeyValuePair<string, object?>>
{
    /// <summary>
    /// Setting "eventName" through `With` changes this parameter, but not `EventName`, which
    /// chooses the token.
    /// </summary>
    readonly Dictionary<string, object?> _parameters = new() { ["eventName"] = eventName };

    [Flags]
    public enum AnalyticType : short
    {
        None = 0,
        Adjust = 1,
        AdjustPartner = 2,
        FirebaseAnalytics = 4,
        OneSignalEvents = 8,
        /// <summary>
        /// Leaves out `AdjustPartner`, which is no receiver of its own: it only matters together
        /// with `Adjust`.
        /// </summary>
        All = Adjust | FirebaseAnalytics | OneSignalEvents,
    }

    public string EventName => eventName;
    public string? EventToken => eventToken;
    public AdjustEvent? CustomAdjustEvent { get; private set; }

    public AnalyticEvent With(string key, object? value) => this.With(() => _parameters[key] = value);

    public AnalyticEvent With(AdjustEvent customAdjustEvent) => this.With(() => CustomAdjustEvent = customAdjustEvent);

    /// <summary>
    /// Returns the live dictionary, so changes to it change the event.
    /// </summary>
    public Dictionary<string, object?> GetDictionary() => _parameters;

    public string GetJson() => Json.Write(_parameters);

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => _parameters.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
