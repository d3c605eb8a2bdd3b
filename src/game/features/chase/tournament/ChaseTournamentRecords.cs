/*
 * Carries the tournament's data between the server, the login and the feature's classes, with
 * almost no logic of its own. ChaseTournamentResponse describes the running tournament,
 * FinishStageData the progress after points were won, and FinishTournamentData a finished
 * tournament's result. ChaseLoginData bridges the time until the first fetch. Many members may be
 * null, and ChaseTournamentDataModel and the popups supply the fallbacks.
 */
using Feature.GameplayMissionsBar;
using Feature.Leaderboard;
using Vexo.App;
using Vexo.Services;
using ClientData = Feature.GameplayMissionsBar.GameplayMissionsBarDataObjects.ClientData;

namespace Feature.ChaseTournament;

/// <summary>
/// The lowest value is 1, so a response without a code keeps 0, equals no member and is treated as
/// a tournament that exists.
/// </summary>
public enum ChaseTournamentSeverError { NO_CHASE_TOURNAMENT_EXISTS_ON_SERVER = 1 }

public sealed class EventDesignData
{
    public string? eventName { get; set; }
    public int bundleId { get; set; }
    public string? sideButtonIconUrl { get; set; }
    public string? smallCurrencyIconUrl { get; set; }
    public string? bigCurrencyIconUrl { get; set; }
    public string? backgroundImageUrl { get; set; }
    public string? summaryBackgroundImageUrl { get; set; }
    public string? smallGiftOpenIconUrl { get; set; }
    public string? smallGiftCloseIconUrl { get; set; }
    public string? bigGiftOpenIconUrl { get; set; }
    public string? bigGiftCloseIconUrl { get; set; }
    /// <summary>
    /// May be null; the popup then shows an empty text.
    /// </summary>
    public string? optionalChaseTournamentPopupText { get; set; }
}

public sealed class ChaseTournamentClientData
{
    /// <summary>
    /// The order is significant, because an eventDesignId is used as an index: id 2 picks the third
    /// design.
    /// </summary>
    public EventDesignData[]? eventDesign { get; set; }
}

/// <summary>
/// One gift on the main bar. Entries must run along the bar with the big gift last, since BarPickup
/// stops at the first entry placed at 100.
/// </summary>
public sealed class RewardsMainBar
{
    /// <summary>The place of the gift on the bar, in per cent. The big gift is at 100.</summary>
    public int locationOnBar { get; set; }
    public int pointsRewardMainBar { get; set; }
    public ClientData? clientData { get; set; }
    public List<int>? availablePrizes { get; set; }
}

public sealed class ChaseTournamentTask : GameplayMissionsBarDataObjects.Task
{
    public string? text { get; set; }
    public int pointsReward { get; set; }
}

public class ChaseTournamentLeaderBoard : LeaderboardPopup.PlayerRanking
{
    /// <summary>
    /// Null means no prizes for this rank; the row then shows none.
    /// </summary>
    public List<Message>? availablePrizesData { get; set; }
}

/// <summary>The player's result in one finished tournament.</summary>
public class FinishTournamentData : ChaseTournamentLeaderBoard
{
    public int chaseId;

    public List<RewardsMainBar>? rewardsMainBar { get; set; }
    /// <summary>
    /// Identifies the result. The service opens the summary once per id until a relogin, and the
    /// final prizes are requested only if the id isn't empty.
    /// </summary>
    public string? uniqID { get; set; }
    public int eventDesignId { get; set; }
    /// <summary>
    /// The finished tournament brings its own design list and id, so its summary doesn't depend on
    /// the tournament that is running now.
    /// </summary>
    public ChaseTournamentClientData? clientData { get; set; }
}

/// <summary>
/// Where the fill of <see cref="ChaseTournamentWidget"/>'s bar stands at the start and at the end of one round, in per cent of the bar's
/// length.
/// </summary>
public sealed class ChaseTournamentRoundsList : FinishTournamentData
{
    public float locationStartedTheRound { get; set; }
    public float locationFinishedTheRound { get; set; }
    public bool isLockedRound { get; set; }
}

