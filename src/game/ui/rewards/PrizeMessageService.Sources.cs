/*
 * Lists the source strings that features pass to ShowInCollectPopup and
 * CheckForPrizesByCouponSource. They are compared exactly, including case, so a value that differs
 * from the server's compiles but matches no prize.
 */
namespace Vexo.Services;

// The values of Message.couponSource, by which the server says where a reward comes from.
public sealed partial class PrizeMessageService
{
    public const string FREE_PRIZES = "freePrizes";
    public const string AD_PRIZES = "adPrizes";
    /// <summary>
    /// The name and the value have nothing in common here, so search logs and server data for the
    /// value.
    /// </summary>
    public const string CLAW_PRIZE = "matchThreeTableTop";
    public const string COIN_STORE_PURCHASE = "buyStorePrize";
    /// <summary>
    /// Bought, free and ad prizes of a sale have separate sources: asking for "sale" leaves waiting
    /// "saleFree" prizes untouched.
    /// </summary>
    public const string SALE_PURCHASE = "sale";
    public const string SALE_FREE_COLLECT = "saleFree";
    public const string SALE_WATCH_AD_COLLECT = "saleAds";
    public const string ENDLESS_SALE_PURCHASE = "endlessSale";
    public const string ENDLESS_SALE_FREE_COLLECT = "endlessSaleFree";
    /// <summary>
    /// Breaks the pattern of the two values above, so don't build these strings from a prefix.
    /// </summary>
    public const string ENDLESS_SALE_WATCH_AD_COLLECT = "endlessAds";
    public const string INVITE_FRIEND_FINAL = "invite_friend_final";
    public const string INVITE_FRIEND_PERSONAL = "invite_friend_personal";
    public const string TREAT_STREAK_DAILY_REWARD_RETENTION = "daily_retention";
    public const string TUMBO_CHEST = "tumbo_chest";
    public const string REDEEM_STAMPS = "redeem_stamps";
    public const string CHASE_RANK = "chase_rank";
    public const string CHASE_COMPLETE_STAGE = "chase_complete_stage";
    public const string CHASE_CHALLENGES_TASK = "chaseChallengesTask";
    public const string PARTY_TIME = "party_time";
    public const string DIG_COMPLETE_STAGE = "dig_complete_stage";
    public const string RAINBOW_WHEEL = "rainbowWheel";
    public const string UPGRADE_RAINBOW_WHEEL = "upgradeRainbowWheel";
    public const string LOGIN_BY_FACEBOOK_REWARD = "facebook_login";
}
