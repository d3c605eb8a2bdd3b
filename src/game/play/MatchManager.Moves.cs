using Feature.FTUE;
using Vexo.App;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;
using static Vexo.Play.MatchData;

namespace Vexo.Play;

public sealed partial class MatchManager
{
    const LevelGameplay.State Idle = LevelGameplay.State.Playing | LevelGameplay.State.WaitTurn;
    const float SecondsBeforeOutOfMoves = 1.5f;

    ShowHintCommand? _hint;
    bool _isOutOfMoves;
    float _busyUntil;
    bool _isBestMoveButtonClicked;
    BestMoveButton.MoveButtonState _currentMoveButtonState;

    // CurrentMovesBet is -1 until the bet button has published a bet.
    static int Bet => Math.Max(1, Data.CurrentMovesBet);

    static bool IsPossibleMovesBet => Data.Winnings?.moves >= Bet;

    public bool IsWaitingForPlayerTurn => isBoardInit && _gameplay?.IsWaitingForPlayerTurn() == true && !_connection.IsBusy;

    /// <summary>Whether a new move can start. <see cref="IsWaitingForPlayerTurn"/> is also true while two gems trade places.</summary>
    public bool IsAtRest => IsWaitingForPlayerTurn && _gameplay!.IsReadyForMove;

    /// <summary>True from an accepted click of the best-move button until the server has answered.</summary>
    public bool IsPlayingBestMove => _isBestMoveButtonClicked;

    public BestMoveButton.MoveButtonState GetButtonState() => _currentMoveButtonState;

    public bool CheckIfPossibleToMove() => IsWaitingForPlayerTurn && IsPossibleMovesBet;

    public bool CheckIfPossibleToMoveAndShowOutOfMovesPopup()
    {
        _isOutOfMoves |= IsWaitingForPlayerTurn && !IsPossibleMovesBet;
        return CheckIfPossibleToMove();
    }

    /// <summary>The slots of the server's best move: two for a swap, one for a special to set off, none if there is no move.</summary>
    public static Slot[] FindMovesByServer() =>
        Data.BestMove is { } best ? Instance.GetSlotsByCoordinates(best.fromUI, best.toUI) : [];

    public static bool IsValidBestMove(params Slot[] slots) =>
        FindMovesByServer() is { Length: > 0 } best
        && ((slots[0] == best[0] && slots[^1] == best[^1]) || (slots[0] == best[^1] && slots[^1] == best[0]));

    public void OnBestMoveButtonClicked()
    {
        if (_isBestMoveButtonClicked || !IsWaitingForPlayerTurn || !_gameplay!.IsReadyForMove || PopupManager.IsAnyPopupInQueue())
            return;

        if (TutorialService.IsFtueRunning && !FTUEService.CanPressMoveButton())
            return;

        var slots = FindMovesByServer();
        if (slots.Length == 0 || _gameplay.TurnBlocker(slots) || !CheckIfPossibleToMoveAndShowOutOfMovesPopup())
            return;

        _isBestMoveButtonClicked = true;
        ToggleUIInteraction(false);
        if (slots.Length == 1)
            _gameplay.Activate(BombActivationType.DoubleTap, _gameplay.OnNextTurn, slots).Run(_field!.coroutine);
        else
            _gameplay.SwapByServer(slots[0], slots[1]);
    }

    // The popups for a player who lacks moves open only after a pause, because a card pack or a prize may still bring moves.
    protected override void OnUpdate()
    {
        if (!IsWaitingForPlayerTurn || !IsInFront || (!IsPossibleMovesBet && GainsUnderWay.MayCome()))
        {
            _busyUntil = Time.UnscaledNow;
            return;
        }

        if (!_isOutOfMoves || !IsAtRest)
            return;

        if (IsPossibleMovesBet)
        {
            // The player has enough moves again. If automatic play has stopped for lack of moves, the handler starts it again.
            _isOutOfMoves = false;
            OnPopupManagerChangedStateHandler(PopupManager.Instance.CurrentState);
        }
        else if (Time.UnscaledNow >= _busyUntil + SecondsBeforeOutOfMoves)
        {
            ShowOutOfMovesPopupsFlow();
        }
    }

