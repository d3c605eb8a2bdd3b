using Feature.FTUE;
using Pelagon.StandIns;
using Vexo.App;
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Vexo.Services.Tutorial;

/// <summary>Knows which tutorials the player still has to see, and starts them.</summary>
public sealed class TutorialService : VexoSingleton<TutorialService>
{
    public const string FTUE_TUTORIAL = "ftue";
    public const string CHASE_TOURNAMENT_TUTORIAL = "chase_tournament_tutorial";
    public const string TUMBO_TUTORIAL = "tumbo_tutorial";
    public const string ALBUM_TUTORIAL = "album_tutorial";
    public const string DIG_TUTORIAL = "dig_tutorial";

    const int AttackSummaryStep = 7;

    readonly List<string> _currentActiveTutorials = [];

    public TutorialService()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent += OnLoadingCompleted;
        VexoEventSystem.AppEvents.ForceReloginEvent += OnForceRelogin;
    }

    public static event Action<string>? TutorialCompleteEvent;

    public static bool IsFtueRunning => IsTutorialEnabled(FTUE_TUTORIAL);

    static List<string> Active => Instance._currentActiveTutorials;

    public void Initialize(IEnumerable<TutorialData>? tutorials)
    {
        var ftue = tutorials?.FirstOrDefault(tutorial => FTUE_TUTORIAL.Equals(tutorial.name, StringComparison.OrdinalIgnoreCase));
        if (ftue == null || ftue.stage >= ftue.maxStages)
            return;

        // A player who left the game while the attack's summary was shown can't see it again, so this step is skipped.
        FTUEService.Instance.SetCurrentStepIndex(ftue.stage == AttackSummaryStep ? ftue.stage + 1 : ftue.stage);
        if (!IsFtueRunning)
            Active.Add(FTUE_TUTORIAL);
    }

    /// <summary>Calls the action when the player unlocks the feature by finishing an island.</summary>
    public static void WhenFeatureOpens(FeatureType feature, Action action)
    {
        var wasOpen = false;
        VexoEventSystem.AppEvents.LoginCompleted += () => wasOpen = DataLayer.IsFeatureEnabledByCurrentLevel(feature);
        VexoEventSystem.LocationEvents.OnLocationUpgradeCompleteEvent += () =>
        {
            if (wasOpen || !DataLayer.IsFeatureEnabledByCurrentLevel(feature))
                return;

            wasOpen = true;
            action();
        };
    }

    public static void StartTutorials()
    {
        PopupManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        foreach (var name in Active.ToArray())
        {
            if (name.Equals(FTUE_TUTORIAL, StringComparison.OrdinalIgnoreCase))
            {
                FTUEService.Instance.StartTutorial();
            }
            else if (name.ToLowerInvariant() is CHASE_TOURNAMENT_TUTORIAL or TUMBO_TUTORIAL or ALBUM_TUTORIAL or DIG_TUTORIAL)
            {
                Active.Remove(name);
                new ShowFeatureTutorialPopupCommand(name).Execute();
            }
        }
    }

    /// <summary>Shows a feature's tutorial as soon as nothing covers the board and no gem falls.</summary>
    public static void AddTutorial(string tutorial)
    {
        Active.Add(tutorial);
        StartWhenIdle();
    }

    public static void DisableTutorial(string tutorialType)
    {
        if (!Active.Remove(tutorialType))
            return;

        foreach (var listener in Delegate.EnumerateInvocationList(TutorialCompleteEvent))
            Guarded.Run(tutorialType, listener);
    }

    public static bool IsTutorialEnabled(string tutorialType) => Active.Contains(tutorialType);

    /// <summary>Shows the next step. Called when the thing that the step explains has appeared on the screen.</summary>
    public static void ShowNextStep(string tutorialType)
    {
        if (tutorialType == FTUE_TUTORIAL && IsFtueRunning)
            FTUEService.Instance.ShowNextStep();
    }

    /// <summary>
    /// Returns the finished step, so that a move or a build request can report it. Call this only while creating such a request, because it
    /// marks the step as reported.
    /// </summary>
    public static TutorialDataToServer[] GetUpdateTutorialData()
    {
        var step = FTUEService.GetCurrentStepIndex();
        if (!IsFtueRunning || !FTUEService.IsStepCompleted(step))
            return [];

        FTUEService.Instance.UpdatedServerSteps(step + 1);
        return [new() { name = FTUE_TUTORIAL, stage = step + 1 }];
    }

    /// <summary>
    /// Called when a request has failed. If the first tutorial is running, the game logs in again, to go on with the step that the server
    /// has stored.
    /// </summary>
    public static void OnRequestFailed()
    {
        if (IsFtueRunning && GameManager.IsConnected())
            GameManager.Instance.InvokeRelogin();
    }

    public static bool IsOutOfCoinsPopupAllowed() => !IsFtueRunning || FTUEService.IsOutOfCoinsPopupAllowed();

    public static bool IsOutOfMovesPopupAllowed() => !IsFtueRunning || FTUEService.IsOutOfMovesPopupAllowed();

    static void OnLoadingCompleted()
    {
        // The question for consent would cover the tutorial's first steps, so they wait until it is answered.
        ConsentDialog.Closed -= OnLoadingCompleted;
        if (ConsentDialog.IsShown)
        {
            ConsentDialog.Closed += OnLoadingCompleted;
            return;
        }

        if (PopupManager.IsCurrentPopupInQueueByAssetBundle(AssetBundleType.Attack_Experience_View, AssetBundleType.Steal_Experience_View))
            StartTutorials();
        else
            StartWhenIdle();
    }

    static void StartWhenIdle()
    {
        PopupManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        PopupManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;
        OnPopupManagerChangedState(PopupManager.Instance.CurrentState);
    }

    static void OnPopupManagerChangedState(PopupManager.State state)
    {
        if (state == PopupManager.State.Idle)
            StartTutorials();
    }

    static void OnForceRelogin()
    {
        ConsentDialog.Closed -= OnLoadingCompleted;
        PopupManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        FTUEService.KillFTUE();
        Active.Clear();
    }
}
