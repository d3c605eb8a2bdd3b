/*
 * Supplies the strings that identify popups in the queue and the log, and the strings that locate
 * their templates. A name from PopupsNames goes into a GetPopupCommand, which gives it to the
 * Popup and later compares it with the names already queued. The command's one-argument
 * constructor also passes that name to PopupsPaths.Of to get the template's path, while the bundle
 * constructors use it as the default asset name. Changing a value here can therefore change both
 * which popups count as the same and which template is loaded.
 */
namespace Vexo.UI;

/// <summary>The popups' names in the queue and in the log. A popup's template may have another name.</summary>
public static class PopupsNames
{
    /// <summary>
    /// The suffix is part of the name, so Of turns it into "Popups/OutOfMovesPopup_ToStore".
    /// </summary>
    public const string OUT_OF_MOVES_POPUP = "OutOfMovesPopup_ToStore";
    public const string NO_POSSIBLE_MOVES_POPUP = "NoPossibleMovesPopup";
    public const string OUT_OF_COINS_POPUP = "OutOfCoinsPopup_ToStore";
    public const string FORCE_UPDATE_VERSION_POPUP = "ForceUpdateVersionPopup";
    public const string CONTACT_US_POPUP = "ContactUsPopup";
    public const string NEWS_FEED_POPUP = "NewsFeedPopup";
    public const string COIN_STORE_POPUP = "CoinStorePopup";
    public const string CHEST_OPENING_EXPERIENCE_POPUP = "ChestOpeningExperiencePopup";
    public const string CARD_PACK_POPUP = "CardPackPopup";
    /// <summary>
    /// The value doesn't end in "Popup" as the constant's name does. Search the log for the value,
    /// and refer to the constant in code instead of deriving the text from its name.
    /// </summary>
    public const string ATTACK_EXPERIENCE_VIEW_POPUP = "AttackExperienceView";
    public const string ATTACK_LIST_POPUP = "AttackListPopup";
    public const string STEAL_VIEW_POPUP = "StealExperienceView";
    /// <summary>
    /// The log shows "GameplayMissionsBarPopup" for this one, not a text with "EventBar".
    /// </summary>
    public const string GAMEPLAY_EVENT_BAR_POPUP = "GameplayMissionsBarPopup";
    public const string GENERIC_COLLECT_PRIZES_EXPERIENCE = "GenericCollectPrizesExperiencePopup";
    public const string CONNECT_TO_FACEBOOK_POPUP = "ConnectToFacebookPopup";
    public const string ALLOW_NOTIFICATION_POPUP = "AllowNotificationPopup";
    public const string LEADERBOARD_POPUP = "LeaderboardPopup";
    public const string COLLECTIONS_ALBUM_POPUP = "CollectionsAlbumPopup";
    public const string COLLECT_CARD_DECK_EXPERIENCE_POPUP = "CardDeckOpeningExperiencePopup";
    public const string COLLECTION_COMPLETED_POPUP = "CollectionCompletedPopup";
    public const string LOCATIONS_PROGRESSION_POPUP = "LocationsProgressionPopup";
    public const string TREAT_STREAK_POPUP = "TreatStreakPopup";
    public const string INVITE_FRIENDS_POPUP = "InviteFriendsPopup";
    public const string FRIENDS_AND_PERKS_POPUP = "FriendsAndPerksPopup";
    public const string EDIT_PROFILE_POPUP = "EditProfilePopup";
    public const string DONT_WAKE_TUMBO_POPUP = "DontWakeTumboPopup";
    public const string ENDLESS_SALE_POPUP = "EndlessSalePopup";
    public const string PURCHASE_IN_PROGRESS_POPUP = "PurchaseInProgressPopup";
    public const string FTUE_RESUME_POPUP = "FtueResumePopup";
    public const string REDEEM_CARDS_POPUP = "RedeemCardsPopup";
    public const string CHASE_TOURNAMENT_POPUP = "ChaseTournamentPopup";
    public const string CHASE_TOURNAMENT_SUMMARY_POPUP = "ChaseTournamentSummaryPopup";
    /// <summary>
    /// The value leaves out the tournament, so another popup with the value
    /// "GiftOpeningExperiencePopup" would share this one's identity in the queue.
    /// </summary>
    public const string CHASE_TOURNAMENT_GIFT_OPENING_EXPERIENCE_POPUP = "GiftOpeningExperiencePopup";
    public const string CHASE_CHALLENGES_POPUP = "ChaseChallengesPopup";
    public const string PARTY_TIME_POPUP = "PartyTimePopup";
    public const string IDLE_POPUP = "IdlePopup";
    public const string DIG_MINI_GAME_POPUP = "DigMiniGamePopup";
    public const string SALE_POPUP = "SalePopup";
    /// <summary>
    /// Tutorials share one set of names with the popups. A value must stay distinct, because a
    /// queued popup with the same name and equal data stops the second from being added.
    /// </summary>
    public const string CHASE_TUTORIAL = "ChaseTutorial";
    public const string TUMBO_TUTORIAL = "TumboTutorial";
    public const string ALBUM_TUTORIAL = "AlbumTutorial";
    public const string DIG_TUTORIAL = "DigTutorial";
    /// <summary>
    /// The value says "Win" where the constant says "MULTI".
    /// </summary>
    public const string MULTI_FRENZO_POPUP = "WinFrenzoPopup";
    public const string BUILD_FRENZO_POPUP = "BuildFrenzoPopup";
    public const string COIN_FRENZO_POPUP = "CoinFrenzoPopup";
    public const string RAINBOW_WHEEL_POPUP = "RainbowWheelExperiencePopup";
}

