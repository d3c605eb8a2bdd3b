using System.Collections.Concurrent;
using System.Globalization;

namespace Pelagon.StandIns;

/// <summary>Outside services that identify an installation of the app by an id.</summary>
public enum OutsideService { Advertising, Analytics, Attribution }

/// <summary>Writes data for outside services to the log, but only if the player has consented. Nothing is sent.</summary>
public static class Journal
{
    // The ids are kept in memory too, because they may only be stored on disk with the player's consent.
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
    /// Returns the id by which the service recognises this installation. The id is random. The device's own id stays secret, because anyone
    /// who knew it could log in as the player.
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
