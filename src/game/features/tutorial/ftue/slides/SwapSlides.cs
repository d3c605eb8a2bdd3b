/*
 * Runs the tutorial steps that end with a swap on the board. The base class checks the board,
 * reports an impression once shown, and keeps the swipe pointer on the best move from Guide. The
 * swap event, heard only while the step is enabled, reports a click and hides the step. Subclasses
 * supply the event name and value; slide 09 skips the board check, and slide 13 adds the way back
 * from the village.
 */
using Feature.Location;
using Vexo.Play;
using Vexo.UI;
using static Feature.FTUE.FTUEClientEvents;

namespace Feature.FTUE;

/// <summary>The player makes one swap, the server's best move.</summary>
public abstract class SwapSlide(string eventName, int eventValue) : FTUESlide
{
    SwipePointer _swipePointer = null!;

    public override bool OpensBoard => IsShown;

    protected override bool IsDue => IsBoardIdle();

    protected override void OnEnabled() => MatchManager.OnSwapSymbolsEvent += OnSwap;

    protected override void OnDisabled() => MatchManager.OnSwapSymbolsEvent -= OnSwap;

    protected override void Prepare() => CheckBoard();

    protected override void OnShown() => Impression(eventName, eventValue);

    protected override void Guide()
    {
        if (IsShown && Board.IsWaitingForPlayerTurn)
            _swipePointer.ShowBestMove();
    }

    /// <summary>
    /// The event doesn't say which move was made, so a swap other than the suggested one also ends
    /// the step.
    /// </summary>
    void OnSwap()
    {
        Click(eventName, MANUAL_MOVE, eventValue);
        Hide();
    }
}

public sealed class FTUESlide_04() : SwapSlide(THREE_MATCH, 4);

public sealed class FTUESlide_05() : SwapSlide(EXTRACT_ATTACK_CARD, 5);

public sealed class FTUESlide_08() : SwapSlide(EXTRACT_SHIELD_CARD, 8);

public sealed class FTUESlide_09() : SwapSlide(EXTRACT_STEAL_CARD, 9)
{
    // Fetching the board again, as the base class does, would lose a card pack that the player has won but not seen yet.
    protected override void Prepare() { }
}

/// <summary>
/// This step begins while the finished island is still celebrated. It leads the player from the next island back to the board.
/// </summary>
public sealed class FTUESlide_13() : SwapSlide(ROCKET_CREATION, 16)
{
    Animator _outOfCoinsAnimator = null!;
    SceneObject _pointerObject = null!;
    /// <summary>
    /// LocationBuildView holds back its data event while an island is being completed, so the event
    /// that sets this comes from the next island.
    /// </summary>
    bool _hasArrived;
    bool _isWayBackShown;

    public override bool IsStepCompleted() => !Village.IsLocationLoaded();

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FTUEService.Instance.DisableOutOfCoinsPopup();
        GameplayBottomUIManager.Instance.ToggleLocationButtonView(false);
        LocationBuildView.OnLocationDataReceivedEvent += OnArrived;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        FTUEService.Instance.AllowOutOfCoinsPopup();
        LocationBuildView.OnLocationDataReceivedEvent -= OnArrived;
    }

    protected override void Guide()
    {
        base.Guide();
        var isDue = _hasArrived && Village.IsBuildPanelFilled && !PopupManager.IsAnyPopupInQueue();
        // Guide runs again and again, so a trigger is sent only on a change: START when the way
        // back becomes due, END when, say, a popup joins the queue.
        if (isDue != _isWayBackShown)
            _outOfCoinsAnimator.SetTrigger(isDue ? START : END);
        _isWayBackShown = isDue;
        Point(_pointerObject, Village.Island?.CloseButton.Transform);
    }

    void OnArrived() => _hasArrived = true;
}

/// <summary>
/// From slide 13 on, the value is the slide's number plus 3 (14 sends 17), because slide 12 and the
/// map use 13 to 15.
/// </summary>
public sealed class FTUESlide_14() : SwapSlide(ROCKET_ACTIVATION, 17);

public sealed class FTUESlide_15() : SwapSlide(BOMB_CREATION, 18);

public sealed class FTUESlide_16() : SwapSlide(BOMB_ACTIVATION, 19);

public sealed class FTUESlide_17() : SwapSlide(RAINBOW_CREATION, 20);

public sealed class FTUESlide_18() : SwapSlide(RAINBOW_ACTIVATION, 21);
