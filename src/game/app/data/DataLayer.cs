/*
 * Keeps the player's data, totals, board and location in one shared instance and raises events
 * when they change. UpdateUserData takes in the player's data and UpdateBoardData a board; both
 * hand the parts to smaller Update methods, which drop stale or missing values. Totals take one
 * path: UpdateWinnings decides for each value whether it is newer, Force applies a change to a
 * clone, and Replace stores the result and raises the events. Until the first UpdateUserData,
 * UserData is null, and the methods that raise its limits, level or steal type do nothing.
 */
using Feature.Location;
using Vexo.Play;
using static Vexo.Play.MatchData;

namespace Vexo.App;

/// <summary>
/// The client's copy of the server's state. The totals of coins, moves and shields have update counts, so that an older answer that arrives
/// late doesn't overwrite a newer total.
/// </summary>
public sealed partial class DataLayer : VexoSingleton<DataLayer>
{
    /// <summary>
    /// Null until Replace first runs. From then on it takes precedence over the totals inside
    /// UserData.
    /// </summary>
    Winnings? _winnings;
    /// <summary>
    /// Null or empty means that no restriction applies and every slot can be used.
    /// </summary>
    List<Position>? _enabledSlotsByStage;

    public UserData? UserData { get; private set; }
    public List<int> FriendsList { get; private set; } = [];

    /// <summary>
    /// The board as the server last sent it. Null until the first board arrives, and again while a move waits for its answer.
    /// </summary>
    public BoardData? BoardData { get; private set; }
    public Queue<Step>? StepsData { get; private set; } = [];

    /// <summary>The number of the frame in which the latest board arrived.</summary>
    public long BoardFrame { get; private set; }
    public BestMove? BestMove { get; private set; }
    public TableTopWins? TableTopWins { get; private set; }
    public WinningsDelta? WinningsDelta { get; private set; }
    public Winnings? Winnings => _winnings ?? UserData?.winnings;
    public int[]? MoveOptions { get; private set; }
    /// <summary>
    /// Stays -1 until a bet is first chosen through UpdateCurrentBetValue.
    /// </summary>
    public int CurrentMovesBet { get; private set; } = -1;
    public LocationData? CurrentLocationData { get; private set; }

    public event Action<LocationBuildView.StructureUpgradeData>? OnUpgradedStructureEvent;

    static DataEvents Events => VexoEventSystem.DataEvents;

    public UserData? GetUserDate() => UserData;

    public UserData.UserSegment? GetUserSegment() => UserData?.segment;

    public int GetCurrentUserLevel() => UserData?.level.levelNumber ?? 0;

    public StealType GetStealType() => UserData?.stealType ?? StealType.Regular;

    public bool IsSlotInteractable(int2 cell)
    {
        if (_enabledSlotsByStage is not { Count: > 0 })
            return true;

        foreach (var position in _enabledSlotsByStage)
        {
            if (position.row == cell.X && position.col == cell.Y)
                return true;
        }

        return false;
    }

    public static bool IsFeatureEnabledByCurrentLevel(FeatureType feature)
    {
        // For a feature that isn't in the list, Find gives null, and a comparison with null is
        // false, so the feature counts as locked.
        if (Instance.UserData is { } user)
            return user.level.levelNumber >= user.availableFeatures.Find(entry => entry.feature == feature)?.unlockFromLevel;

        VexoLog.LogError("DataLayer: UserData is NULL!");
        return false;
    }

    public void UpdateUserData(UserData user)
    {
        // These calls come before UserData is replaced, because they compare the new values with
        // the old ones. If UserData were set first, maxShields would be compared with itself and
        // its event would never be raised. Listeners to the events raised here therefore still see
        // the old UserData; UserDataUpdate comes last, when everything is in place.
        UpdateCollectNextMoveData(user.collectMovesResult);
        UpdateBetOptions(user.collectMovesResult.moveOptions);
        UpdateWinnings(user.winnings);
        UpdateMaxShields(user.maxShields);
        UserData = user;
        FriendsList = user.friends;
        Events.UserDataUpdate.Invoke();
    }

