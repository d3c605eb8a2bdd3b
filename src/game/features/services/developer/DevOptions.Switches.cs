/*
 * Keeps the console's on/off settings in stored preferences, under the Switches and Logs tabs. No
 * property has a field of its own: the getter reads a key through GetBool and the setter writes it
 * through SetBool, so a change counts from the next read. Some log settings also say what holds
 * before anything is stored.
 */
using System.ComponentModel;
using static Vexo.App.ConstStoredPrefs;

namespace Vexo.App;

public sealed partial class DevOptions
{
    /// <summary>
    /// A getter and its setter must use one key, or the row would show a value that its switch
    /// doesn't change.
    /// </summary>
    [Category("Switches")]
    public bool ShowBots
    {
        get => GetBool(DEBUG_SHOWING_BOTS_PREF);
        set => SetBool(DEBUG_SHOWING_BOTS_PREF, value);
    }

    [Category("Switches")]
    public bool ShowGuid
    {
        get => GetBool(DEBUG_SHOWING_GUID_PREF);
        set => SetBool(DEBUG_SHOWING_GUID_PREF, value);
    }

    [Category("Switches")]
    public bool ShowBuildingDebugText
    {
        get => GetBool(DEBUG_LOCATION_BUILDING_TEXT_PREF);
        set => SetBool(DEBUG_LOCATION_BUILDING_TEXT_PREF, value);
    }

    [Category("Switches")]
    public bool ShowCoinStoreDebugText
    {
        get => GetBool(DEBUG_COIN_STORE_TEXT_PREF);
        set => SetBool(DEBUG_COIN_STORE_TEXT_PREF, value);
    }

    [Category("Switches")]
    public bool SkipLoginPopupsFlow
    {
        get => GetBool(DEBUG_SKIP_LOGIN_POPUPS_FLOW);
        set => SetBool(DEBUG_SKIP_LOGIN_POPUPS_FLOW, value);
    }

    /// <summary>
    /// Reads as true until a value is stored, so this log is on until it's switched off.
    /// </summary>
    [Category("Logs")]
    public bool ShowAssetBundleLog
    {
        get => GetBool(DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF, value);
    }

    [Category("Logs")]
    public bool ShowHTTPLog
    {
        get => GetBool(DEBUG_SHOWING_HTTP_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_HTTP_LOGS_PREF, value);
    }

    [Category("Logs")]
    public bool ShowSocketsLog
    {
        get => GetBool(DEBUG_SHOWING_SOCKET_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_SOCKET_LOGS_PREF, value);
    }

    [Category("Logs")]
    public bool ShowPopupManagerLog
    {
        get => GetBool(DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF, value);
    }

    /// <summary>
    /// Passes no whenAbsent, so the default of GetBool holds until a value is stored.
    /// </summary>
    [Category("Logs")]
    public bool ShowSoundLog
    {
        get => GetBool(DEBUG_SHOWING_SOUND_LOGS_PREF);
        set => SetBool(DEBUG_SHOWING_SOUND_LOGS_PREF, value);
    }

    [Category("Logs")]
    public bool ShowClientEventsLog
    {
        get => GetBool(DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF);
        set => SetBool(DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF, value);
    }
}
