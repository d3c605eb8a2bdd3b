/*
 * Holds the current step of the first tutorial and links the controller that shows the slides with
 * the server. SetCurrentStepIndex must be called before StartTutorial, which creates the
 * controller and shows the first slide. From then on each finished slide raises the step, which is
 * reported if the server doesn't have it yet, and GoOn shows the next slide. Past the last slide,
 * or after a skip, the controller's completion event leads to KillFTUE and a final report.
 */
using Feature.GameplayMissionsBar;
using Feature.Location;
using Vexo.App;
using Vexo.Play;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;
using static Vexo.Services.Tutorial.TutorialService;

namespace Feature.FTUE;

/// <summary>
/// Runs the first tutorial. The server is told about each finished step before the next one is shown. If that fails, the game logs in again
/// and goes on with the step that the server has stored.
/// </summary>
public sealed class FTUEService : SingletonObject<FTUEService>
{
    const string _className = "<color=#438284><b>FTUEService</b></color>:";
    const string ControllerPath = $"{PopupsPaths.PREFABS}/{PopupsPaths.FIRST_TIME_USER_EXPERIENCE_TUTORIAL_CONTROLLER_PREFAB}";

    /// <summary>
    /// Steps that the server already has. An entry is the step reached, not the one finished: after
    /// step 5 the list contains 6.
    /// </summary>
    readonly List<int> _updatedServerSteps = [];
    readonly Guid _ftueClientEventGUid = Guid.NewGuid();
    FTUEController? _controller;
    /// <summary>
    /// Counts from 1, because the controller takes the slide at step - 1. For the initial 0 there
    /// is no slide, and ShowNextStep would only log an error.
    /// </summary>
    int _currentStep;
    bool _isAllowedOutOfCoinsPopup = true;
    bool _isAllowedOutOfMovesPopup = true;

    public static event Action? OnServerConfirmedEvent;

    static AppDesignDataObjects.FTUEDesign Design => GameManager.GetFTUEDesign();

    public static int GetCurrentStepIndex() => Instance._currentStep;

    public static float GetDisabledSymbolsAlpha() => Design.disabledSymbolsAlpha;

    public static float GetFreeMovesEnabledStepIndex() => Design.freeMovesEnabledStepIndex;

    public static float GetUnlockMoveButtonStepIndex() => Design.unlockMoveButtonStepIndex;

    public static int GetEnableBarChallengesFromStepIndex() => Design.enableBarChallengesFromStage;

    public static bool GetIsEnableSkipFtuePopup() => Design.enableSkipFtuePopup;

    public static bool IsStepCompleted(int step) => Instance._controller?.IsStepCompleted(step) ?? false;

    /// <summary>
    /// False also when there is no controller, so the result can't tell a locked button from a
    /// tutorial that isn't running.
    /// </summary>
    public static bool CanPressMoveButton() => Instance._controller?.CanPressMoveButton(Instance._currentStep) ?? false;

    public static bool IsOutOfCoinsPopupAllowed() => Instance._isAllowedOutOfCoinsPopup;

    public static bool IsOutOfMovesPopupAllowed() => Instance._isAllowedOutOfMovesPopup;

    public static void InitializeGameplayMissionsBarService()
    {
        // The controller calls this for each slide it shows from the configured step on, so a
        // repeated call must do nothing.
        var missions = GameplayMissionsBarService.Instance;
        if (missions.IsInitialized())
            return;

        GameManager.GetUserData()!.barChallengesData?.isActiveBarChallenge = true;
        missions.Initialize();
        missions.RequestCurrentTaskData();
    }

    /// <summary>Removes the tutorial from the screen without reporting anything to the server.</summary>
    public static void KillFTUE()
    {
        var service = Instance;
        if (service._controller is not { } controller)
            return;

        // Cleared first, so that a second call, or one made while the slides are being switched
        // off, returns at the check above. _currentStep is kept, because OnTutorialCompleted still
        // reports it afterwards.
        service._controller = null;
        service._updatedServerSteps.Clear();
        service._isAllowedOutOfCoinsPopup = service._isAllowedOutOfMovesPopup = true;
        controller.Object.SetActive(false);
        controller.Object.Destroy();
        DataLayer.Instance.UpdateSlotsInteraction(null);
        GameplayBottomUIManager.Instance.ToggleRow(true);
    }

    public string GetFTUEGuid() => _ftueClientEventGUid.ToString();

    public void SetCurrentStepIndex(int step) => _currentStep = step;

