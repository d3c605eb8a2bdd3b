/*
 * Reads and writes values in the settings store under fixed keys. Longs and booleans are kept as
 * text, so their getters go through GetString and parse, while floats are read directly. A missing
 * key is told apart from a stored value by HasKey, and each getter turns it into its own result:
 * null, 0 or the caller's default.
 */
using System.Globalization;

namespace Vexo.App;

/// <summary>Keys in the settings store, and typed access to their values.</summary>
public static class ConstStoredPrefs
{
    public const string APP_VERSION = "APP_VERSION";
    public const string AGREED_TO_EULA_AGREEMENT = "AGREED_TO_EULA_AGREEMENT";
    public const string LOGIN_PREF = "LoginPref";
    public const string LAST_USER_GUID = "LAST_USER_GUID";
    public const string GUEST_USER_GUID = "GUEST_USER_GUID";
    public const string GUEST_SOCKET_GUID = "GUEST_SOCKET_GUID";
    public const string OVERRIDE_LOCAL_ID_KEY = "OVERRIDE_LOCAL_ID_KEY";
    public const string DEBUG_LOCATION_BUILDING_TEXT_PREF = "DEBUG_LOCATION_BUILDING_TEXT_PREF";
    /// <summary>
    /// The stored text says COINS where the constant says COIN. Values are found by the text, so
    /// changing it would lose those already saved.
    /// </summary>
    public const string DEBUG_COIN_STORE_TEXT_PREF = "DEBUG_COINS_STORE_TEXT_PREF";
    public const string DEBUG_SHOWING_BOTS_PREF = "DEBUG_SHOWING_BOTS_PREF";
    public const string DEBUG_SHOWING_GUID_PREF = "DEBUG_SHOWING_GUID_PREF";
    public const string DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF = "DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF";
    public const string DEBUG_SHOWING_SOUND_LOGS_PREF = "DEBUG_SHOWING_SOUND_LOGS_PREF";
    public const string DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF = "DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF";
    public const string DEBUG_SHOWING_HTTP_LOGS_PREF = "DEBUG_SHOWING_HTTP_LOGS_PREF";
    public const string DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF = "DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF";
    public const string DEBUG_SHOWING_SOCKET_LOGS_PREF = "DEBUG_SHOWING_SOCKET_LOGS_PREF";
    public const string DEBUG_TOGGLE_ADS_STATUS_PREF = "DEBUG_TOGGLE_ADS_STATUS_PREF";
    public const string DEBUG_SKIP_LOGIN_POPUPS_FLOW = "DEBUG_SKIP_LOGIN_POPUPS_FLOW";

    /// <summary>
    /// Runs at the first call of a method of this class. Reading a constant doesn't trigger it,
    /// because constants are compiled into the code that uses them.
    /// </summary>
    static ConstStoredPrefs() => Settings.KeepSecret(GUEST_SOCKET_GUID, OVERRIDE_LOCAL_ID_KEY);

    public static bool HasKey(string key) => Settings.Has(key);

    public static void ResetKey(string key) => Settings.Delete(key);

    public static string? GetString(string key) => HasKey(key) ? Settings.GetString(key) : null;

    public static float? GetFloat(string key) => HasKey(key) ? Settings.GetFloat(key) : null;

    /// <summary>
    /// Returns 0 for a missing key, for text that is no number and for a number too large for a
    /// long, so a stored 0 can't be told from these.
    /// </summary>
    public static long GetLong(string key) => long.TryParse(GetString(key), CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>
    /// The default applies only to a missing key. Text that can't be parsed, such as "1" or an
    /// empty string, is logged and gives false, even if whenAbsent is true.
    /// </summary>
    public static bool GetBool(string key, bool whenAbsent = false)
    {
        if (GetString(key) is not { } text)
            return whenAbsent;
        if (bool.TryParse(text, out var value))
            return value;

        VexoLog.LogError(text.Length == 0
            ? $"ConstStoredPrefs: Parsing value of pref -> {key} is NULL or EMPTY, returning false as value!"
            : $"ConstStoredPrefs: Couldn't parse value -> {text} of StoredPerf -> {key} to a boolean type!");
        return false;
    }

    public static void SetString(string key, string text) => Settings.SetString(key, text);

    /// <summary>
    /// Writes "True" or "False", which bool.TryParse in GetBool reads back.
    /// </summary>
    public static void SetBool(string key, bool value) => SetString(key, value.ToString());

    /// <summary>True only at the first call for this key. Later calls return false, even after the game has been restarted.</summary>
    public static bool IsFirstTime(string key)
    {
        if (GetBool(key))
            return false;

        // The mark is stored before the method returns, so a second call in the same session
        // already gets false.
        SetBool(key, true);
        return true;
    }

    public static void SetLong(string key, long value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
}
