using Feature.Location;
using Vexo.App;
using Vexo.Play;
using static Feature.FTUE.FTUEClientEvents;

namespace Feature.FTUE;

/// <summary>The player plays freely until they have no moves, and then goes to the village.</summary>
public sealed class FTUESlide_11 : FTUESlide
{
    const float FadeSeconds = 0.2f;

    CanvasGroup _moveButtonPointer = null!;
    SceneObject _pointerObject = null!;
    LocationButton _villageButton = null!;

    public override bool OpensBoard => !IsShown && !IsOver;
    public override bool NeedsBottomRow => true;

    // Skipping would finish the island for free, and the player would also keep the coins that are meant to pay for it.
    public override bool CanBeSkipped => false;

    protected override bool IsDue => DataLayer.Instance.Winnings?.moves == 0 && IsBoardIdle();

    public override bool IsStepCompleted() => IsShown;

    protected override void OnEnabled()
    {
        FTUEService.Instance.DisableOutOfMovesPopup();
        VexoEventSystem.LocationEvents.OnToggleLocationViewEvent += OnVillageOpened;
    }

    protected override void OnDisabled()
    {
        FTUEService.Instance.AllowOutOfMovesPopup();
        VexoEventSystem.LocationEvents.OnToggleLocationViewEvent -= OnVillageOpened;
    }

    protected override void Prepare()
    {
        _villageButton = Scene.Find<LocationButton>()!;
        GameplayBottomUIManager.Instance.ToggleLocationButtonView(true);
    }

    protected override void OnShown() => Impression(OUT_OF_MOVES, 12);

    protected override void Guide()
    {
        var fade = Time.Delta / FadeSeconds;
        _moveButtonPointer.Alpha = Math.Clamp(_moveButtonPointer.Alpha + (Board.IsInFront && !IsShown ? fade : -fade), 0, 1);
        Point(_pointerObject, _villageButton.Transform);
    }

    void OnVillageOpened()
    {
        Click(OUT_OF_MOVES, FORWARD, 12);
        _moveButtonPointer.Alpha = 0;
        Hide();
    }
}

/// <summary>A step in which the player can make moves only with the best-move button.</summary>
public abstract class MoveButtonSlide : FTUESlide
{
    SceneObject _pointerObject = null!;
    BestMoveButton _moveButton = null!;

    // The cells are switched on as soon as the button has been pressed, because the best move needs them.
    public override bool OpensBoard => IsOver;
    public override bool NeedsBottomRow => true;

    protected override bool IsDue => IsBoardIdle();

    public override bool CanPressMoveButton() => IsOver;

    protected override void Prepare() => _moveButton = Scene.Find<BestMoveButton>()!;

    protected override void Guide() => Point(_pointerObject, _moveButton.Transform);

    protected void LetItPlay()
    {
        Hide();
        EnableBoardInteraction();
    }
}

/// <summary>The player presses the best-move button.</summary>
public sealed class FTUESlide_19 : MoveButtonSlide
{
    protected override void OnEnabled() => BestMoveButton.OnBestMoveButtonClickedFTUEEvent += OnMoveButtonClicked;

    protected override void OnDisabled() => BestMoveButton.OnBestMoveButtonClickedFTUEEvent -= OnMoveButtonClicked;

    protected override void OnShown()
    {
        Impression(MOVE, 22);
        GameplayBottomUIManager.Instance.PlayUnlockingMoveButtonAnimation();
    }

    void OnMoveButtonClicked()
    {
        if (!IsShown || !IsBoardIdle())
            return;

        Click(MOVE, MOVE, 22);
        LetItPlay();
    }
}

/// <summary>The player holds the best-move button. If they did so in the step before, this step ends at once.</summary>
public sealed class FTUESlide_20 : MoveButtonSlide
{
    protected override void Guide()
    {
        base.Guide();
        if (Board.GetButtonState() == BestMoveButton.MoveButtonState.AutoMove)
            LetItPlay();
    }
}
