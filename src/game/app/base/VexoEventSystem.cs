namespace Vexo.App;

/// <summary>
/// The events that the whole app shares. They have no arguments: a listener reads the new state from the class that keeps it.
/// </summary>
public sealed class VexoEventSystem : VexoSingleton<VexoEventSystem>
{
    public static DataEvents DataEvents { get; } = new();
    public static LocationEvents LocationEvents { get; } = new();
    public static AppEvents AppEvents { get; } = new();
}

public sealed class DataEvents
{
    public VexoEvent ForcedResetEvent = new("Forced Reset Event");
    public VexoEvent UserDataUpdate = new("User Data Update");
    public VexoEvent BoardInitEvent = new("Board Init Event");
    public VexoEvent RegisterToBoardInitEvent = new("Register To Board Init Event");
    public VexoEvent BoardDataUpdate = new("Board Data Update");
    public VexoEvent MovesAmountDataUpdate = new("Moves Amount Data Update");
    public VexoEvent VexoCoinsAmountDataUpdate = new("VexoCoins Data Update");
    public VexoEvent ShieldsAmountDataUpdate = new("Shields Amount Data Update");
    public VexoEvent MaxShieldsAmountDataUpdate = new("Max Shields Amount Data Update");
    public VexoEvent MaxMovesAmountUpdateEvent = new("Max Moves Amount Update Event");
    public VexoEvent AttackAmountDataUpdateEvent = new("Attack Amount Data Update");
    public VexoEvent StealAmountDataUpdateEvent = new("Steal Amount Data Update");
    public VexoEvent StarsAmountDataUpdateEvent = new("Stars Amount Data Update");
    public VexoEvent WinningsDataUpdate = new("Winnings Data Update");
    public VexoEvent LevelDataUpdate = new("Level Data Update");
    public VexoEvent ChangeStealType = new("Change Steal Type");
    public VexoEvent CollectMovesTimeUpdate = new("Collect Moves Time Update");

    /// <summary>
    /// Raised when the moves that the player gets over time bring the total to its maximum, just before the new total is stored.
    /// </summary>
    public VexoEvent MovesRefilledEvent = new("Moves Refilled Event");
    public VexoEvent OnBoardMoveResponseReceivedEvent = new("Board Move Response Received Event");
    public VexoEvent OnMoveDeltaIncreasedEvent = new("Move Delta Increased Event");
    public VexoEvent InitAttackSequenceEvent = new("Init Attack Sequence Event");
    public VexoEvent InitStealSequenceEvent = new("Init Steal Sequence Event");
    public VexoEvent UpdatedBetValuesEvent = new("Updated Bet Values Event");
    public VexoEvent UpdatedAlbumNotification = new("Updated Album Notification");
    public VexoEvent NewsFeedMessagesUpdate = new("NewsFeed Messages Update");
    public VexoEvent OnMatchSolutionEvent = new("On Match Solution Event");
}

public sealed class LocationEvents
{
    public VexoEvent OnLocationUpgradedEvent = new("On Location Upgraded Event");
    public VexoEvent OnToggleLocationViewUIOffEvent = new("Toggle Location View UI OFF Event");
    public VexoEvent OnToggleLocationViewUIOnEvent = new("Toggle Location View UI ON Event");
    public VexoEvent OnShowLocationViewEvent = new("Show Location View Event");
    public VexoEvent OnHideLocationViewEvent = new("Hide Location View Event");
    public VexoEvent OnToggleLocationViewEvent = new("Toggle Location View Event");
    public VexoEvent OnUpdatedLocationDataEvent = new("Updated Location Data Event");
    public VexoEvent OnLocationUpgradeCompleteEvent = new("Updated Location Complete Event");
}

public sealed class AppEvents
{
    public VexoEvent StartDownloadingAssetBundles = new("Start Downloading Asset Bundles");
    public VexoEvent LoginCompleted = new("Login Completed");
    public VexoEvent ForceReloginEvent = new("Force Relogin Event");
    public VexoEvent ReceivedAppDesignEvent = new("Received App Design Event");
    public VexoEvent ReceivedAppConfigurationEvent = new("Received App Configuration Event");
    public VexoEvent AppLoadingCompletedEvent = new("App Loading Completed Event");
    public VexoEvent FirstPlayableEvent = new("First Playable Event");

    /// <summary>
    /// Raised when the server answers again after a failed request. Listeners then fetch their data again, because an answer may have been
    /// lost.
    /// </summary>
    public VexoEvent ServerReachedAgainEvent = new("Server Reached Again Event");

    public AppEvents() => ForceReloginEvent.AddListener(() => Session = new());

    /// <summary>
    /// The current login. Listeners of <see cref="ForceReloginEvent"/> find the new login here, not the one that has ended.
    /// </summary>
    public LoginSession Session { get; private set; } = new();
}
