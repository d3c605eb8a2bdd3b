using static Vexo.App.ConstStoredPrefs;

namespace Vexo.App;

/// <summary>What the developer console shows: its properties are read-outs and switches, its methods are buttons.</summary>
public sealed partial class DevOptions
{
    public static DevOptions Current { get; } = new();

    /// <summary>Overrides whether an advert counts as ready; without a value nothing is overridden.</summary>
    public bool? DebugAdsStatusFlag
    {
        get => HasKey(DEBUG_TOGGLE_ADS_STATUS_PREF) ? GetBool(DEBUG_TOGGLE_ADS_STATUS_PREF) : null;
        set
        {
            if (value is { } isReady)
                SetBool(DEBUG_TOGGLE_ADS_STATUS_PREF, isReady);
        }
    }

    public bool ShowBots
    {
        get => GetBool(DEBUG_SHOWING_BOTS_PREF);
        set => SetBool(DEBUG_SHOWING_BOTS_PREF, value);
    }

    public bool ShowGuid
    {
        get => GetBool(DEBUG_SHOWING_GUID_PREF);
        set => SetBool(DEBUG_SHOWING_GUID_PREF, value);
    }

    public bool ShowBuildingDebugText
    {
        get => GetBool(DEBUG_LOCATION_BUILDING_TEXT_PREF);
        set => SetBool(DEBUG_LOCATION_BUILDING_TEXT_PREF, value);
    }

    public bool ShowCoinStoreDebugText
    {
        get => GetBool(DEBUG_COIN_STORE_TEXT_PREF);
        set => SetBool(DEBUG_COIN_STORE_TEXT_PREF, value);
    }

    public bool SkipLoginPopupsFlow
    {
        get => GetBool(DEBUG_SKIP_LOGIN_POPUPS_FLOW);
        set => SetBool(DEBUG_SKIP_LOGIN_POPUPS_FLOW, value);
    }

    public bool ShowAssetBundleLog
    {
        get => GetBool(DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_ASSET_BUNDLE_LOGS_PREF, value);
    }

    public bool ShowHTTPLog
    {
        get => GetBool(DEBUG_SHOWING_HTTP_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_HTTP_LOGS_PREF, value);
    }

    public bool ShowSocketsLog
    {
        get => GetBool(DEBUG_SHOWING_SOCKET_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_SOCKET_LOGS_PREF, value);
    }

    public bool ShowPopupManagerLog
    {
        get => GetBool(DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF, whenAbsent: true);
        set => SetBool(DEBUG_SHOWING_POPUP_MANAGER_LOGS_PREF, value);
    }

    public bool ShowSoundLog
    {
        get => GetBool(DEBUG_SHOWING_SOUND_LOGS_PREF);
        set => SetBool(DEBUG_SHOWING_SOUND_LOGS_PREF, value);
    }

    public bool ShowClientEventsLog
    {
        get => GetBool(DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF);
        set => SetBool(DEBUG_SHOWING_CLIENT_EVENTS_LOGS_PREF, value);
    }
}
