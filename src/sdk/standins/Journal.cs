using System.Collections.Concurrent;
using System.Globalization;

namespace Pelagon.StandIns;

/// <summary>Outside services that identify an installation of the app by an id.</summary>
public enum OutsideService { Advertising, Analytics, Attribution }

/// <summary>Writes to the log what would be sent to an outside service, if the player has consented.</summary>
public static class Journal
{
    // The ids are kept in memory too, because they can't be stored until the player has answered the consent question.
    static readonly ConcurrentDictionary<OutsideService, string> Ids = [];

    static Journal()
    {
        ConsentGate.Refused += ForgetIds;
        if (LocalConsent.Answer == false)
            ForgetIds();
    }

    public static string Describe<T>(IReadOnlyDictionary<string, T>? values) => string.Concat(
        values?.Select(entry => string.Create(CultureInfo.InvariantCulture, $" {entry.Key}={entry.Value}")) ?? []);

    /// <summary>
    /// Returns a random id, which is stored if the player has consented. The device's own id isn't
    /// used, because anyone who knows it could log in as the player.
    /// </summary>
    public static string IdFor(OutsideService service)
    {
        var id = Ids.GetOrAdd(service, _ => Settings.GetString(KeyOf(service), Guid.NewGuid().ToString()));
        ConsentGate.Pass(() => Settings.SetString(KeyOf(service), id));
        return id;
    }

    public static void Write(string line) => ConsentGate.Pass(() => EngineLog.Info(line));

    static string KeyOf(OutsideService service) => $"StandIn_{service}Id";

    // Deletes the ids, so that a player who consents again later isn't recognised.
    static void ForgetIds()
    {
        Ids.Clear();
        Array.ForEach(Enum.GetValues<OutsideService>(), service => Settings.Delete(KeyOf(service)));
    }
}
