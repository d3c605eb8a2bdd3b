/*
 * Defines the settings of single features, such as popups, notifications, the tutorial and the
 * board, which ManagerDesignEngine collects. These are mostly plain values whose initializers
 * stand in when the data has a section but lacks a value; numbers and switches without an
 * initializer are then 0 or false. Only the notification classes have logic: one entry is looked
 * up by its type, can be cloned before it is changed, and can describe itself as text.
 */
namespace Vexo.App;

public static partial class AppDesignDataObjects
{
    /// <summary>
    /// TEST has the value 0, so a notification whose type wasn't sent counts as TEST. A new value
    /// placed before the others would shift their numbers.
    /// </summary>
    public enum NotificationType { TEST, UpdateMoves, NoShields }

    public sealed class SettingsPopupDesign
    {
        public string? privacyPolicyUrl { get; set; }
        public string? termsOfServiceUrl { get; set; }
        public DeleteAccountDesign? DeleteAccountDesign { get; set; }
        public FeatureButtonsDesign? FeatureButtonsDesign { get; set; }
    }

    public sealed class DeleteAccountDesign
    {
        public bool showDeleteAccountButton { get; set; }
        public string? deleteAccountURL { get; set; }
    }

    public sealed class FeatureButtonsDesign
    {
        public FeatureType[] ButtonsOrderArray { get; set; } = [];
        /// <summary>
        /// Separate from ButtonsOrderArray: entries are found by their Key, not by their position
        /// in the order.
        /// </summary>
        public DictionaryClass[] ButtonsOverrideNameArray { get; set; } = [];
    }

    public sealed class GenericCollectPrizesExperiencePopupDesign
    {
        public DictionaryClass[] HeaderByCouponSource { get; set; } = [];
        public DictionaryClass[] SubHeaderByCouponSource { get; set; } = [];
    }

    public sealed class LocalPushNotificationsDesign
    {
        public int enableAllowNotificationsPopupFromLevel { get; set; } = 3;
        public LocalPushNotificationData[] LocalPushNotificationsData { get; set; } = [];
        /// <summary>
        /// A TimeSpan carries its own unit, so the rule that times are in seconds doesn't apply.
        /// Zero if not sent.
        /// </summary>
        public TimeSpan allowNotificationPopupInterval { get; set; }

        /// <summary>
        /// Returns the first entry of the type, or null if there is none; later duplicates are
        /// never reached. The result is the object in the array itself, so a caller that fills in a
        /// time or text should change a clone, or the settings change for everyone.
        /// </summary>
        public LocalPushNotificationData? GetPushNotificationDataByType(NotificationType type) =>
            Array.Find(LocalPushNotificationsData, data => data.type == type);
    }

    public sealed class LocalPushNotificationData
    {
        public NotificationType type { get; set; }
        public string? message { get; set; }
        public string? title { get; set; }
        public string? identifier { get; set; }
        public TimeSpan interval { get; set; }
        /// <summary>
        /// Shown as local time by ToString. If never set, it is the earliest possible DateTime, and
        /// the remaining time is hugely negative.
        /// </summary>
        public DateTime targetTime { get; set; }
        public string? source { get; set; }

        /// <summary>
        /// A shallow copy is enough, because the fields are immutable strings and plain values. A
        /// list or array added here would be shared between the copies.
        /// </summary>
        public LocalPushNotificationData Clone() => (LocalPushNotificationData)MemberwiseClone();

        /// <summary>
        /// The remaining time is the target minus the local clock: 18:30 at 18:00 gives 00:30:00,
        /// and a target in the past gives a negative span. The subtraction ignores time zones, so
        /// targetTime must be local too.
        /// </summary>
        public override string ToString() =>
            $"Notification type -> {type.ToString().Bold()}\nIdentifier -> {identifier}\nTitle -> {title}\nMessage -> {message}\n"
            + $"Source -> {source}\nCurrent Time -> {Clock.LocalNow} (Local Time)\nTime Interval -> {interval}\n"
            + $"Scheduled for -> {targetTime} (Local Time)\nTime remaining -> {targetTime - Clock.LocalNow}\n";
    }

    public sealed class LocationsDesign
    {
        public List<string> LocationsNames { get; set; } = [];
        public int downloadLocationTimeout { get; set; } = 60;
    }

    public sealed class CoinStoreDesign
    {
        public List<string> storeCategories { get; set; } = [];
        public float timeToClosePrizeWidget { get; set; } = 3;
    }

