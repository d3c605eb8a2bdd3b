/*
 * Holds the values and actions that DevConsole finds by reflection and DevOptionRow shows, through
 * the shared instance Current. Many members pass straight to a manager or service; others keep
 * their state in stored preferences, or in plain properties that last only as long as the process.
 * Some options work in pairs: UserLookup, EnvironmentType and Coupon do nothing until a button
 * that uses them is pressed. The card buttons read the board on the screen, change a copy and send
 * it to the server.
 */
using Providers.AssetsProviders.VexoProviders;
using Vexo.Analytics;
using Vexo.Play;
using Vexo.Services;
using Vexo.Services.Ads;
using Vexo.UI;
using VexoCore.Providers.Login;
using static Vexo.App.ConstStoredPrefs;
using Category = System.ComponentModel.CategoryAttribute;

namespace Vexo.App;

/// <summary>
/// The options of the developer console. Each member with a category is a row in that category's tab. A method is a button. A property is
/// shown with its value, which can be changed if the property has a public setter. Features add their own options in other files of this
/// class.
/// </summary>
public sealed partial class DevOptions
{
    const string NotSet = "Not Set";
    const string NoPopup = "No Popup";
    const int TestSeconds = 2;

    /// <summary>
    /// The names go to GameManager.ChangeEnvironment as text, so renaming a value changes what that
    /// method receives.
    /// </summary>
    public enum Environment { Production, Stage }

    public static DevOptions Current { get; } = new();

    /// <summary>For tests: whether an advert counts as ready. If null, the real state counts.</summary>
    public bool? DebugAdsStatusFlag
    {
        // HasKey tells a stored false from no value at all.
        get => HasKey(DEBUG_TOGGLE_ADS_STATUS_PREF) ? GetBool(DEBUG_TOGGLE_ADS_STATUS_PREF) : null;
        set
        {
            // Null leaves the stored value as it is; ResetAdsStatus resets the key.
            if (value is { } isReady)
                SetBool(DEBUG_TOGGLE_ADS_STATUS_PREF, isReady);
        }
    }

    /// <summary>
    /// AddCard encodes this as the amount in the card packs. The setter clamps, so 0 becomes 1 and
    /// 12000 becomes 9999.
    /// </summary>
    [Category("Board")] public int Multiplier { get; set => field = Math.Clamp(value, 1, 9999); } = 1;
    [Category("Board")] public void AddAttackCard() => AddCard(SymbolsType.Attack);
    [Category("Board")] public void AddStealCard() => AddCard(SymbolsType.Steal);
    [Category("Board")] public void ResetBoard() => MatchManager.Instance.BoardReset();

    [Category("Player")] public string Guid => GameManager.GetUserId().ToString();
    [Category("Player")] public string? PlayerName => GameManager.GetPlayerName();
    [Category("Player")] public LoginType loginType => GameManager.GetLoginType();
    [Category("Player")] public string UserLookup { get; set; } = "";
    /// <summary>
    /// Only stores the id, and ignores an empty one; Relogin is a step of its own.
    /// </summary>
    [Category("Player")] public void UpdateUser() => OverrideUser(UserLookup);
    [Category("Player")] public void ResetUser() => ResetKey(OVERRIDE_LOCAL_ID_KEY);
    [Category("Player")] public void DeleteLoginPref() => GameManager.DeleteLoginPrefs();
    [Category("Player")] public void Relogin() => GameManager.Instance.InvokeRelogin();

    [Category("Session")] public string CurrentEnvironment => GameManager.CurrentEnvironment.ToString();
    /// <summary>
    /// Starts as Production, the first value of the enum, whatever environment is in use.
    /// CurrentEnvironment shows the real one.
    /// </summary>
    [Category("Session")] public Environment EnvironmentType { get; set; }
    [Category("Session")] public void ChangeEnvironment() => StartAnewIn(EnvironmentType);
    [Category("Session")] public void DeleteAllStoredPrefs() => GameManager.DeleteAllStoredPrefs();
    [Category("Session")] public void DeleteCachedAssetBundles() => Bundles.DiscardAll();
    [Category("Session")] public void PingServer() => SocketProvider.Ping();
    [Category("Session")] public void ResetEulaAgreement() => EulaAgreementScreen.ResetAgreement();

