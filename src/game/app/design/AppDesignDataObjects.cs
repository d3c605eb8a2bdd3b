/*
 * Forms the root of the settings tree and holds the general settings, while the classes for single
 * features are in the other part of this class. AppDesign splits into managerDesignEngine for the
 * look and timing of features, managerSettingsEngine for login and session, and
 * managerAssetsBundle. Property initializers serve as defaults for values that the data leaves
 * out. The sections themselves are nullable, so readers must check each step on the way down.
 */
using Vexo.UI;
using VexoCore.Providers.Login;

namespace Vexo.App;

/// <summary>The settings of the game that the server sends at every login. Times are in seconds where nothing else is said.</summary>
public static partial class AppDesignDataObjects
{
    public sealed class AppDesign : ConvertableObject
    {
        public ManagerDesignEngine? managerDesignEngine { get; set; }
        public ManagerSettingsEngine? managerSettingsEngine { get; set; }
        public VexoCore.AssetBundlesData? managerAssetsBundle { get; set; }
    }

    public sealed class ManagerSettingsEngine
    {
        /// <summary>How many minutes the player may be away before a relogin.</summary>
        public float idleTimeUntilRelogin { get; set; } = 1;
        public bool isResetGuestLogin { get; set; }
        /// <summary>
        /// The 4 seconds apply only if ManagerSettingsEngine exists but this value wasn't sent.
        /// </summary>
        public int toastMessageDurationTime { get; set; } = 4;
        public LoginSettings? androidLoginSettings { get; set; }
        public LoginSettings? iOSLoginSettings { get; set; }
        public FacebookLoginSettings? facebookLoginSettings { get; set; }
    }

    public sealed class LoginSettings
    {
        /// <summary>
        /// Empty rather than null by default, so it can be looped over without a check.
        /// </summary>
        public LoginType[] loginTypes { get; set; } = [];
    }

    public sealed class FacebookLoginSettings
    {
        public string[] permissions { get; set; } = [];
    }

    /// <summary>
    /// A section that wasn't sent is null, and its defaults don't exist then. Without
    /// BoardSettings, for example, there is no timeForHint of 3; with an empty BoardSettings there
    /// is.
    /// </summary>
    public sealed class ManagerDesignEngine
    {
        public SettingsPopupDesign? SettingsPopupDesign { get; set; }
        public GenericCollectPrizesExperiencePopupDesign? GenericCollectPrizesExperiencePopupDesign { get; set; }
        public LocalPushNotificationsDesign? LocalPushNotificationsDesign { get; set; }
        public LocationsDesign? LocationsDesign { get; set; }
        public CoinStoreDesign? CoinStoreDesign { get; set; }
        public FTUEDesign? FTUEDesign { get; set; }
        public ShareSettings? ShareSettings { get; set; }
        public TreatStreakDesign? TreatStreakDesign { get; set; }
        public GameplayMissionsBarDesign? GameplayMissionsBarDesign { get; set; }
        public LocationBuildViewDesign? LocationBuildViewDesign { get; set; }
        public CollectionsAlbumDesign? CollectionsAlbumDesign { get; set; }
        public TumboSettings? TumboSettings { get; set; }
        public SmartLookSettings? SmartLookSettings { get; set; }
        public SideButtonsSettings? SideButtonsSettings { get; set; }
        public BoardSettings? BoardSettings { get; set; }
        public AttackPopupDesign? AttackPopupDesign { get; set; }
        public WidgetSetting? WidgetSetting { get; set; }
        public ChaseTournamentSettings? ChaseTournamentSettings { get; set; }
        public IdlePopupDesign? IdlePopupDesign { get; set; }
        public AutoExperienceDesign? AutoExperienceDesign { get; set; }
        public OnTopUITimeDesign? OnTopUITimeDesign { get; set; }
    }

    /// <summary>
    /// One key with its value, used in arrays. Unlike in a real dictionary, nothing here stops a
    /// key from appearing twice, so a reader must settle which entry counts.
    /// </summary>
    public sealed class DictionaryClass
    {
        public string Key { get; set; } = "";
        public string Value { get; set; } = "";
    }

    /// <summary>
    /// The popups that are shown at the login, and when coins or moves run out. They are part of <see cref="UserData"/>, not of
    /// <see cref="AppDesign"/>.
    /// </summary>
    public sealed class PopupsFlowSettings
    {
        /// <summary>
        /// The three lists start empty, but the PopupsFlowSettings object in UserData can itself be
        /// null.
        /// </summary>
        public List<PopupsFlowCommand.PopupType> loginPopups { get; set; } = [];
        public List<PopupsFlowCommand.PopupType> outOfCoinsPopups { get; set; } = [];
        public List<PopupsFlowCommand.PopupType> outOfMovesPopups { get; set; } = [];
    }
}
