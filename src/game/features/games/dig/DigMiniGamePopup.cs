/*
 * Runs the dig game's window from opening to the last chest. InitPopup subscribes to the events of
 * DigMiniGameService and its data model and builds the first stage; from then on, events drive the
 * popup. When a finished stage's prizes arrive, OnStagePaid lets the current level show the chest,
 * and OnChestClosed then either builds the next stage or shows DigEventCompletedPopup, whose
 * button closes this popup. Stage, chests and labels are drawn from the service's data model,
 * which must hold the new stage's data before OnChestClosed runs.
 */
using Feature.Games;
using Vexo;
using Vexo.App;
using Vexo.Services;
using Vexo.UI;
using Timer = Vexo.UI.Timer;

namespace Feature.DigMiniGame;

/// <summary>The popup of the dig game. When a stage is finished, its chest opens, and then the next stage slides in.</summary>
public sealed class DigMiniGamePopup()
    : MiniGamePopup(SoundController.DigSequenceMusic, FirstOpenKey, "DigMiniGame_Outro"), IPrizeMessageSubscriber
{
    public const string FirstOpenKey = "DigFirstOpenKey";

    /// <summary>
    /// Stages, chests and the cart's stop share this duration, so that they come to rest together.
    /// </summary>
    const float SlideSeconds = 2;

    readonly List<Message> _chestPrizes = [];
    Transform _levelParent = null!;
    DigMiniGameLevel _levelPrefab = null!;
    Timer _timer = null!;
    Label _timerText = null!;
    Label _stageText = null!;
    Label _currencyText = null!;
    Animator _cartAnimator = null!;
    DigMiniGameConfig _figuresConfig = null!;
    UiRect _chestRewardsContainer = null!;
    ChestReward _chestRewardPrefab = null!;
    TreasureChest _chestObject = null!;
    DigEventCompletedPopup _digEventCompletedPopupPrefab = null!;
    DigMiniGameLevel? _currentLevel;
    bool _toastMessageWasOpen;

    /// <summary>
    /// Looked up at each use, because the service replaces its model at every login and a stored
    /// reference would then show old data.
    /// </summary>
    static DigMiniGameDataModel DataModel => DigMiniGameService.Instance.GetDataModel();

    public override void InitPopup(object? popupData)
    {
        base.InitPopup(popupData);
        DigMiniGameService.OnOpenTileEvent += OnOpenTile;
        DigMiniGameService.OnUpdateLevelEvent += OnStagePaid;
        DigMiniGameService.OnOutOfPickaxesEvent += OnOutOfPickaxes;
        DigMiniGameDataModel.OnUpdateCurrencyEvent += OnDataChanged;
        PrizeMessageService.Instance.SubscribeForMessages(this);
        DigSoundManager.PlaySound(SoundType.Intro);
        SetTimer();
        CreateNewLevel();
    }

    public override void DestroyPopup()
    {
        // These events are static, so a handler left subscribed would keep this popup reachable
        // and run on it after its destruction.
        DigMiniGameService.OnOpenTileEvent -= OnOpenTile;
        DigMiniGameService.OnUpdateLevelEvent -= OnStagePaid;
        DigMiniGameService.OnOutOfPickaxesEvent -= OnOutOfPickaxes;
        DigMiniGameDataModel.OnUpdateCurrencyEvent -= OnDataChanged;
        PrizeMessageService.Instance.Unsubscribe(this);
        PrizeMessageService.Instance.CollectUnhandled(_chestPrizes);
        base.DestroyPopup();
    }

    public bool CanHandlePrize(Message message) => message.couponSource == PrizeMessageService.DIG_COMPLETE_STAGE;

    /// <summary>Only marks the prize as handled, because the player gets it from the stage's chest.</summary>
    public void HandlePrize(Message message) => message.isHandled = true;

    protected internal override string DescribeInitFailure(Exception exception) =>
        $"DigMiniGamePopup: Failed initializing DigMiniGamePopup, error -> {exception}";

    void SetTimer()
    {
        if (DataModel.GetCurrencyEndDate() > Clock.UtcNow)
            _timer.WithTimerName("DigMiniGamePopup Timer").SetTimer(DataModel.GetCurrencyEndDate()).WithOnTimerEndedCallback(ShowFinished);
        else
            ShowFinished();

        void ShowFinished() => _timerText.Text = "FINISHED";
    }

    /// <summary>
    /// The first stage appears in place, because there is no previous one. Later stages come in
    /// from the right while the old one leaves to the left and is destroyed at the end of its
    /// slide.
    /// </summary>
    void CreateNewLevel()
    {
        var previous = _currentLevel;
        _currentLevel = _levelPrefab.Instantiate(_levelParent);
        _currentLevel.InitLevel(_figuresConfig);
        _stageText.Text = DataModel.GetStageText();
        OnDataChanged(DataModel.GetCurrencyAmount());
        SetChests(slides: previous != null);
        if (previous == null)
            return;

        // At this distance from the middle, a stage is just outside the window.
        var way = new Vector2((Rect.Size.Y * Screen.Width / Screen.Height + previous.Rect.Size.X) / 2, 0);
        // With a popup height of 1000, a screen of 2000 by 1000 and a stage 600 wide, way.X is
        // (2000 + 600) / 2 = 1300: half the window plus half a stage.
        _currentLevel.Rect.AnchoredPosition = way;
        _currentLevel.Rect.TweenAnchoredPosition(Vector2.Zero, SlideSeconds).WithEase(Ease.InOutSine);
        previous.Rect.TweenAnchoredPosition(-way, SlideSeconds).WithEase(Ease.InOutSine).OnEnd(previous.Object.Destroy);
        _cartAnimator.SetTrigger("Move");
        Jobs.After(SlideSeconds, () => _cartAnimator.SetTrigger("Stop"), Object);
        DigSoundManager.PlaySound(SoundType.ChestUpdate);
    }

    // Fills the row of chests and moves it so that the current stage's chest is in the middle.
    void SetChests(bool slides)
    {
        var data = DataModel.GetDigMiniGameData();
        Utils.DestroyChildren(_chestRewardsContainer);
        foreach (var chest in data.availablePrizesByStages)
        {
            chest.isLastChest = chest == data.availablePrizesByStages[^1];
            _chestRewardPrefab.Instantiate(_chestRewardsContainer).InitReward(chest);
        }

        // With five chests 100 wide, stage 0 gives (2 - 0) * 100 = 200 and stage 4 gives -200.
        // Dividing by 2f keeps the half for even counts: four chests start at 1.5 widths.
        var x = ((data.availablePrizesByStages.Count - 1) / 2f - data.stageIndex) * _chestRewardPrefab.Rect.Size.X;
        var place = _chestRewardsContainer.AnchoredPosition with { X = x };
        _chestRewardsContainer.TweenAnchoredPosition(place, slides ? SlideSeconds : 0).WithEase(Ease.InOutSine);
    }

    void OnDataChanged(long pickAxes)
    {
        _currencyText.Text = $"{pickAxes:n0}";
        _currentLevel?.UpdateBoard();
    }

    /// <summary>
    /// Runs as soon as a dig is requested, before the server's answer, so sound and cart react at
    /// once.
    /// </summary>
    void OnOpenTile()
    {
        DigSoundManager.PlaySound(SoundType.TileBrake);
        _cartAnimator.SetTrigger("Update");
    }

    void OnOutOfPickaxes()
    {
        _cartAnimator.SetTrigger("Empty");

        // Only the first time, a toast tells the player that they have no pick-axe. The toast has its own sound.
        if (_toastMessageWasOpen)
            SoundManager.PlaySound("RefusalEffect");
        else
            InGameMessagesService.Instance.AddInGameMessage(new InGameMessagesService.DigMessage());
        _toastMessageWasOpen = true;
    }

    void OnStagePaid(ChestObject.ChestData chest)
    {
        // Kept before the chest opens, so that DestroyPopup can hand them to CollectUnhandled if
        // the popup closes in the middle. The list isn't cleared between stages.
        _chestPrizes.AddRange(chest.rewardMessages!);
        _currentLevel!.CollectPrizes(chest, _chestObject, this, OnChestClosed);
    }

    /// <summary>
    /// The service stores the server's answer before it raises the event that opened the chest, so
    /// here the model already describes the next stage or the completed game.
    /// </summary>
    void OnChestClosed()
    {
        if (!DataModel.IsCompletedAllStages())
        {
            CreateNewLevel();
            return;
        }

        SetChests(slides: false);
        DigSoundManager.PlaySound(SoundType.CompleteGame);
        _digEventCompletedPopupPrefab.Instantiate(Transform).ShowEventCompletedPopup(ClosePopup);
    }
}

/// <summary>Shown over the dig game when the player has taken the last chest.</summary>
public sealed class DigEventCompletedPopup : Component
{
    VexoButton _button = null!;
    Animator _animator = null!;

    public void ShowEventCompletedPopup(Action clickButtonCallback)
    {
        _animator.SetTrigger("Start");
        _button.AddListener(() =>
        {
            // Blocks a second click during the outro, which would schedule the callback twice.
            _button.Interactable = false;
            _animator.SetTrigger("End");
            Jobs.After(_animator.GetAnimationDuration("GenericPopup_ScaleAndRotate_Outro"), clickButtonCallback, Object);
        });
    }
}
