using Vexo.App;
using Vexo.Assets;
using Vexo.Services;
using Vexo.Services.Tutorial;
using Vexo.UI;
using static Vexo.Services.PrizeMessageService;

namespace Feature.DigMiniGame;

/// <summary>The dig game, apart from its page: digs and chests that are under way end well without one.</summary>
public sealed class DigMiniGameService : SingletonObject<DigMiniGameService>
{
    const string _className = nameof(DigMiniGameService);

    DigMiniGameDataModel _dataModel = new(null);
    bool _isCompleting;

    public static event Action? OnOpenTileEvent;
    public static event Action? OnOutOfPickaxesEvent;
    public static event Action? OnFinishedDownloadingDynamicImagesEvent;

    /// <summary>A stage is paid. The listener shows its chest and answers for the prizes.</summary>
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

    /// <summary>Spends a pick-axe on the tile, if there is one. The data model tells what comes of it.</summary>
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
                // The server may have dug all the same.
                _dataModel.EndDig(row, column);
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

    // The cleared ground has nothing left to tap; the next opening asks again.
    void OnCompletingFailed()
    {
        _isCompleting = false;
        (PopupManager.Instance.CurrentPopup as DigMiniGamePopup)?.ClosePopup();
        CatchUp.Begin();
    }

    void OnPickAxesCollected(Message prize)
    {
        // A prize that comes late carries a total from before the last digs.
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
