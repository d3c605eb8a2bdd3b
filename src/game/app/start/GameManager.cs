using System.Xml.Linq;
using IoC;
using Providers.AssetsProviders.VexoProviders;
using Vexo.UI;
using VexoCore.Providers.Login;
using Environment = Vexo.App.ConfigurationProvider.Environment;

namespace Vexo.App;

/// <summary>What the whole app shares after start-up: environment, configuration, design and login. It also decides on relogins.</summary>
public sealed partial class GameManager : VexoMonoton<GameManager>
{
    const string MANAGER_ASSET_BUNDLES = "managerAssetsBundle";
    const string BundlesPrefix = "managerAssetBundles";

    // What a clock that is kept right by itself may be off.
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

        // What was watched or bought comes first: the new login would take it off the screen.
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

    /// <summary>Quits, so that the next run starts in the new environment.</summary>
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

    /// <summary>While an advert or a purchase is open, nothing logs in anew: who watches or pays would be forgotten.</summary>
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

    /// <summary>At once, or when the advert or the purchase that is open has ended and its prizes are taken.</summary>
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

    /// <summary>For a login that nobody has asked for: it takes no popup off the screen.</summary>
    public void InvokeReloginAfterPopups() => _isReloginWaiting = true;

    // Everything that the game counts down to now lies too far ahead. The server shortens its waits, and a login tells them all.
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
