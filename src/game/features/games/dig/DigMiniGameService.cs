using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.DigMiniGame;

/// <summary>Sends the dig game's requests, and handles the answers even if the game's popup has closed in the meantime.</summary>
public sealed class DigMiniGameService : SingletonObject<DigMiniGameService>
{
    const string _className = nameof(DigMiniGameService);

    DigMiniGameDataModel _dataModel = new(null);
    bool _isCompleting;

    public static event Action? OnOpenTileEvent;
    public static event Action? OnOutOfPickaxesEvent;
    public static event Action? OnFinishedDownloadingDynamicImagesEvent;

    /// <summary>
    /// Raised when the server has sent the prizes of a finished stage. The listener shows the chest and collects the prizes in it.
    /// </summary>
    public static event Action<ChestObject.ChestData>? OnUpdateLevelEvent;

    protected override void Initialize()
    {
        SetGift(AvailablePrizes.PickAxe, OnPickAxesCollected);
        PopupsFlowCommand.SetPopupStep(PopupsFlowCommand.PopupType.DigMiniGame, () => new ShowDigMiniGamePopupCommand());
        VexoEventSystem.AppEvents.LoginCompleted += () => (_dataModel, _isCompleting) = (new(GameManager.GetUserData()!.digData), false);
        VexoEventSystem.AppEvents.ServerReachedAgainEvent += () =>
        {
            if (IsDigMiniGameActive() && IsDigEnableByLevel())
                new GetDigMiniGameDataCommand { IsAwaited = false }.Execute();
        };
        TutorialService.WhenFeatureOpens(FeatureType.Dig, OnUnlocked);
    }

    public DigMiniGameDataModel GetDataModel() => _dataModel;

    public bool IsDigEnableByLevel() => DataLayer.IsFeatureEnabledByCurrentLevel(FeatureType.Dig);

    public bool IsDigMiniGameEnableBySwitch() => GameManager.GetUserData()?.enableBySwitch is { dig: true };

    public bool IsDigMiniGameActive() => IsDigMiniGameEnableBySwitch()
        && _dataModel.GetDigLoginData() is { isUserCompletedAllDigStages: false } dig && dig.endDate > Clock.UtcNow;

    /// <summary>
    /// Digs at the tile if the player has a pick-axe and the dig game hasn't ended. The result arrives in the data model.
    /// </summary>
    public void TryOpenTile(int row, int column)
    {
        if (_dataModel.GetDigLoginData()?.endDate <= Clock.UtcNow)
        {
            InGameMessagesService.Instance.ShowSystemMessage("The dig is over.");
            return;
        }

        if (_dataModel.GetCurrencyAmount() <= 0)
        {
            Guarded.Each(OnOutOfPickaxesEvent);
            return;
        }

        _dataModel.UseCurrency(row, column);
        Guarded.Each(OnOpenTileEvent);
        new OpenDigMiniGameTileCommand(row, column)
            .WithResponseCallback(answer =>
            {
                _dataModel.SetMiniGameData(answer);
                _dataModel.EndDig(row, column);
            })
            .WithFailedResponseCallback(() =>
            {
                _dataModel.EndDig(row, column);

                // The server may have carried out the dig although its answer was lost. So the game's data is fetched again.
                CatchUp.Begin();
            })
            .Execute();
    }

    public void CompleteStage()
    {
        if (_isCompleting || !_dataModel.IsStageComplete())
            return;

        _isCompleting = true;
        new SessionCommand<DigMiniGameCompleteResponse>(
                _className, HttpAPICommands.COMPLETE_STAGE, new EmptyRequest(), HttpRequestType.Cached)
        {
            FailureText = "There was an error while updating level, error -> ",
            RefusalText = "There was an error in the response, error -> ",
            TellsRefusal = true,
        }
            .WithResponseCallback(OnStageCompleted)
            .WithFailedResponseCallback(OnCompletingFailed)
            .Execute();
    }

    public void DownloadDynamicImages()
    {
        var model = _dataModel;
        if (model.GetSideButtonIconUrl() is not { Length: > 0 } url)
            return;

        new GetSpriteViaURLCommand(url).WithCompleteCallback(icon =>
        {
            model.SetIconSprite(icon);
            Guarded.Each(OnFinishedDownloadingDynamicImagesEvent);
        }).Execute();
    }

    void OnStageCompleted(DigMiniGameCompleteResponse answer)
    {
        _isCompleting = false;
        answer.readMessagesResult.ForEach(prize => prize.AwaitLanding());
        _dataModel.SetMiniGameData(answer);
        if (OnUpdateLevelEvent is { } show)
            show(new ChestObject.ChestData(answer.chestRarity, answer.readMessagesResult));
        else
            PrizeMessageService.Instance.CollectUnhandled(answer.readMessagesResult);
    }

    // The request for the finished stage's chest has failed. The stage has nothing left to tap, so the popup closes. The next time it
    // opens, the chest is requested again.
    void OnCompletingFailed()
    {
        _isCompleting = false;
        (PopupManager.Instance.CurrentPopup as DigMiniGamePopup)?.ClosePopup();
        CatchUp.Begin();
    }

    void OnPickAxesCollected(Message prize)
    {
        // While the dig game is open, the player may have used pickaxes since the server sent the prize. The prize's amountAfter would then
        // be too high, so the current number of pickaxes is fetched.
        if (PopupManager.Instance.CurrentPopup is DigMiniGamePopup)
            new GetDigMiniGameDataCommand().Execute();
        else
            _dataModel.SetCurrencyAmount(prize.amountAfter);
        FlyToSideButton(prize, FeatureType.Dig);
    }

    void OnUnlocked()
    {
        if (!IsDigMiniGameActive())
            return;

        new GetDigMiniGameDataCommand().Execute();
        TutorialService.AddTutorial(TutorialService.DIG_TUTORIAL);
    }
}