/// <summary>Names of templates that ship with the game, and of their folders.</summary>
public static class PopupsPaths
{
    /// <summary>
    /// Each alias follows its popup's name at compile time, so the two can't drift apart. Giving
    /// only the alias another value doesn't redirect GetPopupCommand's one-argument constructor,
    /// which passes the popup's name to Of. WithAssetPath sets a different path for a command.
    /// </summary>
    public const string OUT_OF_MOVES_POPUP = PopupsNames.OUT_OF_MOVES_POPUP;
    public const string NO_POSSIBLE_MOVES_POPUP = PopupsNames.NO_POSSIBLE_MOVES_POPUP;
    public const string OUT_OF_COINS_POPUP = PopupsNames.OUT_OF_COINS_POPUP;
    public const string FORCE_UPDATE_VERSION_POPUP = PopupsNames.FORCE_UPDATE_VERSION_POPUP;
    public const string CONTACT_US_POPUP = PopupsNames.CONTACT_US_POPUP;
    public const string FTUE_RESUME_POPUP = PopupsNames.FTUE_RESUME_POPUP;
    public const string CONNECT_TO_FACEBOOK_POPUP = PopupsNames.CONNECT_TO_FACEBOOK_POPUP;
    public const string ALLOW_NOTIFICATION_POPUP = PopupsNames.ALLOW_NOTIFICATION_POPUP;
    public const string PURCHASE_IN_PROGRESS_POPUP = PopupsNames.PURCHASE_IN_PROGRESS_POPUP;
    public const string SALE_POPUP = PopupsNames.SALE_POPUP;
    public const string IDLE_POPUP = PopupsNames.IDLE_POPUP;
    public const string CHASE_TUTORIAL = PopupsNames.CHASE_TUTORIAL;
    public const string TUMBO_TUTORIAL = PopupsNames.TUMBO_TUTORIAL;
    public const string ALBUM_TUTORIAL = PopupsNames.ALBUM_TUTORIAL;
    public const string DIG_TUTORIAL = PopupsNames.DIG_TUTORIAL;

    /// <summary>
    /// Of doesn't put this folder in front; its results start with POPUPS_FOLDER.
    /// </summary>
    public const string RESOURCES_FOLDER = "Resources";
    public const string POPUPS_FOLDER = "Popups";
    public const string REWARDS_FOLDER = "Rewards";
    public const string INGAME_MESSAGES_FOLDER = "InGameMessages";
    public const string PREFABS = "Prefabs";
    /// <summary>
    /// The prefab names carry no folder. Of would place this one at "Popups/RewardContainerPrefab",
    /// whatever folder it really belongs to.
    /// </summary>
    public const string REWARD_CONTAINER_PREFAB = "RewardContainerPrefab";
    public const string INGAME_MESSAGE_PANEL_PREFAB = "InGameMessagePanelPrefab";
    public const string INGAME_MESSAGE_VIEW_PREFAB = "NewsFeedMessageViewPrefab";
    public const string INGAME_SYSTEM_MESSAGE_VIEW_PREFAB = "SystemMessageViewPrefab";
    public const string SLOW_CONNECTION_MESSAGE_VIEW_PREFAB = "SlowConnectionMessageViewPrefab";
    public const string CONNECTION_LOST_MESSAGE_VIEW_PREFAB = "ConnectionLostMessageViewPrefab";
    public const string OUT_OF_PICKAXES_MESSAGE_VIEW_PREFAB = "OutOfPickaxesMessageViewPrefab";
    public const string GAMEPLAY_MISSIONS_BAR_PREFAB = "GameplayMissionsBarPrefab";
    public const string FIRST_TIME_USER_EXPERIENCE_TUTORIAL_CONTROLLER_PREFAB = "FTUEControllerPrefab";

    /// <summary>
    /// Joins folder and name with a forward slash, so Of("IdlePopup") gives "Popups/IdlePopup". The
    /// name isn't checked: null or empty gives "Popups/", which is still a non-empty path.
    /// </summary>
    public static string Of(string popup) => $"{POPUPS_FOLDER}/{popup}";
}
