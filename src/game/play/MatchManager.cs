/*
 * Runs the life cycle of the board. InitBoard subscribes to the creation events, clears the old
 * state with Reset and asks _connection for a board; OnReceivedBoardData stores the answer and
 * sets isBoardInit. The space, field and gameplay arrive through their own creation events, whose
 * handlers keep them and move the subscriptions from the old objects to the new ones. BoardReset
 * starts the round again, and isBoardInit keeps it from starting twice.
 */
using Vexo.App;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;
using static Vexo.Play.MatchData;

namespace Vexo.Play;

/// <summary>
/// Plays the server's board: fetches it, sends the player's moves, and fetches it anew when the shown board and the server's differ.
/// </summary>
public sealed partial class MatchManager : VexoMonoton<MatchManager>
{
    const string _className = "MatchManager";

    /// <summary>
    /// Hands boards to OnReceivedBoardData, both the first one and later answers, and calls
    /// OnOutOfStep when the board has to be replaced.
    /// </summary>
    readonly BoardConnection _connection;
    Field? _field;
    MatchThreeGameplay? _gameplay;
    PuzzleSpace? _space;

    // False from a reset until the next board has come. Until then, events of the old level are ignored.
    bool isBoardInit;
    /// <summary>
    /// True from the end of app loading until a relogin. The waiting prizes and popups stay queued
    /// while it is false.
    /// </summary>
    bool _isLoaderGone;
    /// <summary>
    /// Never set back, not even by a relogin, so the milestone is reported once.
    /// </summary>
    bool _wasEverPlayable;

    public MatchManager() => _connection = new BoardConnection(OnReceivedBoardData, OnOutOfStep);

    public static event Action<bool>? ToggleUIInteractionEvent;
    public static event Action<LevelGameplay>? OnLevelGameplayCreatedEvent;
    public static event Action? OnSwapSymbolsEvent;
    public static event Action? OnGameplayIsIdleEvent;
    public static event Action<SlotContent, Slot[]>? OnSlotContentDestroyedEvent;
    public static event Action<PopupManager.State>? OnPopupManagerChangedStateEvent;
    public static event Action? OnOutOfMovesEvent;

    /// <summary>Raised when a match or a blast has won coins. The arguments are their position in the world and their amount.</summary>
    public static event Action<Vector3, long>? OnCoinsWonEvent;

    static DataLayer Data => DataLayer.Instance;

    /// <summary>
    /// Tells whether a field has ever been created. Unlike the isBoardInit field, it stays true
    /// during a reset, because _field is kept until the next field replaces it.
    /// </summary>
    public bool IsBoardInit() => _field is not null;

    public Field? GetField() => _field;

    public LevelGameplay.State GetGameplayState() => _gameplay?.GetState() ?? LevelGameplay.State.Default;

    protected override void OnStart()
    {
        Referee.SetLiveBoard(
            static () => new ServerReferee(), static error => VexoLog.LogError(error), static id => SoundManager.PlaySound(id));
        // The UI stays off until the board comes to rest or the front is checked again.
        ToggleUIInteraction(false);
        BestMoveButton.OnBestMoveButtonClickedEvent += OnBestMoveButtonClicked;
        BestMoveButton.OnBestMoveButtonStateChangedEvent += OnBestMoveButtonStateChangedEventHandler;
        VexoEventSystem.AppEvents.ForceReloginEvent.AddSingle(OnAppReloginEventHandler);
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(OnAppLoadingCompletedEventHandler);
        VexoEventSystem.LocationEvents.OnLocationUpgradedEvent.AddSingle(BoardReset);
        VexoEventSystem.LocationEvents.OnShowLocationViewEvent.AddSingle(OnShowLocationViewEventHandler);
        VexoEventSystem.LocationEvents.OnHideLocationViewEvent.AddSingle(OnHideLocationViewEventHandler);
        VexoEventSystem.DataEvents.ChangeStealType.AddSingle(BoardReset);
        GameManager.DevConsoleVisibilityChangedEvent += DevConsoleVisibilityChangedEventHandler;
        VexoSettingsMenu.OnToggleSettingsMenuEvent += OnToggleSettingsMenuEventHandler;
        PopupManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedStateHandler;
        ShowCoinStorePopupCommand.OnLeftCoinStoreEvent += OnLeftCoinStoreEventHandler;
        PrizeMessageService.Instance.SubscribeForMessages(new LateClawPrizes());
    }

