using System.Globalization;

namespace Pelagon.StandIns;

/// <summary>
/// What an outside service would be sent goes into the log instead, and only if the player agrees. The first lines wait for the answer.
/// Safe on any thread.
/// </summary>
sealed class Journal
{
    const int MostWaiting = 100;

    readonly Queue<string> _waiting = [];
    bool? _isAllowed;

    public static string Describe<T>(IReadOnlyDictionary<string, T>? values) => string.Concat(
        values?.Select(entry => string.Create(CultureInfo.InvariantCulture, $" {entry.Key}={entry.Value}")) ?? []);

    /// <summary>A stand-in's id for this installation. It has nothing to do with the device's own id, which is enough to log in.</summary>
    public static string StoredId(string key)
    {
        if (!Settings.Has(key))
            Settings.SetString(key, Guid.NewGuid().ToString());
        return Settings.GetString(key);
    }

    public void Decide(bool isAllowed)
    {
        lock (_waiting)
        {
            _isAllowed = isAllowed;
            while (_waiting.TryDequeue(out var line))
                Write(line);
        }
    }

    public void Write(string line)
    {
        lock (_waiting)
        {
            if (_isAllowed == true)
                EngineLog.Info(line);
            else if (_isAllowed is null && _waiting.Count < MostWaiting)
                _waiting.Enqueue(line);
        }
    }
}
