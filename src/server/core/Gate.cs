namespace Gemtide.Server;

/// <summary>
/// Everything that is unlocked when the player reaches a certain level. The names are the client's, and the levels are in game.json.
/// </summary>
public enum Gate
{
    CollectionsAlbum,
    TreatStreak,
    Bomb,
    Rocket,
    RainbowGummy,
    ExtraRow,
    ExtraColumn,
    ExtraRowAndColumn,
    YellowMatchSymbol,
    LuckyCard,
    UpgradedLuckyCard,
    MaxShieldsIncreased,
    MaxMovesIncreased,
    LuckyCardUpgrade,
    PurpleMatchSymbol,
    Tumbo,
    CoinStore,
    InviteFriends,
    FriendsAndPerks,
    LocationView,
    NewsFeed,
    Leaderboard,
    MapProgression,
    ChaseTournament,
    PartyTime,
    Dig,
    EndlessSale,
    LeaderBoard,
    LocationProgression,
    stealV2,
    BuildFrenzo,
    CoinFrenzo,
    WinFrenzo,
    ChaseChallenges,
}