    /// <summary>Fetches the board from the server. Until it has arrived, the player can't make a move.</summary>
    public void InitBoard()
    {
        // These events are static and InitBoard runs again on each reset. Removing a handler
        // before adding it keeps one subscription, and removing one that isn't there does nothing.
        Space.OnCreatedSpaceEvent -= OnCreatedSpaceEventHandler;
        Space.OnCreatedSpaceEvent += OnCreatedSpaceEventHandler;
        BuildLevelNode.OnCreatedFieldEvent -= OnCreatedFieldEventHandler;
        BuildLevelNode.OnCreatedFieldEvent += OnCreatedFieldEventHandler;
        Field.OnCreatedLevelGameplayEvent -= OnCreatedLevelGameplayEventHandler;
        Field.OnCreatedLevelGameplayEvent += OnCreatedLevelGameplayEventHandler;
        // Must come before the fetch, because Reset cancels the connection's work and would cancel
        // the new request too.
        Reset();
        _connection.FetchBoard();
    }

    /// <summary>
    /// Replaces the shown board by the server's. Does nothing before the login, or while a new board is already on its way.
    /// </summary>
    public void BoardReset()
    {
        if (!isBoardInit)
            return;

        // Must be read before InitBoard, since Reset makes IsWaitingForPlayerTurn false. A move
        // counts as cut off if the board isn't waiting for the player or a destroyed card pack
        // hasn't been shown yet. The |= operator keeps an earlier cut-off that hasn't been made up
        // for.
        _wasMoveCutOff |= !IsWaitingForPlayerTurn || _displayedCardPackListInCurrentMove.Count > 0;
        InitBoard();
    }

    /// <summary>
    /// Stops the current level without fetching another. The old _field and _gameplay stay
    /// referenced until their successors are created, but isBoardInit blocks moves meanwhile.
    /// </summary>
    public void Reset()
    {
        // Goes first, so that a BoardReset called by a listener of the events below returns at
        // once.
        isBoardInit = false;
        _connection.Cancel();
        DetachFromField();
        EndHint();
        Data.ClearStepsData();
        ToggleGameplayInteraction(false);
        VexoEventSystem.DataEvents.ForcedResetEvent.Invoke();
        VexoEventSystem.DataEvents.RegisterToBoardInitEvent.Invoke();
        // Left true, it would make OnBestMoveButtonClicked refuse later clicks.
        _isBestMoveButtonClicked = false;
    }

    void OnOutOfStep()
    {
        BoardReset();
        TutorialService.OnRequestFailed();
    }

    void OnReceivedBoardData(BoardData board)
    {
        // Kept whole for the feature lookups, while GetAllSolutionsInCurrentStep takes its steps
        // off the queue in Data.
        _stepsData = board.steps;
        _isOutOfMoves = board.isOutOfMoves;
        // Drops packs recorded before this answer. Those that the cascade opens from here on are
        // added by onSlotContentDestroyed.
        _displayedCardPackListInCurrentMove.Clear();
        _isBestMoveButtonClicked = false;
        Data.UpdateBoardData(board);

        // A reshuffle needs a board on screen. If the first board after a reset is marked as one,
        // it takes the other branch and is loaded like any other.
        if (board.isBoardReshuffle && isBoardInit && _gameplay is not null)
        {
            _gameplay.Shuffle(false);
            _gameplay.NewTask<GravityTask>();
        }
        else
            VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent.Invoke();

        // The answer to a move ends here. Only the first board after a reset goes on to raise
        // BoardInitEvent.
        if (isBoardInit)
            return;

        // Set before the event, so that its listeners already find the board ready.
        isBoardInit = true;
        VexoEventSystem.DataEvents.BoardInitEvent.Invoke();
    }

    /// <summary>
    /// Doesn't fetch a board; that takes a later InitBoard. Clearing the holds also frees the board
    /// from holders that never released theirs.
    /// </summary>
    void OnAppReloginEventHandler()
    {
        Reset();
        _isLoaderGone = _isLocationShown = false;
        _holds.Clear();
    }

    /// <summary>
    /// _wasMoveCutOff is cleared before the calls below, which ask for the waiting claw and raids
    /// themselves. Opening a raid runs MakeUpForCutOffMove through OnFrontChanged, and with the
    /// flag still set the claw would be requested twice.
    /// </summary>
    void OnAppLoadingCompletedEventHandler()
    {
        (_isLoaderGone, _wasMoveCutOff) = (true, false);
        ReportFirstPlayable();
        CollectWaitingClaw();
        IsAttackSequence();
        IsStealSequence();
    }

    /// <summary>
    /// Called both when loading ends and when the board comes to rest, because either can happen
    /// last. The call that finds both conditions met makes the report.
    /// </summary>
    void ReportFirstPlayable()
    {
        if (_wasEverPlayable || !_isLoaderGone || !IsWaitingForPlayerTurn)
            return;

        _wasEverPlayable = true;
        Log.Milestone($"Playable after {Device.SecondsSinceProcessStart:0.00} s");
        VexoEventSystem.AppEvents.FirstPlayableEvent.Invoke();
    }

