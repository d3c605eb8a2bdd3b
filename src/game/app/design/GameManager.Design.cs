/*
 * Keeps the settings record that the server sends for the game and hands its parts to the rest of
 * the program. When the app configuration arrives, the handler at the end builds the name of the
 * asset bundles, requests the record under that name, stores it in _appDesign and then raises
 * ReceivedAppDesignEvent. Until then _appDesign is null, so code that needs real values has to
 * wait for the event. The getters read the stored record anew at each call. Some return null for a
 * missing part, others a new object with default values.
 */
using static Vexo.App.AppDesignDataObjects;

namespace Vexo.App;

public sealed partial class GameManager
{
    static AppDesign? _appDesign;
    static string _managerAssetBundles = "";

    public static AppDesign? GetAppDesign() => _appDesign;

    public static VexoCore.AssetBundlesData? GetManagerAssetBundles() => Expect(_appDesign?.managerAssetsBundle, "managerAssetsBundle");

    public static string GetManagerAssetBundlesName() => _managerAssetBundles;

    /// <summary>
    /// Cuts the version back out of the stored name. The name is BundlesPrefix followed by the
    /// version, so the split gives an empty text at index 0 and the version at index 1. Before the
    /// configuration has arrived the name is empty, which is logged and answered with an empty
    /// text.
    /// </summary>
    public static string GetManagerAssetBundlesVersion()
    {
        if (_managerAssetBundles.Length > 0)
            return _managerAssetBundles.Split(BundlesPrefix)[1];

        VexoLog.LogError("GameManager: _managerAssetBundles is empty!");
        return "";
    }

    public static ManagerSettingsEngine? GetManagerSettingsEngine() => _appDesign?.managerSettingsEngine;

    /// <summary>
    /// Reads through SettingsOrDefaults, so before the settings arrive this is the default of a new
    /// ManagerSettingsEngine, and no error is logged.
    /// </summary>
    public static bool IsResetGuestLogin() => SettingsOrDefaults.isResetGuestLogin;

    public static int GetToastMessageDurationTime() => SettingsOrDefaults.toastMessageDurationTime;

    public static float GetAppIdleTimeToRelogin() => SettingsOrDefaults.idleTimeUntilRelogin;

    public static ManagerDesignEngine? GetManagerDesignEngine() => Expect(_appDesign?.managerDesignEngine, "managerDesignEngine");

    public static string GetLocationNameById(int id)
    {
        // Location ids start at 1 while the list starts at 0, so id 1 reads element 0. An id of 0
        // or one past the end gives null and ends in the error below.
        if (GetLocationsDesign()?.LocationsNames.ElementAtOrDefault(id - 1) is { } name)
            return name.ToTitleCase();

        VexoLog.LogError($"GameManager: Could not find location name for location id of -> {id}!");
        return "";
    }

    public static SettingsPopupDesign? GetGSettingsPopupDesign() => Expect(GetManagerDesignEngine()?.SettingsPopupDesign);

    public static GenericCollectPrizesExperiencePopupDesign? GetGenericCollectPrizesExperiencePopupDesign() =>
        Expect(GetManagerDesignEngine()?.GenericCollectPrizesExperiencePopupDesign);

    public static LocationsDesign? GetLocationsDesign() => Expect(GetManagerDesignEngine()?.LocationsDesign);

    public static GameplayMissionsBarDesign? GetGameplayMissionsBarDesign() => Expect(GetManagerDesignEngine()?.GameplayMissionsBarDesign);

    public static LocationBuildViewDesign? GetLocationBuildViewDesign() => Expect(GetManagerDesignEngine()?.LocationBuildViewDesign);

    public static CollectionsAlbumDesign? GetCollectionsAlbumDesign() => Expect(GetManagerDesignEngine()?.CollectionsAlbumDesign);

    public static IdlePopupDesign? GetIdlePopupDesign() => Expect(GetManagerDesignEngine()?.IdlePopupDesign);

    /// <summary>
    /// The empty end only drops the exclamation mark from the logged message. The null check is the
    /// same as for the other parts.
    /// </summary>
    public static AutoExperienceDesign? GetAutoExperienceDesign() => Expect(GetManagerDesignEngine()?.AutoExperienceDesign, end: "");

    public static OnTopUITimeDesign? GetOnTopUITimeDesign() => Expect(GetManagerDesignEngine()?.OnTopUITimeDesign, end: "");

    /// <summary>
    /// Expect logs the missing part first, then the default object takes its place, so callers
    /// needn't check for null. The object is made anew at each such call, so changes to it are
    /// lost.
    /// </summary>
    public static LocalPushNotificationsDesign GetLocalPushNotificationsDesign() =>
        Expect(GetManagerDesignEngine()?.LocalPushNotificationsDesign) ?? new();

    public static FTUEDesign GetFTUEDesign() => Expect(GetManagerDesignEngine()?.FTUEDesign) ?? new();

    public static TreatStreakDesign GetTreatStreakDesign() => Expect(GetManagerDesignEngine()?.TreatStreakDesign) ?? new();

    public static ShareSettings GetShareSettingsDesign() => Expect(GetManagerDesignEngine()?.ShareSettings) ?? new();

    public static TumboSettings GetTumboSettingsDesign() => Expect(GetManagerDesignEngine()?.TumboSettings) ?? new();

    public static SideButtonsSettings GetSideButtonsSettingsDesign() => Expect(GetManagerDesignEngine()?.SideButtonsSettings) ?? new();

    public static BoardSettings GetBoardSettingDesign() => Expect(GetManagerDesignEngine()?.BoardSettings) ?? new();

    public static AttackPopupDesign GetAttackPopupDesign() => Expect(GetManagerDesignEngine()?.AttackPopupDesign) ?? new();

    public static WidgetSetting GetWidgetSettings() => Expect(GetManagerDesignEngine()?.WidgetSetting) ?? new();

    public static ChaseTournamentSettings GetChaseTournamentSettingsDesign() =>
        Expect(GetManagerDesignEngine()?.ChaseTournamentSettings) ?? new();

    public static SmartLookSettings GetSmartLookSettingsDesign() => Expect(GetManagerDesignEngine()?.SmartLookSettings) ?? new();

    static ManagerSettingsEngine SettingsOrDefaults => GetManagerSettingsEngine() ?? new();

    /// <summary>
    /// Logs a missing record and passes it on unchanged, null included. Without a name the message
    /// shows the type's name. Getters that go through GetManagerDesignEngine log twice if the whole
    /// engine is missing, once for the engine and once for their own part.
    /// </summary>
    static T? Expect<T>(T? record, string? name = null, string end = "!") where T : class
    {
        if (record == null)
            VexoLog.LogError($"GameManager: The {name ?? typeof(T).Name} object is null{end}");
        return record;
    }

    static void OnReceivedAppConfigurationEventHandler()
    {
        var version = GetOverrideManagerAssetBundleVersion();
        // An override version wins over the app's own version. The name is stored before the
        // request starts, so it can be read while the answer is still pending.
        _managerAssetBundles = BundlesPrefix + (version.Length > 0 ? version : GetVersion());
        new GetAppResourcesCommand()
            .WithRequestField(MANAGER_ASSET_BUNDLES, _managerAssetBundles)
            .WithUpdatedAppDesignCallback(design =>
            {
                // The record has to be stored before the event is raised, because listeners that
                // call the getters would otherwise still find the old record or null.
                _appDesign = design;
                VexoEventSystem.AppEvents.ReceivedAppDesignEvent.Invoke();
            })
            .Execute();
    }
}
