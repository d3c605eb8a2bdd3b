/*
 * Decides whether the player may touch the board and the HUD. Flags for the village, console and
 * menu, the set of holds, and the loading counts of card packs and raids combine into IsInFront.
 * Handlers change their flag first and then reach OnFrontChanged, directly or through
 * OnPopupManagerChangedStateHandler, which passes the result on to the gameplay and the UI. A flag
 * changed without that call leaves both with the old answer.
 */
using Vexo.UI;
using ZMatchThree.Core;

namespace Vexo.Play;

public sealed partial class MatchManager
{
    /// <summary>
    /// One token for each hold that is still open, so overlapping holds don't release each other. A
    /// relogin empties the set.
    /// </summary>
    readonly HashSet<object> _holds = [];
    bool _isLocationShown;
    bool _isConsoleShown;
    bool _isSettingsMenuShown;

    public bool IsLocationShown => _isLocationShown;

    public bool IsMenuShown => _isSettingsMenuShown;

    /// <summary>True while nothing covers the board and the HUD, and nothing is about to.</summary>
    public bool IsInFront => !_isLocationShown && !_isConsoleShown && !_isSettingsMenuShown && IsWithoutPopup;

    bool IsWithoutPopup =>
        _holds.Count == 0 && _cardPacksLoading == 0 && _raidsLoading.Count == 0 && PopupManager.Instance.IsPopupManagerIdle();

    /// <summary>
    /// Blocks moves, and popups that open by themselves, until the returned action is called or the player logs in again.
    /// </summary>
    public Action HoldBoard()
    {
        var hold = new object();
        _holds.Add(hold);
        OnFrontChanged();
        return () =>
        {
            // Remove is false on a second call, or after a relogin has emptied the set, so a late
            // release does nothing.
            if (_holds.Remove(hold))
                OnPopupManagerChangedStateHandler(PopupManager.Instance.CurrentState);
        };
    }

    public void ToggleSlotsInteraction() => SetSlotsInteraction(Data.IsSlotInteractable);

    public void EnableSlotsInteraction() => SetSlotsInteraction(_ => true);

    public void DisableSlotsInteraction() => SetSlotsInteraction(_ => false);

    void SetSlotsInteraction(Func<int2, bool> isInteractable)
    {
        if (Slots is not { } slots)
            return;

        // This pass must finish before the next one, which reads the neighbours' new interactable
        // flags.
        foreach (var (coordinate, slot) in slots)
            slot.ToggleSlotInteraction(isInteractable(coordinate));

        // The player can't move a card pack. It is lit when a gem beside it can be moved, because a match there opens the pack.
        foreach (var slot in slots.Values)
            if (slot.GetCurrentContent() is CardPack pack)
                pack.SetIconAlpha(slot.StraightNeighbours().Any(near => near.interactable) ? 1 : slot.field.referee.ClosedCellAlpha);
    }

    static void ToggleUIInteraction(bool state) => ToggleUIInteractionEvent?.Invoke(state);

    void ToggleGameplayInteraction(bool state) => _gameplay?.allowInteraction = state;

    void CheckGameplayInteraction() => ToggleGameplayInteraction(isBoardInit && IsInFront);

    /// <summary>
    /// Lets through only ShowingPopup, and Idle while the village is hidden. Other callers pass the
    /// current state to have everything checked again.
    /// </summary>
    void OnPopupManagerChangedStateHandler(PopupManager.State state)
    {
        if (state != PopupManager.State.ShowingPopup && (state != PopupManager.State.Idle || _isLocationShown))
            return;

        OnFrontChanged();
        OnPopupManagerChangedStateEvent?.Invoke(state);
    }

    void OnShowLocationViewEventHandler()
    {
        _isLocationShown = true;
        PopupsFlowCommand.Stop(SaleTriggerType.OutOfMovesPopups);
        OnFrontChanged();
    }

    void OnHideLocationViewEventHandler()
    {
        // Cleared before the handler runs, which would otherwise drop the Idle state.
        _isLocationShown = false;
        _field?.ToggleRootObject(true);
        OnPopupManagerChangedStateHandler(PopupManager.Instance.CurrentState);
    }

    void DevConsoleVisibilityChangedEventHandler(bool shown)
    {
        _isConsoleShown = shown;
        OnFrontChanged();
        OnPopupManagerChangedStateEvent?.Invoke(PopupManager.Instance.CurrentState);
    }

    void OnToggleSettingsMenuEventHandler(bool isShown)
    {
        _isSettingsMenuShown = isShown;
        // Opening the menu is reported as ShowingPopup, which passes the handler's filter whatever
        // the popup manager's own state is.
        OnPopupManagerChangedStateHandler(isShown ? PopupManager.State.ShowingPopup : PopupManager.Instance.CurrentState);
    }

    void OnFrontChanged()
    {
        // Runs first because it may start raids, and IsInFront must count them below. A raid calls
        // this method again, but _wasMoveCutOff is false by then, so the nested call doesn't
        // repeat the work.
        MakeUpForCutOffMove();
        if (IsInFront)
            _isBestMoveButtonClicked = false;
        CheckGameplayInteraction();
        ToggleUIInteraction(IsInFront);
    }
}
