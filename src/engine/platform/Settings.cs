/*
 * Keeps string values in memory and mirrors them in one text file in the home folder. Gets, sets
 * and deletes go through Values, which loads the file on first use and again once Folders.Home has
 * changed. A change marks the values dirty and starts Save on another thread. Save holds Gate only
 * while it turns the entries into text, so readers don't wait for the disk.
 */
using System.Globalization;
using System.Text;

namespace Gemtide.Engine;

/// <summary>Small values by key, which are kept after the program ends. Changes are saved automatically, on another thread.</summary>
public static class Settings
{
    /// <summary><see cref="DeleteAll()"/> spares the keys with this prefix, for example the one for the window's place.</summary>
    public const string Lasting = "lasting.";

    const string SecretMark = "secret:";
    const string PlainMark = "=";

    static readonly Lock Gate = new();
    /// <summary>
    /// Lets one save write at a time, so an older text can't replace a newer one. Take it before
    /// Gate, never while holding Gate, or two threads could block each other.
    /// </summary>
    static readonly Lock Writing = new();
    static readonly HashSet<string> SecretKeys = [];
    static readonly SortedDictionary<string, string> Loaded = new(StringComparer.Ordinal);
    static string? _home;
    static bool _isDirty;

    static string FilePath => Path.Combine(_home!, "settings.txt");

    /// <summary>
    /// Hold Gate while using this, because the getter may refill Loaded.
    /// </summary>
    static SortedDictionary<string, string> Values
    {
        get
        {
            if (_home != Folders.Home)
                Load();
            return Loaded;
        }
    }

    /// <summary>Encrypts the values of these keys in the settings file.</summary>
    public static void KeepSecret(params string[] keys)
    {
        lock (Gate)
            SecretKeys.UnionWith(keys);
    }

    public static bool Has(string key) => Find(key) is not null;

    public static string GetString(string key, string fallback = "") => Find(key) ?? fallback;

    /// <summary>
    /// A missing key and a text that doesn't parse both give the fallback. After SetFloat(key,
    /// 1.5f), GetInt(key) returns the fallback, since "1.5" is no integer.
    /// </summary>
    public static int GetInt(string key, int fallback = 0) =>
        int.TryParse(Find(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static float GetFloat(string key, float fallback = 0) =>
        float.TryParse(Find(key), CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static void SetString(string key, string value)
    {
        if (Find(key) != value)
            Change(() => Values[key] = value);
    }

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        if (Has(key))
            Change(() => Values.Remove(key));
    }

    public static void DeleteAll() => DeleteAll(key => !key.StartsWith(Lasting, StringComparison.Ordinal));

    public static void DeleteAll(Func<string, bool> matches) => Change(() =>
    {
        // Removing keys while enumerating them would throw, so the matches are listed first.
        foreach (var key in Values.Keys.Where(matches).ToList())
            Values.Remove(key);
    });

    /// <summary>Writes all changes to the disk before it returns.</summary>
    public static void Save()
    {
        lock (Writing)
        {
            string path, text;
            lock (Gate)
            {
                if (!_isDirty)
                    return;
                // Cleared before the write, so that a change made during the write sets it again
                // and the save which that change starts has work to do.
                _isDirty = false;
                (path, text) = (FilePath, string.Concat(Loaded.Select(Line)));
            }
            try
            {
                PrivateFile.Write(path, Encoding.UTF8.GetBytes(text));
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // The text didn't reach the disk, so the next call of Save has to try again.
                lock (Gate)
                    _isDirty = true;
                Log.Error($"The settings could not be saved: {failure.Message}");
            }
        }
    }

    static string? Find(string key)
    {
        lock (Gate)
            return Values.GetValueOrDefault(key);
    }

    static void Change(Action change)
    {
        lock (Gate)
        {
            change();
            _isDirty = true;
        }
        // Of several quick changes, the first save to run can write them all; the later ones then
        // find nothing dirty and return.
        Background.Track(Task.Run(Save)).Forget();
    }

    /// <summary>
    /// Escaping leaves no space or line break inside a part, so one space can separate them: key "a
    /// b" with the plain value "1 2" becomes "a%20b =1%202".
    /// </summary>
    static string Line(KeyValuePair<string, string> entry)
    {
        var (key, value) = entry;
        var written = SecretKeys.Contains(key) ? SecretMark + Secrets.Encrypt(value) : PlainMark + Uri.EscapeDataString(value);
        return $"{Uri.EscapeDataString(key)} {written}\n";
    }

    // Each key has its own line, so that a damaged line costs only one value.
    static void Load()
    {
        (_home, _isDirty) = (Folders.Home, false);
        Loaded.Clear();
        foreach (var line in ReadLines())
        {
            // An entry that is skipped here isn't in Loaded, so the next save drops it from the
            // file.
            if (line.Split(' ') is [var key, var written] && Read(Uri.UnescapeDataString(key), written) is { } value)
                Loaded[Uri.UnescapeDataString(key)] = value;
            else
                Log.Warning($"A damaged line of {FilePath} is skipped.");
        }
    }

    static string[] ReadLines()
    {
        try
        {
            return File.Exists(FilePath) ? File.ReadAllLines(FilePath) : [];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The settings could not be read: {failure.Message}");
            return [];
        }
    }

    static string? Read(string key, string written)
    {
        if (written.StartsWith(PlainMark, StringComparison.Ordinal))
            return Uri.UnescapeDataString(written[PlainMark.Length..]);
        if (!written.StartsWith(SecretMark, StringComparison.Ordinal))
            return null;

        // A value that was encrypted in the file is encrypted again when saved, even if KeepSecret
        // isn't called for its key.
        SecretKeys.Add(key);
        return Secrets.Decrypt(written[SecretMark.Length..]);
    }
}
