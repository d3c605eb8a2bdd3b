using System.Globalization;

namespace Pelagon.StandIns;

/// <summary>What an outside service would be sent goes into the log instead, and only if the player agrees.</summary>
public static class Journal
{
    public static string Describe<T>(IReadOnlyDictionary<string, T>? values) => string.Concat(
        values?.Select(entry => string.Create(CultureInfo.InvariantCulture, $" {entry.Key}={entry.Value}")) ?? []);

    /// <summary>A stand-in's id for this installation. It has nothing to do with the device's own id, which is enough to log in.</summary>
    public static string StoredId(string key)
    {
        if (!Settings.Has(key))
            Settings.SetString(key, Guid.NewGuid().ToString());
        return Settings.GetString(key);
    }

    public static void Write(string line) => ConsentGate.Pass(() => EngineLog.Info(line));
}