    [Category("Ads")] public bool IsAdReady => AdsService.Instance.IsAdReady();
    [Category("Ads")] public string CurrentPlacement => AdsService.Instance.CurrentPlacement();
    [Category("Ads")] public string DebugAdsStatus => GetAdsStatus();
    /// <summary>
    /// Null and false become true, and true becomes false, so the first press marks adverts as
    /// ready.
    /// </summary>
    [Category("Ads")] public void ToggleAdsStatus() => DebugAdsStatusFlag = DebugAdsStatusFlag != true;
    [Category("Ads")] public void ResetAdsStatus() => ResetKey(DEBUG_TOGGLE_ADS_STATUS_PREF);
    [Category("Ads")] public void PrepareAdForShowingEmptyPlacement() => AdsService.Instance.ShowAd(null, "");
    [Category("Ads")] public void PrepareAdForShowingDefaultPlacement() => AdsService.Instance.ShowAd(null);

    [Category("Reminders")] public string IsSubscribedToNotifications => YesOrNo(LocalPushNotificationsService.IsNotificationsAuthorized());
    [Category("Reminders")]
    public void ShowAllowNotificationsPopup() =>
        new ShowAllowNotificationsPopupCommand().ToggleLastSeenCheck(false).Execute();
    [Category("Reminders")] public void TestLocalPushNotification() => Reminders.TestGenericLocalPushNotification(TestSeconds);
    [Category("Reminders")]
    public void CreateMovesUpdatedLocalPushNotification() =>
        Reminders.TestMovesUpdatedLocalPushNotification(TimeSpan.FromSeconds(TestSeconds));
    [Category("Reminders")]
    public void CreateNoShieldsLocalPushNotification() =>
        Reminders.TestNoShieldsLocalPushNotification(TimeSpan.FromSeconds(TestSeconds));

    /// <summary>
    /// Asks for the id only while connected; no connection and no id both give "Not Set".
    /// </summary>
    [Category("Push")] public string SubscriptionId => (GameManager.IsConnected() ? LocalPush.SubscriptionId : null) ?? NotSet;
    [Category("Push")] public string Token => NotSet;
    /// <summary>
    /// "Yes" needs both an id and the permission. Unlike SubscriptionId, this doesn't look at the
    /// connection.
    /// </summary>
    [Category("Push")] public string IsOptedIn => YesOrNo(LocalPush.SubscriptionId != null && NotificationPermission.IsAllowed);
    [Category("Push")] public string Coupon { get; set; } = "WELCOME";
    [Category("Push")] public void OpenLinkWithCoupon() => LocalLinks.Open(new($"gemtide://gift?vc_coupon={Coupon}&coupon_type=gift"));
    [Category("Push")]
    public void TapPushWithCoupon() =>
        LocalPush.Click(new Dictionary<string, object?> { ["vc_coupon"] = Coupon, ["coupon_type"] = "gift" });

    [Category("Bundles")] public string? ManagerAssetBundlesType => GameManager.GetManagerAssetBundlesName();
    [Category("Bundles")] public int? CollectionsCount => GameManager.GetAppDesign()?.managerAssetsBundle?.totalCollectionsCount;
    [Category("Bundles")] public int? LocationsCount => GameManager.GetAppDesign()?.managerAssetsBundle?.totalLocationsCount;
    [Category("Bundles")] public int? AvatarsCount => GameManager.GetAppDesign()?.managerAssetsBundle?.totalAvatarsCount;
    [Category("Bundles")] public int MandatoryAssetBundlesCount => Bundles.GetMandatoryBundleNamesList()?.Count() ?? 0;
    [Category("Bundles")] public string MandatoryAssetBundles => Numbered(Bundles.GetMandatoryBundleNamesList());
    /// <summary>
    /// A snapshot: the row reads it again and again, but the text changes only when
    /// RefreshLoadedAssetBundles runs, as it does each time Toggle opens the console. The private
    /// setter makes the row read-only.
    /// </summary>
    [Category("Bundles")] public string LoadedAssetBundles { get; private set; } = "";
    [Category("Bundles")] public void RefreshLoadedAssetBundles() => LoadedAssetBundles = Numbered(Bundles.GetAllLoadedBundles());

