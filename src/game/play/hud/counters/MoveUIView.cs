using Vexo.App;
using static Vexo.Services.PrizeMessageService;

namespace Vexo.Play;

/// <summary>The moves counter, with the countdown to the next free moves.</summary>
public sealed partial class MoveUIView : VexoMonoton<MoveUIView>, ITopUIElement
{
    const string _className = nameof(MoveUIView);
    const string START_TRIGGER = "Start";

    readonly LiftedPlace _place = new();
    Label _amountOfMovesText = null!;
    Label _extraMovesText = null!;
    SceneObject _moveAmountContainer = null!;
    Image _movesProgressBarImage = null!;

    /// <summary>A red bar under the normal one. The normal one fades as it shortens, so that the red shows through.</summary>
    Image _lowMovesBarImage = null!;
    Animator _animator = null!;
    Label _overflowMovesText = null!;
    SceneObject _overflowMovesContainer = null!;
    MatchData.TableTopWins? _landedPack;

    public static Transform MovesTargetTransform => Instance._amountOfMovesText.Transform;

    static DataLayer Data => DataLayer.Instance;

    int FreeMovesUnderWay => Data.TableTopWins is { } pack && pack != _landedPack ? pack.freeMove : 0;

    public void ShowOnTop() => _place.Lift(_moveAmountContainer.Rect);

    public void ReturnToOriginalParent() => _place.Return(_moveAmountContainer.Rect);

    /// <summary>
    /// Called when the free moves of a card pack start to fly to the counter. The player's total already includes them. Until this call the
    /// counter subtracts them itself; from then on <see cref="GainsUnderWay"/> does.
    /// </summary>
    public void CountFreeMoves(MatchData.TableTopWins? pack)
    {
        _landedPack = pack;
        OnMovesAmountDataUpdate();
    }

    protected override void OnEnabled()
    {
        var events = VexoEventSystem.DataEvents;
        events.UserDataUpdate += UpdateMovesUI;
        events.MovesAmountDataUpdate += UpdateMovesUI;
        events.MaxMovesAmountUpdateEvent += UpdateMovesUI;
        events.CollectMovesTimeUpdate += OnCollectMovesTimeUpdate;
        events.OnBoardMoveResponseReceivedEvent += OnBoardMoveResponseReceivedEventHandler;
        events.OnMoveDeltaIncreasedEvent += OnMoveDeltaIncreasedEventHandler;
        UpdateMovesCommand.OnUpdatedMovesCommandEvent += PlayExtraMovedEffect;
        GainsUnderWay.Changed += OnMovesAmountDataUpdate;
        UpdateMovesUI();
    }

    protected override void OnDisabled()
    {
        var events = VexoEventSystem.DataEvents;
        events.UserDataUpdate -= UpdateMovesUI;
        events.MovesAmountDataUpdate -= UpdateMovesUI;
        events.MaxMovesAmountUpdateEvent -= UpdateMovesUI;
        events.CollectMovesTimeUpdate -= OnCollectMovesTimeUpdate;
        events.OnBoardMoveResponseReceivedEvent -= OnBoardMoveResponseReceivedEventHandler;
        events.OnMoveDeltaIncreasedEvent -= OnMoveDeltaIncreasedEventHandler;
        UpdateMovesCommand.OnUpdatedMovesCommandEvent -= PlayExtraMovedEffect;
        GainsUnderWay.Changed -= OnMovesAmountDataUpdate;
    }

    void UpdateMovesUI()
    {
        OnMovesAmountDataUpdate();
        OnCollectMovesTimeUpdate();
    }

    void OnMovesAmountDataUpdate()
    {
        if (Data.UserData is { } user && GainsUnderWay.CountLanded(AvailablePrizes.ExtraMoves) is { } moves)
            UpdateMoveAmount(Math.Max(0, (int)moves - FreeMovesUnderWay), user.maxMoves);
    }

    void UpdateMoveAmount(int current, int maximum)
    {
        _amountOfMovesText.Text = $"{Math.Min(current, maximum)}/{maximum}";
        _overflowMovesContainer.SetActive(current > maximum);
        if (current > maximum)
            _overflowMovesText.Text = $"+{current - maximum}";

        var share = Math.Min(1, (float)current / Math.Max(1, maximum));
        _movesProgressBarImage.Alpha = _movesProgressBarImage.FillAmount = _lowMovesBarImage.FillAmount = share;
    }

    void OnBoardMoveResponseReceivedEventHandler()
    {
        OnMovesAmountDataUpdate();

        // If a card pack turns shields into moves, nothing is requested here: the answer would show these moves before the card pack does.
        if (IsBelowMaximum && !IsCountingDown && Data.BoardData is not { shieldsConvertedToMoves: > 0 })
            RequestUpdateMovesTimer();
    }

    void OnMoveDeltaIncreasedEventHandler()
    {
        if (Data.WinningsDelta is not { } delta)
            return;

        // Leaves out the moves for surplus shields, because the card pack shows them.
        delta.movesDelta -= Data.TableTopWins?.shieldsConvertedToMoves ?? 0;
        PlayExtraMovedEffect(delta.movesDelta);
    }

    void PlayExtraMovedEffect(int extraMovesAmount)
    {
        if (extraMovesAmount < 1)
            return;

        _extraMovesText.Text = $"+{extraMovesAmount:N0}";
        _animator.SetTrigger(START_TRIGGER);
    }
}
