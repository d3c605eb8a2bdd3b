using Feature.CardPack;
using Feature.IdlePopup;
using Vexo.App;
using Vexo.UI;

namespace Vexo.Play;

/// <summary>
/// Plays the server's best move. If the player holds the button for a second, the game plays on until they stop it or the moves run out.
/// </summary>
public sealed class BestMoveButton : VexoButton
{
    const string TRIGGER_AUTO_MOVE = "TriggerAuto";
    const string INTERRUPT = "Interrupt";
    const string AUTO_PRESS = "AutoPress";

    Image _image = null!;
    Sprite _defaultButtonSprite = null!;
    Sprite _autoMoveButtonSprite = null!;
    SceneObject _defaultFace = null!;

    /// <summary>
    /// The button that stops automatic play. It lies outside the container whose buttons are switched off during a cascade.
    /// </summary>
    VexoButton _cancelAutoMoveButton = null!;

    /// <summary>Draws the stop button above the popups that close by themselves during automatic play.</summary>
    Canvas _cancelAbovePopups = null!;
    LongPressDetector _longPressDetector = null!;
    MoveButtonState _currentButtonState;
    bool _triggeredAutoMove;
    float _changeStateDelay;
    JobHandle? _changeStateDelayJob;

    public enum MoveButtonState { Idle, AutoMove }

    public static event Action? OnBestMoveButtonClickedFTUEEvent;
    public static event Action? OnBestMoveButtonClickedEvent;
    public static event Action<MoveButtonState>? OnBestMoveButtonStateChangedEvent;

    bool IsAuto => _currentButtonState == MoveButtonState.AutoMove;

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (!TakesInput)
            return;

        _triggeredAutoMove = false;
        UpdateButtonState(MoveButtonState.Idle);
    }

    // InvokeBestMoveButtonClick switches the button off, so the click event that follows the release has no effect.
    public override void OnPointerUp(PointerEvent pointer)
    {
        base.OnPointerUp(pointer);
        if (pointer.Over != Object)
        {
            PlayButtonAnimation(INTERRUPT);
            return;
        }
        if (!TakesInput)
            return;

        InvokeBestMoveButtonClick();
        PlayClickSound();
    }

    public override void PlayClickAnimation() => PlayButtonAnimation(IsAuto ? AUTO_PRESS : "Press");

    public override void ToggleButtonInteraction(bool state)
    {
        base.ToggleButtonInteraction(state);
        if (state && IsAuto && DataLayer.Instance.BestMove != null)
            InvokeBestMoveButtonClick();
    }

    public void InvokeBestMoveButtonClick()
    {
        ToggleButtonInteraction(false);
        OnBestMoveButtonClickedFTUEEvent?.Invoke();
        OnBestMoveButtonClickedEvent?.Invoke();
        PlayClickAnimation();

        // The end of a cascade switches the button on again. A refused move has no cascade, so the button is switched on here.
        if (!MatchManager.Instance.IsPlayingBestMove)
            EnableSoon();
    }

    public void SetButtonState(MoveButtonState state)
    {
        _currentButtonState = state;
        OnBestMoveButtonStateChangedEvent?.Invoke(state);
        _image.Sprite = IsAuto ? _autoMoveButtonSprite : _defaultButtonSprite;
        _defaultFace.SetActive(!IsAuto);
        _cancelAutoMoveButton.Object.SetActive(IsAuto);
        if (!IsAuto)
            PlayButtonAnimation(INTERRUPT);
    }

    public void UpdateButtonState(MoveButtonState state)
    {
        if (state != _currentButtonState)
            SetButtonState(state);
    }

    public void ResetButton()
    {
        SetButtonState(MoveButtonState.Idle);
        ToggleButtonInteraction(true);
        _triggeredAutoMove = false;
    }

    protected override void OnStart()
    {
        _cancelAutoMoveButton.AddListener(CancelAutoMove, resetButton: true);
        _longPressDetector.onLongPressThresholdDetectedEvent += OnLongPressThresholdDetected;
        _longPressDetector.onPressDetectedEvent += OnPressDetected;
        MatchManager.OnOutOfMovesEvent += ResetButton;
        MatchManager.OnGameplayIsIdleEvent += EnableSoon;
        MatchManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;
        VexoEventSystem.DataEvents.ForcedResetEvent += ResetButton;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += OnAppLoadingCompleted;
        SetButtonState(MoveButtonState.Idle);
    }

    protected override void OnDestroyed()
    {
        MatchManager.OnOutOfMovesEvent -= ResetButton;
        MatchManager.OnGameplayIsIdleEvent -= EnableSoon;
        MatchManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        VexoEventSystem.DataEvents.ForcedResetEvent -= ResetButton;
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent -= OnAppLoadingCompleted;
    }

    // During automatic play the button is switched on only for a moment between two moves. It always keeps its normal look, so that it
    // doesn't flicker.
    protected override void OnStateChanged(ControlState state) => base.OnStateChanged(IsAuto ? ControlState.Normal : state);

    void OnAppLoadingCompleted() => _changeStateDelay = GameManager.GetBoardSettingDesign().changeMoveButtonStateDelay;

    // Waits for a later frame, because switching the button on may start the next automatic move. That must not happen inside the event
    // that reports the end of the previous move.
    void EnableSoon()
    {
        _changeStateDelayJob?.Kill();
        _changeStateDelayJob = Jobs.After(_changeStateDelay, Enable, this);
    }

    void Enable()
    {
        var match = MatchManager.Instance;
        ToggleButtonInteraction(match.IsInFront && (!IsAuto || match.CheckIfPossibleToMoveAndShowOutOfMovesPopup()));
    }

    void OnPopupManagerChangedState(PopupManager.State state)
    {
        // The stop button isn't drawn above the menu or the village: automatic play pauses there, and the button would lie among other
        // controls.
        _cancelAbovePopups.Enabled = MatchManager.Instance is { IsMenuShown: false, IsLocationShown: false }
            && PopupManager.Instance.CurrentPopup is CardPackPopup or IdlePopup or GenericCollectPrizesExperiencePopup;
        if (state == PopupManager.State.Idle)
            EnableSoon();
    }

    void OnLongPressThresholdDetected()
    {
        if (_triggeredAutoMove || !TakesInput)
            return;

        VexoLog.Log("BestMoveButton: TRIGGERED AUTO MOVE");
        _triggeredAutoMove = true;
        PlayButtonAnimation(TRIGGER_AUTO_MOVE);
    }

    void OnPressDetected(float seconds)
    {
        if (seconds >= _longPressDetector.GetLongPressThreshold() && TakesInput)
            UpdateButtonState(MoveButtonState.AutoMove);
        else if (seconds >= _longPressDetector.GetPressThreshold())
            PlayButtonAnimation(INTERRUPT);
    }

    void CancelAutoMove()
    {
        UpdateButtonState(MoveButtonState.Idle);
        _triggeredAutoMove = false;
        EnableSoon();
    }
}