    /// <summary>
    /// A space of another kind is ignored and the previous one kept.
    /// </summary>
    void OnCreatedSpaceEventHandler(Space space) => _space = space as PuzzleSpace ?? _space;

    void OnCreatedFieldEventHandler(Field field)
    {
        // Without this, the old field's events would still reach this class if a field is created
        // without a Reset before it.
        DetachFromField();
        _field = field;
        var events = field.events;
        events.onGameplayChangedState += onGameplayChangedState;
        events.onStartDestroying += onSlotContentDestroyed;
        events.onGenerate += onGenerate;
        events.onLevelCreated += onLevelCreated;
        events.onNoPossiblMoves += onNoPossiblMoves;
        events.onLevelEnd += _connection.RefreshBoard;
        events.onShuffleIsNotPossible += _connection.RefreshBoard;
        events.onMatchSolution += onMatchSolution;
        events.onCoinsShown += onCoinsShown;
    }

    /// <summary>
    /// Must mirror the subscriptions in OnCreatedFieldEventHandler: a handler added there and
    /// missing here would go on hearing the old field. Calling it twice does no harm.
    /// </summary>
    void DetachFromField()
    {
        if (_field?.events is not { } events)
            return;

        events.onGameplayChangedState -= onGameplayChangedState;
        events.onStartDestroying -= onSlotContentDestroyed;
        events.onGenerate -= onGenerate;
        events.onLevelCreated -= onLevelCreated;
        events.onNoPossiblMoves -= onNoPossiblMoves;
        events.onLevelEnd -= _connection.RefreshBoard;
        events.onShuffleIsNotPossible -= _connection.RefreshBoard;
        events.onMatchSolution -= onMatchSolution;
        events.onCoinsShown -= onCoinsShown;
    }

    void OnCreatedLevelGameplayEventHandler(LevelGameplay gameplay)
    {
        if (gameplay is not MatchThreeGameplay swapMode)
            return;

        // The old gameplay is let go first, so that a late swap on it can't send a move for the
        // new board.
        _gameplay?.OnSwapEvent -= OnSwapEventHandler;
        _gameplay?.OnActivateEvent -= OnActivateEventHandler;
        _gameplay?.OnSwappingEvent -= OnSwappingEventHandler;
        _gameplay = swapMode;
        swapMode.OnSwapEvent += OnSwapEventHandler;
        swapMode.OnActivateEvent += OnActivateEventHandler;
        swapMode.OnSwappingEvent += OnSwappingEventHandler;
        OnLevelGameplayCreatedEvent?.Invoke(swapMode);
        // The new gameplay hasn't heard of earlier front changes, so it is told now whether it may
        // take input.
        CheckGameplayInteraction();
    }

    void onLevelCreated()
    {
        if (_space?.root is not { } root)
        {
            VexoLog.LogError("MatchManager: Error in 'onLevelCreated', _space is NULL!");
            return;
        }

        // Puts the level's root at its parent's origin.
        root.LocalPosition = Vector3.Zero;
    }

    void onSlotContentDestroyed(SlotContent content, HitContext? hit)
    {
        // Recorded when destruction starts and shown by ShowCardPacks once the board rests. It is
        // a list, so two attack packs in one move give two popups.
        if (content is CardPack)
            _displayedCardPackListInCurrentMove.Add(content.SymbolType);
        // A chip destroyed without a hit is reported with an empty group, never with null.
        OnSlotContentDestroyedEvent?.Invoke(content, hit?.group ?? []);
    }

    void onNoPossiblMoves()
    {
        // Goes on only if there is board data and the server has no best move either. With no
        // data, or with a best move from the server, the board's own finding is ignored.
        if (Data.BoardData is not { bestMove: null })
            return;

        _gameplay?.SetFailReason(FailReason.Shuffle);
        _gameplay?.NextTask<LevelFailedTask>();
    }

    static void onCoinsShown(Vector3 position, long amount) => OnCoinsWonEvent?.Invoke(position, amount);

    // Collects the prize of a claw card pack, if the player closed the game before it was collected.
    static void CollectWaitingClaw()
    {
        // With no winnings loaded, the comparison with null is false and nothing is requested.
        if (Data.Winnings?.claw > 0)
            new CollectClawCommand().Execute();
    }

    static void onMatchSolution(MatchThreeGameplay.Solution solution) => VexoEventSystem.DataEvents.OnMatchSolutionEvent.Invoke();
}
