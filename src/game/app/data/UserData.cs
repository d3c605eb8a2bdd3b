/*
 * Describes the data of a player as it arrives at a login, together with the feature switches,
 * unlock levels and login prizes that belong to it. The classes only hold values, and IsComplete
 * tells whether the parts that other code relies on are there. DataLayer keeps the current
 * UserData, raises its limits and level, and reads the unlock levels to decide whether a feature
 * is open. Totals and friends are also kept in DataLayer, where later updates go.
 */
using Vexo.Play;
using Vexo.Services;

namespace Vexo.App;

public sealed partial class LoginCompletedData : ConvertableObject
{
    public UserData? user { get; set; }
}

/// <summary>The player's data, which the server sends at a login. More fields are declared in the folders of the features.</summary>
public sealed partial class UserData
{
    // A login answer that lacks one of the next four values is refused, so other code needn't check them for null.
    public Feature.Location.PlayerData playerData { get; set; } = null!;
    public User.Level level { get; set; } = null!;
    /// <summary>
    /// Can fall behind after later updates. The current totals are in DataLayer.Winnings, which
    /// uses these only until it has stored some itself.
    /// </summary>
    public MatchData.Winnings winnings { get; set; } = null!;
    public MoveUIView.CollectMovesResult collectMovesResult { get; set; } = null!;

    public long guid { get; set; }
    /// <summary>
    /// Differs from socket_guid only in case, so a lookup of names that ignores case would mix the
    /// two up. Each new object starts with a fresh random value.
    /// </summary>
    public string Socket_Guid { get; set; } = Guid.NewGuid().ToString();
    public string? socket_guid { get; set; }
    public int maxMoves { get; set; }
    public int maxShields { get; set; }

    public int accountStatus { get; set; }
    public string? create_date { get; set; }
    public int? createdPlatform { get; set; }
    public string? email { get; set; }
    public string? facebookID { get; set; }
    public string? fb_updated_time { get; set; }
    /// <summary>
    /// DataLayer takes over this list as FriendsList. UpdateFriendsList later replaces only that
    /// one, not this.
    /// </summary>
    public List<int> friends { get; set; } = [];
    public object? gender { get; set; }
    public string? groupType { get; set; }
    public bool isDev { get; set; }
    public bool isEmailValidated { get; set; }
    public int isEnabled { get; set; }
    public bool isGuest { get; set; }
    public bool isNewUser { get; set; }
    public string? lastPaymentDate { get; set; }
    public string? last_bonus_coins_pull { get; set; }
    public string? last_login_time { get; set; }
    public string? locale { get; set; }
    public string? passwordHash { get; set; }
    public float paymentsAmount { get; set; }
    public int platform { get; set; }
    public string? recentVersion { get; set; }
    public int registerType { get; set; }
    public int timezone { get; set; }
    public string? type { get; set; }
    public bool verifiedPass { get; set; }

    public DateTime? tumboNextDate { get; set; }
    public bool isTumboAvailable { get; set; }
    public bool isRetentionAvailableToCollect { get; set; }
    public DateTime? treatStreakEndDate { get; set; }
    public int amountOfNotDisplayedStamps { get; set; }
    public DateTime? partyTimeNextCollectDate { get; set; }
    public bool isPartyTimeAvailable { get; set; }
    public bool isCompletedPartyTime { get; set; }
    public bool isUserHistoryEmpty { get; set; }
    public bool isAvailableToCollectFacebookLoginPrize { get; set; }
    public StealType stealType { get; set; }
    public EnableBySwitch? enableBySwitch { get; set; }
    /// <summary>
    /// Starts empty, so a search is possible without a null check; with no entries, every feature
    /// counts as locked.
    /// </summary>
    public List<AvailableFeatureByLevel> availableFeatures { get; set; } = [];
    public AppDesignDataObjects.PopupsFlowSettings? popupsFlowSettings { get; set; }
    public LoginPrizes? loginPrizes { get; set; }
    public UserSegment? segment { get; set; }

    /// <summary>
    /// The compiler takes these four for non-null, but null! only silences its warning, and a value
    /// missing from the data stays null. Data with a level, winnings and collectMovesResult but no
    /// playerData is thus incomplete.
    /// </summary>
    internal bool IsComplete => playerData != null && level != null && winnings != null && collectMovesResult != null;

    public sealed class UserSegment
    {
        public DateTime date { get; set; }
        public float DFP { get; set; }
        public float TC { get; set; }
        public float ENP { get; set; }
        /// <summary>
        /// Can be null, so a missing value differs from 0, which the other numbers can't express.
        /// </summary>
        public float? DSPC { get; set; }
        public float ADSPD { get; set; }
    }
}

/// <summary>
/// Regular must stay first: as the value 0 it is what UserData.stealType holds when nothing was
/// sent.
/// </summary>
public enum StealType { Regular, Vault }

/// <summary>The server's feature switches.</summary>
public sealed class EnableBySwitch
{
    public bool tumbo { get; set; }
    public bool smartlookRecord { get; set; }
    public bool revengeRandomPlayer { get; set; }
    public bool purchaseProgressPopup { get; set; }
    public bool chaseTournaments { get; set; }
    public bool partyTime { get; set; }
    public bool disableFirebaseAnalytics { get; set; }
    public bool popsicleTreatStreak { get; set; }
    public bool dig { get; set; }
}

/// <summary>
/// The check in DataLayer compares only unlockFromLevel with the player's level and doesn't read
/// isUnlocked.
/// </summary>
public sealed class AvailableFeatureByLevel
{
    public FeatureType feature { get; set; }
    /// <summary>
    /// The level itself is included: with 5, the feature is locked at level 4 and open at level 5.
    /// If left at 0, it is open from the start.
    /// </summary>
    public int unlockFromLevel { get; set; }
    public bool isUnlocked { get; set; }
}

public sealed class LoginPrizes
{
    public Message[] facebookLoginPrizes { get; set; } = [];
}
