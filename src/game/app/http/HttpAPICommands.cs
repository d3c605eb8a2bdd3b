namespace Vexo.App;

/// <summary>The paths of the requests to the game server. Their spelling is part of the protocol, even where it is odd.</summary>
public static class HttpAPICommands
{
    public const string LOGIN = "login/";
    public const string LOGIN_AS_GUEST = LOGIN + "login_as_guest";
    public const string LOGIN_BY_FACEBOOK = LOGIN + "login_by_facebook";
    public const string LOGIN_BY_GOOGLE = LOGIN + "loginByGoogle";
    public const string LOGIN_BY_APPLE = LOGIN + "login_by_apple";
    public const string FINISH_LOGIN = LOGIN + "finish_login";
    public const string COLLECT_FACEBOOK_LOGIN_PRIZE = LOGIN + "collect_facebook_login_prize";

    public const string MATCH_THREE_GAME = "match_three_game/";
    public const string GET_BOARD = MATCH_THREE_GAME + "get_board";
    public const string MOVE = MATCH_THREE_GAME + "move";
    public const string UPDATE_MOVES = MATCH_THREE_GAME + "update_moves";
    public const string GET_CLAW_REWARDS = MATCH_THREE_GAME + "collect_claw";
    public const string SET_BOARD = MATCH_THREE_GAME + "set_board";
    public const string RANDOM_SET_BOARD = MATCH_THREE_GAME + "reset_board";

    public const string BAR_CHALLENGES = "challenges/";
    public const string GET_ALL_EVENT_DATA = BAR_CHALLENGES + "get_bar_challenges_data";
    public const string GET_CURRENT_TASK_DATA = BAR_CHALLENGES + "get_current_bar_task";
    public const string COMPLETE_BAR_TASK = BAR_CHALLENGES + "complete_bar_task";
    public const string GET_CHASE_TOURNAMENTS_DATA = BAR_CHALLENGES + "get_chase_tournaments_data";
    public const string COLLECT_CHASE_TOURNAMENTS_RANKING_REWARDS = BAR_CHALLENGES + "collect_chase_tournaments_ranking_rewards";
    public const string COLLECT_CHASE_TOURNAMENTS_REWARDS = BAR_CHALLENGES + "collect_chase_tournaments_rewards";
    public const string GET_CHASE_CHALLENGES_DATA = BAR_CHALLENGES + "get_chase_challenges_data";
    public const string COLLECT_CHASE_CHALLENGES_TASK = BAR_CHALLENGES + "complete_chase_task";

    public const string VILLAGE = "village/";
    public const string GET_VILLAGE_DATA = VILLAGE + "get_village_data";
    public const string BUILD = VILLAGE + "build";
    public const string STEAL = VILLAGE + "steal";
    public const string GET_ATTACK_FRIEND_TARGET = VILLAGE + "get_friend_before_attack";
    public const string ATTACK_FRIEND_TARGET = VILLAGE + "attack_friend_target";
    public const string GET_ATTACK_RANDOM_TARGET = VILLAGE + "get_random_target_before_attack";
    public const string ATTACK_SELECTED_TARGET = VILLAGE + "attack_selected_target";
    public const string ATTACK_RANDOM_TARGET = VILLAGE + "attack_random_target";
    public const string GET_STEAL_TARGET = VILLAGE + "get_target_before_steal";
    public const string GET_NEWS_FEED_DATA = VILLAGE + "get_history";
    public const string REVENGE_ATTACK_TARGET = VILLAGE + "attack_from_history";
    public const string GET_ATTACK_REVENGE_TARGETS = VILLAGE + "get_history_before_attack";
    public const string GET_ATTACK_REVENGE_TARGET = VILLAGE + "get_history_target_before_attack";

