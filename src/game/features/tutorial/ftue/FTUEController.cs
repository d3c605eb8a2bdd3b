using Vexo.App;
using Vexo.Play;
using Vexo.Services.Tutorial;
using ZMatchThree.Core;

namespace Feature.FTUE;

/// <summary>
/// Shows the tutorial's steps above the game, each on its own slide. The player can use only the cells of the board that the current step
/// needs.
/// </summary>
public sealed class FTUEController : Component
{
    const string _className = "<color=#5cafb2><b>FTUEController</b></color>";

    FTUESlide[] _slides = [];
    Label _debugText = null!;
    FTUESlide? _running;
    (Field? Field, bool IsAtRest, FTUESlide? OpenFor) _shownCells;

    public event Action? OnStepCompletedEvent;
    public event Action? OnTutorialCompletedEvent;

    static int Step => FTUEService.GetCurrentStepIndex();

    public void Initialize()
    {
        foreach (var slide in _slides)
        {
            slide.Object.SetActive(false);
            slide.OnStepCompletedEvent += OnStepCompletedEventHandler;
        }
    }

    public FTUESlide? GetSlideByIndex(int index) => _slides.ElementAtOrDefault(index);

    public FTUESlide? GetSlideByStep(int step) => GetSlideByIndex(step - 1);

    public bool IsStepCompleted(int step) => GetSlideByStep(step)?.IsStepCompleted() ?? false;

    public bool CanPressMoveButton(int step) => GetSlideByStep(step)?.CanPressMoveButton() ?? false;

    public void ShowNextStep()
    {
        if (_running is not null)
            return;

        if (Step > _slides.Length)
        {
            VexoLog.Log($"{_className}: Tutorial of type {"ftue".Bold()} was completed with final step -> {$"{Step}".Bold()}");
            FinishTutorial();
            return;
        }

        if (GetSlideByStep(Step) is not { } slide)
        {
            VexoLog.LogError($"{_className}: Error getting tutorial slide object for currentSlide of -> {Step}!");
            return;
        }

        _running = slide;
        SetSymbolsInteractionByStepIndex(Step);
        GameplayBottomUIManager.Instance.ToggleRow(slide.NeedsBottomRow);
        slide.Initialize(this);
        slide.Show();
        if (Step >= FTUEService.GetEnableBarChallengesFromStepIndex())
            FTUEService.InitializeGameplayMissionsBarService();
        VexoLog.Log($"{_className}: Showing tutorial type of {"ftue".Bold()} with current step -> {$"{Step}".Bold()}");
        UpdateDebugText();
    }

    public void SetSymbolsInteractionByStepIndex(int step) => DataLayer.Instance.UpdateSlotsInteraction(
        GameManager.GetUserData()!.enabledSlotsByStage.Find(entry => entry.stage == step)?.enabledSlots);

    public void ToggleController(bool state)
    {
        Object.SetActive(state);
        if (state)
            _running?.Show();
    }

    public void FinishTutorial()
    {
        TutorialService.DisableTutorial(TutorialService.FTUE_TUTORIAL);
        Scene.Find<BestMoveButton>()!.Interactable = true;
        OnTutorialCompletedEvent?.Invoke();
    }

    public void UpdateDebugText()
    {
        _debugText.Object.SetActive(GameManager.IsDev());
        _debugText.Text = $"CurrentStep: {Step}";
    }

    /// <summary>
    /// Switches the board's cells on or off for the current slide. This runs in every frame, because a new board or a move switches all
    /// cells on again.
    /// </summary>
    internal void ApplyCells()
    {
        // While the village is shown, the cells aren't changed. Otherwise the player would see them flash while the village fades in.
        var board = MatchManager.Instance;
        if (board.IsLocationShown)
            return;

        var wanted = (board.GetField(), board.IsWaitingForPlayerTurn, _running is { OpensBoard: true } ? _running : null);
        if (wanted == _shownCells)
            return;

        var wasOpen = _shownCells.OpenFor is not null;
        _shownCells = wanted;
        if (!_shownCells.IsAtRest && wasOpen)
            board.EnableSlotsInteraction();
        else if (_shownCells is { IsAtRest: true, OpenFor: not null })
            board.ToggleSlotsInteraction();
        else if (_shownCells.IsAtRest)
            board.DisableSlotsInteraction();
    }

    protected override void OnLateUpdate() => ApplyCells();

    void OnStepCompletedEventHandler(FTUESlide slide)
    {
        _running = null;
        OnStepCompletedEvent?.Invoke();
    }
}
