/*
 * Keeps testers' values as text in Settings. PrefsParam reads its key once, in the constructor,
 * and then answers from memory, so two instances with the same key don't see each other's later
 * changes. Its setter updates the memory and the storage before it raises OnChanged.
 * PrefsParamPrefs has no such copy and uses another key prefix, so the same key names a separate
 * value there.
 */
using System.Globalization;

namespace Pelagon.TesterGUI;

/// <summary>A value that testers can change, and that is kept when the app restarts. It is stored only when it changes.</summary>
public class PrefsParam<T>
{
    readonly string _key;
    T _lastValue;

    public PrefsParam(string key, T defaultValue = default!)
    {
        (_key, _lastValue) = (GetKey(key), defaultValue);
        try
        {
            // Without a stored value, the default stays in memory and isn't written.
            if (HasValue)
                _lastValue = ReadValue();
        }
        catch (FormatException failure)
        {
            Log.Error($"[TesterGUI:PrefsParam] Failed to parse stored value for key {_key}={Settings.GetString(_key)} with exception "
                + $"'{failure.Message}'. This issue should be transient - will dissapear when new values are serialized");
        }
    }

    public event Action? OnChanged;

    public bool HasValue => Settings.Has(_key);

    public T Value
    {
        get => _lastValue;
        set
        {
            // Setting the default while nothing is stored ends here too, so HasValue stays false.
            if (EqualityComparer<T>.Default.Equals(_lastValue, value))
                return;
            // The invariant culture matches ReadValue: 0.5 is stored as "0.5" and can be read back
            // after the device's language changes.
            Settings.SetString(_key, Convert.ToString(_lastValue = value, CultureInfo.InvariantCulture) ?? "");
            OnChanged?.Invoke();
        }
    }

    public static string GetKey(string incomingKey) => "TesterGuiPrefs_" + incomingKey;

    /// <summary>
    /// Throws a FormatException if the text doesn't fit the type, such as "abc" for a float. The
    /// value in memory isn't updated.
    /// </summary>
    public T ReadValue() => (T)Convert.ChangeType(Settings.GetString(_key), typeof(T), CultureInfo.InvariantCulture);
}

public sealed class BoolParam(string key, bool defaultValue = false) : PrefsParam<bool>(key, defaultValue);

public sealed class FloatParam(string key, float defaultValue = 0) : PrefsParam<float>(key, defaultValue);

public sealed class StringParam(string key, string defaultValue = "") : PrefsParam<string>(key, defaultValue);

public static class PrefsToggle
{
    /// <summary>Creates a toggle whose state is stored under its name.</summary>
    public static Toggle Create(IElementFactory factory, string name, bool defaultValue) =>
        factory.GetToggle(name, name, _ => { }, defaultValue);
}

/// <summary>Like PrefsParam, but reads the stored value each time, and logs every access.</summary>
public sealed class PrefsParamPrefs<T>(string key, T defaultValue = default!)
{
    readonly string _key = "PrefsParam_" + key;

    public event Action? OnChanged;

    public bool HasValue => Settings.Has(_key);
    public bool IsSet => HasValue;

    public T Value
    {
        get
        {
            var stored = HasValue ? (T)Convert.ChangeType(Settings.GetString(_key), typeof(T)) : defaultValue;
            EngineLog.Info($"returning Value {stored}");
            return stored;
        }
        set
        {
            // Unlike PrefsParam, this stores the value and raises OnChanged even if the value is
            // the same as before.
            EngineLog.Info($"Writing {_key} = {value}");
            Settings.SetString(_key, $"{value}");
            OnChanged?.Invoke();
        }
    }
}
