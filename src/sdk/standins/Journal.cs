using System.Collections.Concurrent;
using System.Globalization;

namespace Pelagon.StandIns;

/// <summary>Those that know an installation by an id.</summary>
public enum OutsideService { Advertising, Analytics, Attribution }

/// <summary>What an outside service would be sent goes into the log instead, and only if the player agrees.</summary>
public static class Journal
{
    // Nothing is stored before the player has answered, and yet all hear of the same id.
    static readonly ConcurrentDictionary<OutsideService, string> Ids = [];

    static Journal()
    {
        ConsentGate.Refused += ForgetIds;
        if (LocalConsent.Answer == false)
            ForgetIds();
    }

    public static string Describe<T>(IReadOnlyDictionary<string, T>? values) => string.Concat(
        values?.Select(entry => string.Create(CultureInfo.InvariantCulture, $" {entry.Key}={entry.Value}")) ?? []);

    /// <summary>A made-up id, kept while the player agrees. The device's own has no part in it: that one is enough to log in.</summary>
    public static string IdFor(OutsideService service)
    {
        var id = Ids.GetOrAdd(service, _ => Settings.GetString(KeyOf(service), Guid.NewGuid().ToString()));
        ConsentGate.Pass(() => Settings.SetString(KeyOf(service), id));
        return id;
    }

    public static void Write(string line) => ConsentGate.Pass(() => EngineLog.Info(line));

    static string KeyOf(OutsideService service) => $"StandIn_{service}Id";

    // Whoever says yes again must not be recognised.
    static void ForgetIds()
    {
        Ids.Clear();
        Array.ForEach(Enum.GetValues<OutsideService>(), service => Settings.Delete(KeyOf(service)));
    }
}