    public const string PLAYER = "player/";
    public const string LOG_KIBANA = PLAYER + "log_debug";
    public const string LOG_KIBANA_BEFORE_LOGIN = PLAYER + "log_debug_before_login";
    public const string GET_FRIENDS_LIST = PLAYER + "get_friends";
    public const string GET_RANKING_BY_STARS = PLAYER + "get_star_ranking";
    public const string RENAME = PLAYER + "rename";
    public const string GET_FRIENDS_AND_PERKS = PLAYER + "get_friends_and_perks";
    public const string TOGGLE_NOTIFICATION_SETTING = PLAYER + "toggle_notification_setting";
    public const string COLLECT_FRIENDS_FINAL_REWARD = PLAYER + "collect_friends_final_reward";
    public const string DELETE_FRIEND = PLAYER + "delete_friend";
    public const string DECLINE_FRIEND_REQUEST = PLAYER + "decline_friend_request";
    public const string SEND_FRIEND_REQUEST = PLAYER + "send_friend_request";
    public const string ACCEPT_FRIEND_REQUEST = PLAYER + "accept_friend_request";
    public const string CHANGE_AVATAR = PLAYER + "change_avatar";
    public const string UPDATE_NOTIFICATION_SETTING = PLAYER + "update_notification_setting";
    public const string GET_ENABLED_FEATURES_BY_LEVEL = PLAYER + "enabled_features_by_level";
    public const string POST_CLIENT_EVENTS = PLAYER + "client_events";
    public const string FORGET_CLIENT_EVENTS = PLAYER + "forget_client_events";
    public const string POST_CLIENT_EVENTS_BY_MOBILE_UID = PLAYER + "client_events_by_mobile_uuid";
    public const string SKIP_TUTORIAL = PLAYER + "skip_tutorial";
    public const string UPDATE_TUTORIAL = PLAYER + "update_tutorial";
    public const string END_TUTORIAL = PLAYER + "remove_tutorial";

    public const string VEXO_STORE = "vexo_store/";
    public const string GET_STORE_PRIZES = VEXO_STORE + "get_store_prizes";
    public const string VERIFY_PURCHASE_REQUEST = VEXO_STORE + "verify_purchase_request";
    public const string EXECUTE_RECEIPT = VEXO_STORE + "excute_recipt";
    public const string GET_FREE_PRIZES = VEXO_STORE + "get_free_prizes";
    public const string COLLECT_FREE_PRIZES = VEXO_STORE + "collect_free_prizes";

    public const string POPUP = "popup/";
    public const string GET_ENDLESS_SALE = POPUP + "get_endless_sale";
    public const string COLLECT_ENDLESS_SALE = POPUP + "collect_endless_stage";
    public const string GET_SALES = POPUP + "get_sales";
    public const string COLLECT_SALE = POPUP + "collect_sale_option";

    public const string WHEEL = "rainbow_wheel/";
    public const string GET_RAINBOW_WHEEL = WHEEL + "get_rainbow_wheel";
    public const string SPIN_WHEEL = WHEEL + "spin_wheel";

    public const string ALBUM = "album/";
    public const string GET_ALBUM_DATA = ALBUM + "get_album";
    public const string GET_COLLECTION_DATA = ALBUM + "get_collection";
    public const string SET_CARDS_IS_DISPLAYED = ALBUM + "set_stamps_is_displayed";
    public const string DELETE_MULTIPLE_DISPLAYED_CARD_DECKS = ALBUM + "delete_multiple_pending_envelopes";
    public const string SEND_COMPLETED_COLLECTION = ALBUM + "complete_collection";
    public const string CONVERT_ALL_DUPLICATE_STAMPS_TO_POINTS = ALBUM + "convert_all_duplicate_stamps_to_points";

    public const string RETENTION = "retention/";
    public const string GET_RETENTION_DATA = RETENTION + "get_retention_data";
    public const string COLLECT_REWARDS = RETENTION + "collect_rewards";

    public const string COUPON = "coupon/";
    public const string CREATE_FRIEND_INVITE_COUPON = COUPON + "create_friend_invite_coupon";
    public const string COLLECT_NOTIFICATION_GIFT = COUPON + "collect_notification_gift";

    public const string SOCIAL = "social/";
    public const string SEND_MESSAGE_TO_SUPPORT = SOCIAL + "send_message_support";
    public const string READ_MESSAGE = SOCIAL + "read_message";

    public const string TUMBO = "tumbo/";
    public const string GET_TUMBO = TUMBO + "get_tumbo";
    public const string CLICK_TUMBO = TUMBO + "click_tumbo";
    public const string COLLECT_TUMBO_REWARDS = TUMBO + "collect_tumbo_rewards";

    public const string PARTY_TIME = "party_time/";
    public const string GET_PARTY_TIME_DATA = PARTY_TIME + "get_party_time_data";
    public const string COLLECT_PARTY_TIME_PRIZE = PARTY_TIME + "collect_party_time_prize";

    public const string MINI_GAME = "dig/";
    public const string GET_DIG_MINI_GAME_DATA = MINI_GAME + "get_dig_data";
    public const string OPEN_TILE = MINI_GAME + "dig";
    public const string COMPLETE_STAGE = MINI_GAME + "complete_dig_stage";

    public const string PUBSUB = "pubsub";
}
