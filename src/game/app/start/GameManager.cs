using System.Xml.Linq;
using IoC;
using Providers.AssetsProviders.VexoProviders;
using Vexo.UI;
using VexoCore.Providers.Login;
using Environment = Vexo.App.ConfigurationProvider.Environment;

namespace Vexo.App;

/// <summary>
/// Holds what the whole app shares after the start: the environment, the configuration, the settings from the server and the login. It also
/// decides when to log in again.
/// </summary>
public sealed partial class GameManager : VexoMonoton<GameManager>
{
    const string MANAGER_ASSET_BUNDLES = "managerAssetsBundle";
    const string BundlesPrefix = "managerAssetBundles";

    // The system may set the clock back by this much when it corrects the time. Only a larger step back causes a relogin.
    static readonly TimeSpan ClockTolerance = TimeSpan.FromSeconds(5);

    public enum DeviceType { Android, iOS }

    public static Action? OnUpdateEvent;

    static Dictionary<string, XElement> _configurationDictionary = [];
    static LoginProvider? _loginProvider;
    static AssetBundlesManager? _assetBundlesManager;
    static bool _blockPauseTimeOut;

    Environment _currentEnvironment;
    bool _forceLogin;
    bool _isReloginWaiting;
    DateTime? _appUnfocusDateTime;
    DateTime _lastUpdate;

    public static Environment CurrentEnvironment => Instance._currentEnvironment;

    public static bool HasConfiguration => _configurationDictionary.Count > 0;

    protected override void Initialize()
    {
        _assetBundlesManager = DependencyManager.Resolve<AssetBundlesManager>();
        VexoEventSystem.AppEvents.ReceivedAppConfigurationEvent += OnReceivedAppConfigurationEventHandler;
        ToggleDevConsole(Device.IsDebugBuild);
    }

    public static void Initialize(LoginProvider loginProvider)
    {
        _loginProvider = loginProvider;
        VexoEventSystem.AppEvents.LoginCompleted.Invoke();
        ToggleDevConsole(IsDev());
    }

    protected override void OnUpdate()
    {
        OnUpdateEvent?.Invoke();
        if (IsConnected())
            WatchClock();

        // A relogin closes all popups, so a postponed relogin waits until the player has closed them. One of them may hold the prize of an
        // advert or a purchase.
        if (_isReloginWaiting && !PopupManager.IsAnyPopupInQueue())
            InvokeRelogin();
    }

    protected override void OnAppFocus(bool focused)
    {
        if (focused)
            onAppFocus();
        else
            onAppUnFocus();
    }

    public static AssetBundlesManager? GetAssetBundlesManager() => _assetBundlesManager;

    public static bool IsConnected() => _loginProvider is { IsLoggedIn: true };

    public static LoginType GetLoginType() => _loginProvider?.CurrentLoginType ?? LoginType.NONE;

    public static void SaveEnvironment(Environment environment)
    {
        Settings.SetInt(ConfigurationProvider.EnvironmentKey, (int)environment);
        VexoLog.Log($"GameManager: Environment changed to -> {environment.ToString().Bold()}");
    }

    public static void ChangeEnvironment(Environment environment)
    {
        if (environment == Environment.NONE)
            return;

        SaveEnvironment(environment);
        if (environment == CurrentEnvironment)
            VexoLog.Log($"GameManager: Current environment is already set as -> {environment.ToString().Bold()}");
        Instance._currentEnvironment = environment;
    }

    /// <summary>Stores the environment for the next start and quits the game.</summary>
    public static void ChangeEnvironment(string newValue)
    {
        if (!Enum.TryParse(newValue, out Environment environment) || !Enum.IsDefined(environment))
        {
            VexoLog.LogError($"GameManager: Could not change environment to -> {newValue.Bold()}");
            return;
        }

        ChangeEnvironment(environment);
        Device.Quit();
    }

    public static void SetAppConfiguration(Dictionary<string, XElement> dictionary)
    {
        VexoLog.Log("GameManager: Updating _configurationDictionary!");
        _configurationDictionary = dictionary;
        VexoEventSystem.AppEvents.ReceivedAppConfigurationEvent.Invoke();
    }

    public static string GetConfigurationParameter(string paramName) => _configurationDictionary.GetValueOrDefault(paramName)?.Value ?? "";