    void OnBestMoveButtonStateChangedEventHandler(BestMoveButton.MoveButtonState state) => _currentMoveButtonState = state;

    void OnSwapEventHandler(Slot slotA, Slot slotB)
    {
        if (!CheckIfPossibleToMove())
            return;

        // The move is sent before the event: if a listener fails, the server still hears of the move that the board plays.
        Move(CreateMoveData(slotA, slotB));
        OnSwapSymbolsEvent?.Invoke();
    }

    // When two specials are swapped, they first merge for some seconds, and only then is the move sent. Until then the buttons are off, so
    // that the player can't change the bet or leave the board.
    void OnSwappingEventHandler(bool isSwapping)
    {
        if (isSwapping)
            ToggleUIInteraction(false);
        else if (IsAtRest && IsInFront)
            ToggleUIInteraction(true);
    }

    void OnActivateEventHandler(Slot slot) => Move(CreateMoveData(slot, slot));

    MoveData CreateMoveData(Slot slotA, Slot slotB) => new()
    {
        amountOfMoves = Bet,
        fromCell = new Cell { colIndex = slotA.coordinate.X, rowIndex = slotA.coordinate.Y },
        toCell = new Cell { colIndex = slotB.coordinate.X, rowIndex = slotB.coordinate.Y },
        moveType = (_isBestMoveButtonClicked, _currentMoveButtonState) switch
        {
            (true, BestMoveButton.MoveButtonState.AutoMove) => MoveType.Auto,
            (true, _) => MoveType.Match,
            _ => IsValidBestMove(slotA, slotB) ? MoveType.BoardBestMove : MoveType.Board,
        },
    };

    void Move(MoveData move)
    {
        EndHint();
        PopupsFlowCommand.Stop(SaleTriggerType.OutOfMovesPopups);
        Data.ResetBoardData();
        _connection.SendMove(move);
        Data.UpdateMovesAmount(Data.Winnings!.moves!.Value - move.amountOfMoves, 0);
    }

    void onGameplayChangedState(LevelGameplay.State state)
    {
        if (state == LevelGameplay.State.Playing)
            ToggleUIInteraction(false);
        else if (state == Idle && isBoardInit)
            OnGameplayIsIdleEventHandler();
    }

    void OnGameplayIsIdleEventHandler()
    {
        // If steps of the server's cascade are left over, the replay has broken off. The board is then built anew even if it happens to
        // look right.
        if (Data.StepsData is { Count: > 0 } || CheckBoard())
        {
            VexoLog.LogError($"{_className}: The board is out of step with the server and is built anew");
            BoardReset();
            return;
        }

        ReportFirstPlayable();
        MakeUpForCutOffMove();
        ShowCardPacks();
        Guarded.Each(OnGameplayIsIdleEvent);
        EndHint();
        _hint = new ShowHintCommand();
        _hint.Execute();
        PopupManager.Instance.CheckForPopups();
        if (IsInFront)
            ToggleUIInteraction(IsWaitingForPlayerTurn);
    }

    void EndHint()
    {
        _hint?.End();
        _hint = null;
    }

    void ShowOutOfMovesPopupsFlow()
    {
        _isOutOfMoves = _isBestMoveButtonClicked = false;
        if (TutorialService.IsOutOfMovesPopupAllowed())
            new OutOfMovesPopupsFlowCommand().WithReachedEndOfFlowCallback(ReachedEndOfOutOfMoves).Execute();
        else
            ReachedEndOfOutOfMoves();
    }

    // The player has just seen the store, so no more offers follow. If moves are still missing, automatic play ends too, because its next
    // move would bring the offers back.
    void OnLeftCoinStoreEventHandler()
    {
        PopupsFlowCommand.Stop(SaleTriggerType.OutOfMovesPopups);
        if (!IsPossibleMovesBet)
            ReachedEndOfOutOfMoves();
    }

    void ReachedEndOfOutOfMoves()
    {
        // If the player tried another move before the first popup opened, _isOutOfMoves is true again. If it stayed true, the same popups
        // would start once more.
        _isOutOfMoves = false;
        OnOutOfMovesEvent?.Invoke();
    }
}