    public void UpdateBoardData(BoardData? board)
    {
        if (board == null)
            return;

        (BoardData, BoardFrame) = (board, Time.Frame);
        // Takes the converted shields out of the move total before it is stored: 50 moves with 2
        // converted shields become 48. This changes the board's own object.
        if (board.shieldsConvertedToMoves > 0)
            board.winnings?.moves -= board.shieldsConvertedToMoves;
        UpdateBetOptions(board.moveOptions);
        // Must run before UpdateWinnings below, because it sets update counts in board.winnings to
        // 0 and so decides which totals are accepted there.
        UpdateTableTopWins(board.tableTopWins, board.winnings);
        UpdateWinningsDelta(board.winningsDelta);
        UpdateCollectNextMoveData(new MoveUIView.CollectMovesResult
        {
            dateToCollectNextTime = board.dateToCollectNextTime,
            minutesPerMovesCollect = board.minutesPerMovesCollect,
            amountOfMovesPerMovesCollect = board.amountOfMovesPerMovesCollect,
        });
        if (board.winnings != null)
            UpdateWinnings(board.winnings);
        // The queue is null after ResetBoardData. Otherwise the same queue is refilled, so code
        // that holds it sees the new steps.
        StepsData ??= [];
        StepsData.Clear();
        board.steps.ForEach(StepsData.Enqueue);
        BestMove = board.bestMove;
        Events.BoardDataUpdate.Invoke();
    }

    /// <summary>
    /// Raises no event. While BoardData is null, UpdateAvailableBuilding ignores its calls.
    /// </summary>
    public void ResetBoardData()
    {
        BoardData = null;
        StepsData = null;
    }

    public void ClearStepsData() => StepsData?.Clear();

    public void UpdateBetOptions(int[]? moveOptions)
    {
        MoveOptions = moveOptions;
        Events.UpdatedBetValuesEvent.Invoke();
    }

    /// <summary>Stores the prizes from the card packs of a move, together with the update counts of the new totals.</summary>
    public void UpdateTableTopWins(TableTopWins? wins, Winnings? totals)
    {
        TableTopWins = wins;
        if (wins == null || totals == null)
            return;

        // The counts are copied into the prizes before those of the totals are set to 0 below. A
        // count missing from the totals leaves the prize's own count as it was.
        wins.vexoCoinsUpdateCount = totals.vexoCoinsUpdateCount ?? wins.vexoCoinsUpdateCount;
        wins.movesUpdateCount = totals.movesUpdateCount ?? wins.movesUpdateCount;
        wins.shieldsUpdateCount = totals.shieldsUpdateCount ?? wins.shieldsUpdateCount;
        // With a count of 0, UpdateWinnings skips the moves if the stored count is, say, 5, but
        // accepts them if it is 0 too. Shields need a strictly higher count, so 0 holds them back.
        if (totals.movesUpdateCount != null && wins.shieldsConvertedToMoves >= 1)
            totals.movesUpdateCount = 0;
        totals.shieldsUpdateCount = 0;
    }

    public void UpdateWinningsDelta(WinningsDelta? delta)
    {
        WinningsDelta = delta;
        if (delta?.movesDelta > 0)
            Events.OnMoveDeltaIncreasedEvent.Invoke();
    }

    /// <summary>
    /// A result without a date is ignored, so a board that lacks one doesn't wipe out the known
    /// collect time.
    /// </summary>
    public void UpdateCollectNextMoveData(MoveUIView.CollectMovesResult? result)
    {
        if (UserData == null || result?.dateToCollectNextTime == null)
            return;

        UserData.collectMovesResult = result;
        Events.CollectMovesTimeUpdate.Invoke();
    }

    public void RemoteUpdateWinnings(Winnings totals) => UpdateWinnings(totals);