    public static string GetServerHostURL() => GetConfigurationParameter(ConfigurationProvider.HttpHostKey);

    public static string GetCDNHost() => GetConfigurationParameter("cdnHost");

    public static string GetAppResourceURL() => GetConfigurationParameter("appResourceURL");

    public static string GetOverrideManagerAssetBundleVersion() => GetConfigurationParameter("overrideManagerAssetBundleVersion");

    public static string GetIOSStoreUrl() => GetConfigurationParameter("iOSStoreUrl");

    public static string GetAndroidStoreUrl() => GetConfigurationParameter("androidStoreUrl");

    public static string GetVersion() => Device.Version;

    public static DeviceType GetDeviceType() => Utils.IsAndroid() ? DeviceType.Android : DeviceType.iOS;

    public static bool IsAndroid() => GetDeviceType() == DeviceType.Android;

    public static bool IsIOS() => GetDeviceType() == DeviceType.iOS;

    public static string GetDeviceUniqueIdentifier() => Device.Id;

    public static UserData? GetUserData() => DataLayer.Instance.UserData;

    public static Feature.Location.PlayerData? GetPlayerData() => GetUserData()?.playerData;

    public static string? GetPlayerName() => GetPlayerData() is { } player ? player.name : "MISSING NAME";

    public static int GetPlayerAvatarId() => GetPlayerData()?.avatar ?? 0;

    public static long GetUserId() => GetUserData()?.guid ?? -1;

    public static bool IsDev() => Device.IsDebugBuild || GetUserData() is { isDev: true };

    public static EnableBySwitch? GetEnableBySwitchObject()
    {
        var switches = GetUserData()?.enableBySwitch;
        if (switches == null)
            VexoLog.LogError("GameManager: enableBySwitch object is null");
        return switches;
    }

    public static AppDesignDataObjects.PopupsFlowSettings? GetPopupFlowSettingsDesign() =>
        Expect(GetUserData(), "userData")?.popupsFlowSettings;

    /// <summary>
    /// Passing true prevents relogins until false is passed. This is needed while an advert or a purchase is open, because a relogin would
    /// lose the advert's prize or the purchase.
    /// </summary>
    public static void SetBlockPauseTimeOut(bool state) => _blockPauseTimeOut = state;

    public static void DeleteLoginPrefs()
    {
        ConstStoredPrefs.ResetKey(ConstStoredPrefs.LOGIN_PREF);
        Log.Info("DELETED LOGIN PREF!");
    }

    public static void DeleteAllStoredPrefs()
    {
        Settings.DeleteAll();
        Log.Info("DELETED ALL PLAYER PREFS!");
    }

    public void ForceFacebookLogin()
    {
        ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, nameof(LoginType.Facebook));
        InvokeRelogin();
    }

    public void SignOut()
    {
        TestAccount.LogOut(GetLoginType());
        ConstStoredPrefs.SetString(ConstStoredPrefs.LOGIN_PREF, nameof(LoginType.Guest));
        InvokeRelogin();
    }

    /// <summary>
    /// Starts a new login. If an advert or a purchase is open, the login waits until that has ended and all popups are closed.
    /// </summary>
    public void InvokeRelogin()
    {
        _isReloginWaiting = _blockPauseTimeOut;
        if (_isReloginWaiting)
            return;

        _forceLogin = false;
        UI.DevConsole.Hide();
        VexoEventSystem.AppEvents.ForceReloginEvent.Invoke();
        _appUnfocusDateTime = null;
    }

    // If the clock was set back, all dates that the game waits for are too far in the future. The server corrects them at a login.
    void WatchClock()
    {
        var wasSetBack = _lastUpdate - Clock.UtcNow > ClockTolerance;
        _lastUpdate = Clock.UtcNow;
        if (wasSetBack)
            InvokeRelogin();
    }

    void onAppUnFocus() => _appUnfocusDateTime = Clock.UtcNow;

    void onAppFocus()
    {
        if (_appUnfocusDateTime is not { } leftAt)
            return;

        if (_blockPauseTimeOut)
            _appUnfocusDateTime = null;
        else if (_forceLogin || ((Clock.UtcNow - leftAt).TotalMinutes > GetAppIdleTimeToRelogin() && IsConnected()))
            InvokeRelogin();
    }
}
