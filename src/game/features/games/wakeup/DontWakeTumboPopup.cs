/*
 * Runs the wake-up game from the server's TumboData. InitPopup chooses the locked, cooldown or
 * playable view. In play, control goes from the intro to Turn and OnPressStopButton, and then
 * OnFinishLightAnimation either turns the ring again or moves on to the reward. An accepted answer
 * replaces _data, so the speed, the lights and the next step follow the server's latest state.
 */
using Feature.FriendsAndPerk;
using Feature.Games;
using Vexo;
using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.UI;
using Timer = Vexo.UI.Timer;

namespace Feature.Tumbo;

/// <summary>The popup of the wake-up game. It tells the server on which light the player has stopped, and shows the result.</summary>
public sealed partial class DontWakeTumboPopup()
    : MiniGamePopup(SoundController.TumboSequenceMusic, FirstOpenKey, "DontWakeTumbo_MainScreen_SummaryPopupOutro")
{
    public const string FirstOpenKey = "TumboFirstOpenKey";

    const string Intro = "DontWakeTumbo_MainScreen_Intro_UI_PlayableWith Intro";
    const string Snore = "TumboSnore";
    const float FriendsCircleDelay = 2.95f;

    MultiplierUI _multiplierUI = null!;
    CircularLightsUI _circularLightsUI = null!;
    Animator _tumboAnimator = null!;
    Animator _bottomUIContainer = null!;
    Label _inviteFriendsAmount = null!;
    VexoButton _lockedInviteFriendsButton = null!;
    VexoButton _coolDownInviteFriendButton = null!;
    VexoButton _startButton = null!;
    VexoButton _stopButton = null!;
    VexoButton _skipButton = null!;
    Timer _cooldownTimer = null!;
    TumboData _data = null!;
    JobHandle? _circleSound;
    JobHandle? _introEnd;

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        // This comes before the views are set, because SetPlayableView may request the reward at
        // once, and the chest's prizes arrive as separate messages.
        PrizeMessageService.Instance.SubscribeForMessages(this);
        (_data, _autoShowPopup) = ((TumboData)popupData!, false);
        var state = _data.GetGameState();
        ShowPopup(state.ToString());
        _multiplierUI.InitMultipliers(_data);
        if (state == TumboGameState.Locked)
            SetLockedView();
        else if (state == TumboGameState.Cooldown)
            SetCooldownView();
        else
            SetPlayableView();
    }

    public override void DestroyPopup()
    {
        // Unsubscribing first keeps further prizes from being stored here after PayWhatIsLeft has
        // handed over the list.
        PrizeMessageService.Instance.Unsubscribe(this);
        PayWhatIsLeft();
        // The snore is a loop and would go on playing after the popup has gone.
        SoundManager.StopSound(Snore);
        ProfileSpritesService.UnloadAssets();
        base.DestroyPopup();
    }

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"DontWakeTumboPopup: There was an exception while trying to init the tumbo popup, ex -> {exception}";

    void SetLockedView()
    {
        SoundManager.PlayLoop(Snore);
        _bottomUIContainer.SetTrigger("Locked");
        _inviteFriendsAmount.Text = _data.GetFriendsAmountText();
        _lockedInviteFriendsButton.AddListener(OnClickInviteFriendsButton);
    }

    void SetCooldownView()
    {
        _tumboAnimator.SetTrigger("AwakeState");
        _bottomUIContainer.SetTrigger("Cooldown");
        _circularLightsUI.InitCircularLight(_data);
        // This view gives the start and stop buttons no listeners, so the popup closes when the
        // time is up and has to be opened again to play.
        _cooldownTimer.WithTimerName("DontWakeTumboPopup Timer").SetTimer(_data.nextDate).WithOnTimerEndedCallback(ClosePopup);
        _coolDownInviteFriendButton.AddListener(OnClickInviteFriendsButton);
    }

    void OnClickInviteFriendsButton()
    {
        // Both buttons are switched off, whichever was clicked, so that a second click during
        // closing can't open another friends popup.
        _lockedInviteFriendsButton.Interactable = _coolDownInviteFriendButton.Interactable = false;
        var tab = _data.IsAnyPendingFriendRequests() ? FriendsPopupType.FriendsAndPerks : FriendsPopupType.InviteFriend;
        new ShowFriendsAndPerksPopupCommand(tab).WithWaitingPlayer().Execute();
        ClosePopup();
    }

    void SetPlayableView()
    {
        _circularLightsUI.InitCircularLight(_data);
        // The game is already won but its reward is still to be collected, so the intro and the
        // ring are skipped.
        if (_data.CanCollect())
        {
            _popupAnimator!.SetTrigger("Skip");
            // In the key stage Tumbo is not shown awake, just as CollectPrize leaves out the
            // waking animation there.
            if (!_data.IsInKeyStage())
                _tumboAnimator.SetTrigger("AwakeState");
            RequestReward();
            return;
        }

        SoundManager.PlaySound("TumboIntro");
        _startButton.AddListener(StartGame);
        _stopButton.AddListener(OnPressStopButton);
        _skipButton.AddListener(EndIntro);
        _skipButton.Object.SetActive(true);
        _circleSound = Jobs.After(FriendsCircleDelay, () => SoundManager.PlaySound("TumboFriendsCircleAppear"), Object);
        // EndIntro runs when the animation's time is over, or earlier if the player skips it.
        _introEnd = Jobs.After(_popupAnimator.GetAnimationDuration(Intro), EndIntro, Object);
    }

    void EndIntro()
    {
        _circleSound?.Kill();
        // After a skip, this job would otherwise run EndIntro a second time and could start the
        // ring again in the middle of a turn.
        _introEnd?.Kill();
        _skipButton.Object.SetActive(false);
        _popupAnimator!.SetTrigger("Skip");
        SoundManager.PlayLoop(Snore);
        // If the server offers no start, the ring turns at once without waiting for the start
        // button.
        if (_data.isStartTumboAvailable)
            _bottomUIContainer.SetTrigger("Start");
        else
            StartGame();
    }

    void StartGame()
    {
        _startButton.Interactable = false;
        _bottomUIContainer.SetTrigger("Stop");
        Turn();
    }

    void Turn()
    {
        _stopButton.ToggleButtonInteraction(true);
        // The speed belongs to the stage in _data, so it is set again for each turn. With a
        // default of 0.6 and a stage speed of 2, a light stays lit for 0.3 seconds.
        _circularLightsUI.UpdateSpeed(_data);
        _circularLightsUI.StartTurning();
    }

    // The game goes on when the light's animation has ended and the server has answered, in either order.
    void OnPressStopButton()
    {
        // These flags belong to this one stop. The callbacks below share them, and whichever of
        // the two events comes second calls OnFinishLightAnimation.
        var (isResting, isAnswered) = (false, false);
        // The button stays off until Turn, so one turn sends one stop.
        _stopButton.ToggleButtonInteraction(false);
        _tumboAnimator.SetTrigger("Stir");
        // StopLooping returns the index at once and calls back later, so the request travels while
        // the light's animation plays.
        var light = _circularLightsUI.StopLooping(() =>
        {
            isResting = true;
            if (isAnswered)
                OnFinishLightAnimation();
        });
        TumboService.Instance.ClickTumbo(light, MoveMultiplierMarker, onFailed: AskAnew);

        // The server may have counted the stop although its answer was lost. Stopping on the same light again would then lose the game, so
        // the current state is fetched.
        void AskAnew() => TumboService.Instance.GetTumboData(MoveMultiplierMarker, onFailed: () =>
        {
            if (!IsDestroyed && !isAnswered)
                ClosePopup();
        });

        // Called with the answer to the stop request, and with the state that AskAnew fetches. If both arrive, only the first counts.
        void MoveMultiplierMarker(TumboData data)
        {
            if (IsDestroyed || isAnswered)
                return;

            (_data, isAnswered) = (data, true);
            // The dial moves as soon as the answer is there, even if the light is still animating.
            _multiplierUI.SetNextStage(data);
            if (isResting)
                OnFinishLightAnimation();
        }
    }

    void OnFinishLightAnimation()
    {
        // The lights take the server's state only now, so that it doesn't cut into the animation
        // of the stopped light.
        _circularLightsUI.InitCircularLight(_data);
        if (_data.CanContinue())
            Turn();
        else if (_data.CanCollect())
            CollectPrize();
    }

    void CollectPrize()
    {
        if (_data.IsInKeyStage())
        {
            RequestReward();
            return;
        }

        _tumboAnimator.SetTrigger("Awake");
        SoundManager.StopSound(Snore);
        SoundManager.PlaySound("TumboYawn");
        // The request waits for the waking animation, so that the chest or the summary doesn't
        // appear over it.
        Jobs.After(_tumboAnimator.GetAnimationDuration("DWT_Tumbo_Awake"), RequestReward, Object);
    }
}