    public void AllowOutOfCoinsPopup() => _isAllowedOutOfCoinsPopup = true;

    public void DisableOutOfCoinsPopup() => _isAllowedOutOfCoinsPopup = false;

    public void AllowOutOfMovesPopup() => _isAllowedOutOfMovesPopup = true;

    public void DisableOutOfMovesPopup() => _isAllowedOutOfMovesPopup = false;

    /// <summary>
    /// Free moves are allowed in exactly one step, not from that step onwards. If it is 11, each
    /// move passes in step 11, while in step 12 it must again be a valid best move.
    /// </summary>
    public bool IsValidMove(params Slot[] slots) => Design.freeMovesEnabledStepIndex == _currentStep || MatchManager.IsValidBestMove(slots);

    /// <summary>
    /// Marks a step as known to the server, so that SendCompletedStepToServer goes on without a
    /// request for it.
    /// </summary>
    public void UpdatedServerSteps(int nextStep)
    {
        if (_updatedServerSteps.Contains(nextStep))
            VexoLog.Log($"{_className}: Server is already updated with step index of {nextStep}!");
        else
            _updatedServerSteps.Add(nextStep);
    }

    public void StartTutorial()
    {
        if (_controller is not null)
            return;

        if (Resources.Find<FTUEController>(ControllerPath) is not { } template)
        {
            VexoLog.LogError($"{_className}: Couldn't find 'FTUEControllerPrefab' in path -> {ControllerPath}");
            return;
        }

        _controller = template.Instantiate(Referencer.Instance._tutorialCanvas.Transform);
        _controller.Initialize();
        // The step is raised before it is sent: when slide 5 ends, _currentStep becomes 6 and the
        // server gets 6. Both handlers must be added before ShowNextStep, which ends the tutorial
        // at once if the stored step lies past the last slide.
        _controller.OnStepCompletedEvent += () => SendCompletedStepToServer(++_currentStep);
        _controller.OnTutorialCompletedEvent += OnTutorialCompleted;

        // In step 1 there is nothing to resume. The popup hides the controller while it is open
        // and shows it again if the player goes on, so the slide below can be started without
        // waiting for the choice.
        if (_currentStep > 1 && _controller.GetSlideByStep(_currentStep) is { CanBeSkipped: true })
            new ShowFtueResumePopupCommand().Execute();
        _controller.ShowNextStep();
    }

    public void ShowNextStep() => _controller?.ShowNextStep();

    public void FinishTutorial() => _controller?.FinishTutorial();

    public void ToggleController(bool state) => _controller?.ToggleController(state);

    void SendCompletedStepToServer(int step)
    {
        if (_updatedServerSteps.Contains(step))
        {
            GoOn(step);
            return;
        }

        Report(new AdvanceTutorialStepCommand(), () =>
        {
            VexoLog.Log(
                $"{_className}: Updated Server - Reached step of -> {$"{step}".Bold()} in tutorial of type -> {FTUE_TUTORIAL.Bold()}");
            Guarded.Each(OnServerConfirmedEvent);
            UpdatedServerSteps(step);
            GoOn(step);
        });
    }

    // A special step is shown later, by a call of TutorialService.ShowNextStep.
    void GoOn(int step)
    {
        // An answer can come late: one for step 6 shows nothing once _currentStep is 7.
        if (step == _currentStep && !Design.specialStepsIds.Contains(step))
            ShowNextStep();
    }

    void OnTutorialCompleted()
    {
        KillFTUE();
        Report(new AdvanceTutorialStepCommand().EndTutorial(), () =>
        {
            VexoLog.Log($"{_className}: Updated Server - Tutorial of type -> {FTUE_TUTORIAL.Bold()} has ended.");
            Guarded.Each(OnServerConfirmedEvent);
        });
        // This isn't part of the callback, so the player gets the village and the board back
        // without waiting for the server.
        LocationController.Instance.ToggleLocationUIViewInteraction(true);
        MatchManager.Instance.ToggleSlotsInteraction();
    }

    void Report(AdvanceTutorialStepCommand command, Action onConfirmed)
    {
        // Both callbacks are guarded by the session in which the request is sent, not by one that
        // begins before the answer comes.
        var session = LoginSession.Current;
        command.WithTutorialType(FTUE_TUTORIAL)
            .WithTutorialStep(_currentStep)
            .WithResponseCallback(session.Guard(onConfirmed))
            .WithFailedResponseCallback(session.Guard(GameManager.Instance.InvokeRelogin))
            .Execute();
    }
}
