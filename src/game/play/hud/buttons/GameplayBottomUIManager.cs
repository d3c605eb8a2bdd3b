/*
 * Switches groups of buttons through their CanvasGroups, changing alpha and input together so that
 * a hidden button takes no taps. When the app has loaded, the groups are shown unless the FTUE is
 * running, and the lock gets its state; the end of the FTUE shows the groups. ToggleRow works
 * apart from this, fading the whole row through a group on this object.
 */
using Feature.FTUE;
using Vexo.App;
using Vexo.Services.Tutorial;

namespace Vexo.Play;

/// <summary>Shows and hides the buttons below the board, and the lock on the move button.</summary>
public sealed class GameplayBottomUIManager : VexoMonoton<GameplayBottomUIManager>
{
    const float RowFadeSeconds = 0.2f;

    CanvasGroup _locationButtonCanvasGroup = null!;
    CanvasGroup _featureButtonsContainerCanvasGroup = null!;
    Animator _moveButtonLockAnimator = null!;
    Animator _rowAnimator = null!;

    public enum MoveButtonAnimationState { Locked, Unlocking, Open }

    public static void ToggleButtonAlpha(CanvasGroup group, bool state) => group.Alpha = state ? 1 : 0;

    public static void ToggleButtonInteraction(CanvasGroup group, bool state) => group.BlocksTaps = group.Interactable = state;

    /// <summary>
    /// The names of the enum members are the animator's trigger names, so renaming one also needs a
    /// change in the animator.
    /// </summary>
    public void SetMoveButtonAnimationState(MoveButtonAnimationState state) => _moveButtonLockAnimator.SetTrigger(state.ToString());

    public void PlayUnlockingMoveButtonAnimation() => SetMoveButtonAnimationState(MoveButtonAnimationState.Unlocking);

    public void ToggleFeaturesButtonsView(bool state) => Toggle(_featureButtonsContainerCanvasGroup, state);

    public void ToggleLocationButtonView(bool state)
    {
        Toggle(_locationButtonCanvasGroup, state);
        // The flag is the inverse of the state: hiding the location button sets it to true.
        _rowAnimator.SetBool("Two", !state);
    }

    public void ToggleRow(bool state)
    {
        var row = this.GetOrAdd<CanvasGroup>();
        // A fade that is still running would otherwise go on changing the same alpha as the new
        // one.
        Tween.KillAll(row);
        // Taps are switched at once, while the alpha takes 0.2 seconds to follow.
        row.BlocksTaps = state;
        row.TweenAlpha(state ? 1 : 0, RowFadeSeconds);
    }

    public void EnableAllButtons() => ToggleAll(true);

    public void DisableAllButtons() => ToggleAll(false);

    /// <summary>
    /// The unlocking step itself still counts as locked: if its index is 4, steps up to 4 give
    /// Locked and step 5 gives Open. Unlocking is never chosen here, only by
    /// PlayUnlockingMoveButtonAnimation.
    /// </summary>
    public void CheckMoveButtonState() => SetMoveButtonAnimationState(
        TutorialService.IsFtueRunning && FTUEService.GetCurrentStepIndex() <= FTUEService.GetUnlockMoveButtonStepIndex()
            ? MoveButtonAnimationState.Locked
            : MoveButtonAnimationState.Open);

    protected override void OnStart()
    {
        VexoEventSystem.AppEvents.AppLoadingCompletedEvent.AddSingle(OnAppLoadingCompletedEventHandler);
        TutorialService.TutorialCompleteEvent += OnTutorialCompleteEvenHandler;
    }

    static void Toggle(CanvasGroup group, bool state)
    {
        ToggleButtonAlpha(group, state);
        ToggleButtonInteraction(group, state);
    }

    void ToggleAll(bool state)
    {
        ToggleFeaturesButtonsView(state);
        ToggleLocationButtonView(state);
    }

    void OnAppLoadingCompletedEventHandler()
    {
        ToggleAll(!TutorialService.IsFtueRunning);
        CheckMoveButtonState();
    }

    void OnTutorialCompleteEvenHandler(string tutorialType)
    {
        // The end of any other tutorial leaves the buttons as they are. The lock isn't touched in
        // either case.
        if (tutorialType == TutorialService.FTUE_TUTORIAL)
            EnableAllButtons();
    }
}