    public void UpdateWinnings(Winnings totals)
    {
        // With nothing to compare against, or when forced, the whole object is stored without
        // checking any count.
        if (Winnings == null || totals.forceUpdate)
        {
            Replace(totals);
            return;
        }

        // A stored count of 7 rejects an incoming 7 and accepts 8. The negated comparison also
        // accepts coins when no count is stored yet, which the plain "less than" for moves and
        // shields doesn't.
        if (totals is { vexoCoins: { } coins, vexoCoinsUpdateCount: { } coinsCount } && !(Winnings.vexoCoinsUpdateCount >= coinsCount))
            UpdateCoinsAmount(coins, coinsCount);

        // When a move is sent, the client itself subtracts the bet from the player's moves, and sets the moves' update count to 0. The
        // server's next total then replaces the client's total, even if the server's update count is 0 too.
        if (totals is { moves: { } moves, movesUpdateCount: { } movesCount }
            && (Winnings.movesUpdateCount < movesCount || (Winnings.movesUpdateCount, movesCount) is (0, 0)))
            UpdateMovesAmount(moves, movesCount);
        if (totals is { shields: { } shields, shieldsUpdateCount: { } shieldsCount } && Winnings.shieldsUpdateCount < shieldsCount)
            UpdateShieldsAmount(shields, shieldsCount);
        // Stars have no update count, so only a higher number is accepted: 12 replaces 10, but 9
        // doesn't.
        if (totals.stars is { } stars && Winnings.stars < stars)
            UpdateStarsAmount(stars);

        // The calls above may have replaced the totals, so Winnings is read afresh here. These
        // three values are written in place and raise no event.
        Winnings.attack = totals.attack ?? Winnings.attack;
        Winnings.steal = totals.steal ?? Winnings.steal;
        Winnings.claw = totals.claw ?? Winnings.claw;
    }

    /// <summary>
    /// A location without totals changes nothing, not even the number of available buildings.
    /// </summary>
    public void UpdateTotals(LocationData island)
    {
        if (island.winnings is not { } totals)
            return;

        UpdateWinnings(totals);
        UpdateAvailableBuilding(island.numberOfAvailableBuildingToBuild, totals.vexoCoinsUpdateCount);
    }

    /// <summary>
    /// Doesn't compare update counts. A caller that passes on a server's total must do so first, as
    /// UpdateWinnings does.
    /// </summary>
    public void UpdateCoinsAmount(long total, int updateCount) =>
        Force(totals => (totals.vexoCoins, totals.vexoCoinsUpdateCount) = (total, updateCount));

    public void UpdateMovesAmount(int total, int updateCount) =>
        Force(totals => (totals.moves, totals.movesUpdateCount) = (total, updateCount));

    public void UpdateShieldsAmount(int total, int updateCount) =>
        Force(totals => (totals.shields, totals.shieldsUpdateCount) = (total, updateCount));

    /// <summary>
    /// Sets the stars even to a lower number, whereas the overload below goes through
    /// UpdateWinnings, where known stars only rise.
    /// </summary>
    public void UpdateStarsAmount(int stars) => Force(totals => totals.stars = stars);

    public void UpdateStarsAmount(StarsData data) => UpdateWinnings(new Winnings { stars = data.stars });

    public void ResetSteals() => Force(totals => totals.steal = 0);

    public void ResetAttacks() => Force(totals => totals.attack = 0);

    /// <summary>
    /// The limit only grows; an equal or lower value is ignored without an event.
    /// </summary>
    public void UpdateMaxShields(int maxShields)
    {
        if (UserData == null || maxShields <= UserData.maxShields)
            return;

        UserData.maxShields = maxShields;
        Events.MaxShieldsAmountDataUpdate.Invoke();
    }

    public void UpdateMaxMoves(int maxMoves)
    {
        if (UserData == null || maxMoves <= UserData.maxMoves)
            return;

        UserData.maxMoves = maxMoves;
        Events.MaxMovesAmountUpdateEvent.Invoke();
    }

