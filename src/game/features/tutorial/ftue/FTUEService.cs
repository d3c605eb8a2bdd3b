namespace Feature.FTUE;

/// <summary>The run of the first-time tutorial: its step, and what the player may do in it.</summary>
public sealed class FTUEService : SingletonObject<FTUEService>
{
    readonly List<int> _updatedServerSteps = [];
    readonly Guid _ftueClientEventGUid = Guid.NewGuid();
    int _currentStep;

    public static int GetCurrentStepIndex() => Instance._currentStep;

    public static bool IsStepCompleted(int step) => true;

    public static bool IsOutOfCoinsPopupAllowed() => true;

    public static bool IsOutOfMovesPopupAllowed() => true;

    public static void KillFTUE() => Instance._updatedServerSteps.Clear();

    public string GetFTUEGuid() => _ftueClientEventGUid.ToString();

    public void SetCurrentStepIndex(int step) => _currentStep = step;

    public void UpdatedServerSteps(int nextStep) => _updatedServerSteps.Add(nextStep);

    public void StartTutorial() { }

    public void ShowNextStep() { }
}