    public sealed class FTUEDesign
    {
        /// <summary>
        /// An alpha between 0 (invisible) and 1 (opaque), so the default leaves a quarter of the
        /// opacity.
        /// </summary>
        public float disabledSymbolsAlpha { get; set; } = 0.25f;
        public int enableBarChallengesFromStage { get; set; }
        public bool enableSkipFtuePopup { get; set; }
        /// <summary>
        /// Like the other step and stage numbers here, it is 0 if not sent, which can't be told
        /// from a real 0.
        /// </summary>
        public int freeMovesEnabledStepIndex { get; set; }
        public int unlockMoveButtonStepIndex { get; set; }
        public int[] specialStepsIds { get; set; } = [];
        public LocationButtonDesign[] locationButtonDesign { get; set; } = [];
    }

    public sealed class LocationButtonDesign
    {
        public int level { get; set; }
        public int notificationAmount { get; set; }
    }

    public sealed class ShareSettings
    {
        /// <summary>
        /// Shown as it stands when the server sends ShareSettings without a title.
        /// </summary>
        public string titleText { get; set; } = "Join me in playing Gemtide!";
        public string descriptionText { get; set; } = "Click this link to join me";
    }

    public sealed class TreatStreakDesign
    {
        public int amountOfDailyPickups { get; set; } = 12;
        public string[] couponSources { get; set; } = [];
    }

    public sealed class GameplayMissionsBarDesign
    {
        public string[] couponSources { get; set; } = [];
    }

    public sealed class LocationBuildViewDesign
    {
        public string[] couponSources { get; set; } = [];
    }

    public sealed class CollectionsAlbumDesign
    {
        public string[] couponSources { get; set; } = [];
        /// <summary>
        /// Has no default text, so a reader must handle null.
        /// </summary>
        public string? redeemText { get; set; }
    }

    public sealed class TumboSettings
    {
        public float defaultSpinSpeed { get; set; } = 0.1f;
    }

    /// <summary>
    /// The recording length has no default and is 0 if not sent.
    /// </summary>
    public sealed class SmartLookSettings
    {
        /// <summary>The length of a recording in minutes.</summary>
        public int recrodTime { get; set; }
    }

    public sealed class SideButtonsSettings
    {
        /// <summary>
        /// Both views are created at once, so their lists can be read without a null check when
        /// nothing was sent.
        /// </summary>
        public ButtonView GamePlayView { get; set; } = new();
        public ButtonView LocationView { get; set; } = new();
    }

    public sealed class ButtonView
    {
        /// <summary>
        /// A list keeps the order in which the features were sent, and nothing here removes
        /// duplicates.
        /// </summary>
        public List<FeatureType> MiddleLine { get; set; } = [];
        public List<FeatureType> LeftColumn { get; set; } = [];
        public List<FeatureType> RightColumn { get; set; } = [];
    }

    public sealed class BoardSettings
    {
        public float timeForHint { get; set; } = 3;
        /// <summary>
        /// Has no default, unlike the two times around it, and is 0 if not sent.
        /// </summary>
        public float changeMoveButtonStateDelay { get; set; }
        public float updateBetIndicatorDuration { get; set; } = 1.5f;
    }

    public sealed class AttackPopupDesign
    {
        public bool enableAttackingFriends { get; set; }
    }

    public sealed class WidgetSetting
    {
        public float closingTime { get; set; } = 2.5f;
    }

    public sealed class ChaseTournamentSettings
    {
        public float pickupFillTime { get; set; } = 1;
        /// <summary>
        /// A number of points, not a time.
        /// </summary>
        public int maxPointsAmount { get; set; } = 30;
    }

    public sealed class IdlePopupDesign
    {
        public int idlePopupTimeout { get; set; } = 30;
    }

    public sealed class AutoExperienceDesign
    {
        public float loadingTime { get; set; } = 3;
        /// <summary>
        /// Counted apart from loadingTime, and a fraction such as 0.5 is possible because it is a
        /// float.
        /// </summary>
        public float timeBetweenStealCollect { get; set; } = 1;
        public string loaderText { get; set; } = "Cancel Auto";
    }

    public sealed class OnTopUITimeDesign
    {
        /// <summary>
        /// Half a second by default, a quarter of the time for shields and coins.
        /// </summary>
        public float moveOnTopTime { get; set; } = 0.5f;
        public float shieldOnTopTime { get; set; } = 2;
        public float coinsOnTopTime { get; set; } = 2;
    }
}