    public void UpdateUserLevel(User.Level? level)
    {
        if (UserData == null || level == null || level.levelNumber <= UserData.level.levelNumber)
            return;

        UserData.level = level;
        Events.LevelDataUpdate.Invoke();
    }

    public void UpdateStealType(StealType stealType)
    {
        if (UserData == null || stealType == UserData.stealType)
            return;

        UserData.stealType = stealType;
        Events.ChangeStealType.Invoke();
    }

    public void SetLocationData(LocationData data)
    {
        CurrentLocationData = data;
        VexoEventSystem.LocationEvents.OnUpdatedLocationDataEvent.Invoke();
    }

    public void UpdateStructureData(LocationBuildView.StructureUpgradeData upgrade)
    {
        if (upgrade.isVillageUpgrade)
        {
            // Raised before the building gets its highest level, and even if no location is
            // loaded.
            VexoEventSystem.LocationEvents.OnLocationUpgradedEvent.Invoke();
            upgrade.building.level = LocationConstants.MAX_BUILDING_LEVEL;
        }

        if (CurrentLocationData is not { } island)
            return;

        (island.buildings[upgrade.structureIndex], island.buildingCost[upgrade.structureIndex]) = (upgrade.building, upgrade.buildingCost);
        // The location already holds the new building and cost here, so listeners can read them
        // from CurrentLocationData.
        OnUpgradedStructureEvent?.Invoke(upgrade);
        SetLocationData(island);
    }

    /// <param name="coinsUpdateCount">
    /// The update count of the coin total from which <paramref name="count"/> was computed. If a newer coin total is known, the call is
    /// ignored.
    /// </param>
    public void UpdateAvailableBuilding(int count, int? coinsUpdateCount = null)
    {
        // A count from coin update 4 is dropped once update 5 is known. Without a coinsUpdateCount
        // the comparison is false, so the call goes through.
        if (BoardData == null || coinsUpdateCount < Winnings?.vexoCoinsUpdateCount)
            return;

        BoardData.numberOfAvailableBuildingToBuild = count;
        Events.BoardDataUpdate.Invoke();
    }

    public void UpdateAmountOfNotDisplayedStamps(int amount)
    {
        UserData?.amountOfNotDisplayedStamps = amount;
        Events.UpdatedAlbumNotification.Invoke();
    }

    public void UpdateTumboAvailable(bool isAvailable) => UserData?.isTumboAvailable = isAvailable;

    public void UpdateFriendsList(List<int> friends) => FriendsList = friends;

    public void UpdateCurrentBetValue(int bet) => CurrentMovesBet = bet;

    public void UpdateSlotsInteraction(List<Position>? enabledSlots) => _enabledSlotsByStage = enabledSlots;

    /// <summary>
    /// Works on a clone because Replace compares old and new totals. A change made directly in the
    /// stored object would look like no change and raise no event for that total.
    /// </summary>
    void Force(Action<Winnings> change)
    {
        var totals = Winnings?.Clone() ?? new Winnings();
        totals.forceUpdate = true;
        change(totals);
        Replace(totals);
    }

    void Replace(Winnings totals)
    {
        // The -1 values differ from a real total of 0, so the first totals raise their events even
        // when they are 0.
        var previous = _winnings ?? new Winnings { vexoCoins = -1, moves = -1, shields = -1, stars = -1 };
        // Stored before the events, so listeners read the new totals from Winnings.
        _winnings = totals;
        if (totals.moves != previous.moves)
            Events.MovesAmountDataUpdate.Invoke();
        if (totals.vexoCoins != previous.vexoCoins)
            Events.VexoCoinsAmountDataUpdate.Invoke();
        if (totals.shields != previous.shields)
            Events.ShieldsAmountDataUpdate.Invoke();
        // Unlike the other totals, stars raise their event only when they go up.
        if (totals.stars > previous.stars)
            Events.StarsAmountDataUpdateEvent.Invoke();
        Events.WinningsDataUpdate.Invoke();
    }
}