public sealed class ChaseTournamentsRoundsList : ConvertableObject
{
    public List<RewardsMainBar>? rewardsMainBar { get; set; }
    public float locationStartedTheRound { get; set; }
    public float locationFinishedTheRound { get; set; }
    public bool isLockedRound { get; set; }
    public ClientData? roundClientData { get; set; }
}

public sealed class ChaseTournamentResponse : ConvertableObject
{
    public ChaseTournamentSeverError code { get; set; }
    public List<Message>? lastRoundPrize { get; set; }
    public PrizeMessageService.CardDeckType lastRoundPrizeChestRarity { get; set; }
    public int numberOfTotalRounds { get; set; }

    /// <summary>The number of completed rounds.</summary>
    public int currentRound { get; set; }
    public List<List<ChaseTournamentTask>>? tasksCategories { get; set; }
    public List<ChaseTournamentLeaderBoard>? leaderboard { get; set; }
    /// <summary>
    /// Combined with the next value for the popup, so 120 of 500 is shown as "120 / 500".
    /// </summary>
    public int currentRoundPoints { get; set; }
    public int totalRoundPointsToComplete { get; set; }
    public List<RewardsMainBar>? rewardsMainBar { get; set; }
    /// <summary>
    /// In per cent, the same scale as a gift's locationOnBar. At 45, the bar is filled to 0.45 and
    /// gifts at 45 or below are open.
    /// </summary>
    public float locationOnMainBar { get; set; }
    /// <summary>
    /// Its rank is changed in place when a progress push arrives. If it is null, the new rank isn't
    /// kept.
    /// </summary>
    public ChaseTournamentLeaderBoard? playerRank { get; set; }
    /// <summary>
    /// Compared with the UTC clock to decide whether the tournament is active, and also used to
    /// notice that a different one has replaced it.
    /// </summary>
    public DateTime endDate { get; set; }
    public bool isCompletedAllRounds { get; set; }
    public ChaseTournamentClientData? clientData { get; set; }
    public ClientData? roundClientData { get; set; }
    /// <summary>
    /// Chooses the lower half of the popup: tasks if true, the leaderboard if false.
    /// </summary>
    public bool isLockedRound { get; set; }
    public int eventDesignId { get; set; }
}

/// <summary>What the server pushes when the player has won points.</summary>
public sealed class FinishStageData : ConvertableObject
{
    public int totalPointsReceived { get; set; }
    /// <summary>
    /// If this is missing, the model takes the rank as 0.
    /// </summary>
    public ChaseTournamentLeaderBoard? playerRank { get; set; }
    /// <summary>
    /// An empty or null list keeps the widget closed, but the rank and the points of the push are
    /// still used.
    /// </summary>
    public List<ChaseTournamentRoundsList>? chaseTournamentsRoundsListClientData { get; set; }
    public bool isAvailablePrizeToCollect { get; set; }
}

public sealed class TournamentRewardResponse : ConvertableObject
{
    public List<Message>? readMessagesResults { get; set; }
    /// <summary>
    /// Checked only for being empty. The gifts shown are grouped from readMessagesResults, and the
    /// popup needs both lists to yield something.
    /// </summary>
    public List<Message>? availablePrizesAfterMerge { get; set; }
}

public sealed class FinishCollectRankPrizeData : ConvertableObject
{
    /// <summary>
    /// Null is turned into an empty sequence before it reaches the callback.
    /// </summary>
    public List<Message>? readMessagesResult { get; set; }
    public FinishTournamentData? chaseTournamentsRankingData { get; set; }
}

public sealed class RankCollectRequest : ConvertableObject
{
    public string? uniqID { get; set; }
}

public sealed class GetChaseTournamentRequest : ConvertableObject
{
    public bool checkIfExist { get; set; }
}

public sealed class ChaseLoginData
{
    /// <summary>
    /// If this is null and no tournament has been fetched, the model's end date is the default
    /// DateTime.
    /// </summary>
    public DateTime? chaseTournamentsEndDate { get; set; }

    /// <summary>The results of finished tournaments whose prizes the player hasn't collected yet.</summary>
    public List<FinishTournamentData>? chaseTournamentsRankingRewards { get; set; }
    public ChaseTournamentClientData? clientData { get; set; }
    public int eventDesignId { get; set; }
    public ChaseTournamentLeaderBoard? chasePlayerRank { get; set; }
}