    [Category("Popups")] public PopupManager.State CurrentPopupManagerState => Popups.CurrentState;
    [Category("Popups")] public string CurrentPopupName => Popups.CurrentPopup?.popupName ?? NoPopup;
    [Category("Popups")] public string NextPopupName => Popups.PeekNextPopup()?.PopupName ?? NoPopup;
    [Category("Popups")] public int CurrentPopupsCount => PopupManager.TotalPopupsCountInQueue();
    [Category("Popups")] public void OpenMultiFrenzo() => Scene.Find<Tester>()!.OpenMultiFrenzo();
    [Category("Popups")] public void ResetPopupManager() => Do(Popups.OnAppReloginEventHandler, "Reset PopupManager!");
    [Category("Popups")] public void ResetPopupsQueue() => Do(Popups.ResetPopupsQueue, "Reset Popups Queue!");
    [Category("Popups")] public void ResetPopupManagerState() => Do(Popups.ResetPopupManagerState, "Reset PopupManager State!");
    [Category("Popups")] public void ResetCurrentPopup() => Do(Popups.ResetCurrentPopup, "Reset Current Popup!");

    static LocalPushNotificationsService Reminders => LocalPushNotificationsService.Instance;
    static AssetBundlesManager Bundles => AssetBundlesManager.Instance;
    static PopupManager Popups => PopupManager.Instance;

    public string GetAdsStatus() => DebugAdsStatusFlag switch { null => NotSet, true => "Active", false => "Disabled" };

    /// <summary>
    /// Returns null for a missing or empty board, or one with a symbol that can't be set. The first
    /// row gives the width, so no row may be shorter. Utils.SetBoard with two numbers only reads
    /// the screen: 9 rows of 7 call SetBoard(7, 9), and Utils.GetBoardData then reverses the rows
    /// into the server's order.
    /// </summary>
    public MatchData.SetBoardData? GetBoardData() => DataLayer.Instance.BoardData is { boardUI: [var first, ..] rows }
        ? Utils.GetBoardData(Utils.SetBoard(first.Count, rows.Count))
        : null;

    static string YesOrNo(bool answer) => answer ? "Yes" : "No";

    /// <summary>
    /// Two names "a" and "b" give "1. a" and "2. b", each ended by a line break; null gives an
    /// empty text.
    /// </summary>
    static string Numbered(IEnumerable<string>? names) => string.Concat(names?.Select((name, index) => $"{index + 1}. {name}\n") ?? []);

    static void Do(Action action, string done)
    {
        // The log line comes after the action, so it's missing if the action throws.
        action();
        Log.Info(done);
    }

    static void OverrideUser(string id)
    {
        if (id.Length > 0)
            SetString(OVERRIDE_LOCAL_ID_KEY, id);
    }

    void StartAnewIn(Environment environment)
    {
        // Clears the old data before the switch, so the new environment doesn't start with
        // preferences or bundles of the old one.
        DeleteAllStoredPrefs();
        DeleteCachedAssetBundles();
        GameManager.ChangeEnvironment(environment.ToString());
    }

    // Places two card packs above a bomb. Setting off the bomb opens the lower pack.
    void AddCard(SymbolsType pack)
    {
        // The pattern takes the last three rows and needs at least three; with fewer, or with no
        // board to send, nothing happens.
        if (GetBoardData() is not { board: [.., var upper, var lower, var last] } data)
            return;

        // Changes the first column only. With Multiplier at 5, both packs hold 5. The data is a
        // copy, so the screen still shows the old board.
        upper[0] = lower[0] = new SymbolData(pack, Multiplier).Encode();
        last[0] = (int)SymbolsType.Bomb;
        // Posts the board; the screen follows through BoardReset once the server has accepted it.
        Utils.SetBoard(data);
    }
}
