using Vexo.App;
using Vexo.UI;
using ZMatchThree.Core;

namespace Vexo.Play;

/// <summary>Flashes the chips of the best move if the player makes no move for a while.</summary>
public sealed class ShowHintCommand : BasicCommand
{
    List<SlotContent> _chips = [];
    JobHandle? _hintJob;

    protected override void InternalExecute()
    {
        if (DataLayer.Instance.BestMove is null)
        {
            VexoLog.LogError("ShowHintCommand: bestMove data is null, can't show hint!");
            return;
        }

        _chips = [.. MatchManager.FindMovesByServer().Select(slot => slot.GetCurrentContent()).OfType<SlotContent>()];
        VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent.AddSingle(ResetCommand);
        SetHintJob();
    }

    public void End() => ResetCommand();

    protected override void ResetCommand()
    {
        VexoEventSystem.DataEvents.OnBoardMoveResponseReceivedEvent.RemoveListener(ResetCommand);
        PopupManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        _hintJob?.Kill();
        _chips.ForEach(chip => chip.StopFlashing());
    }

    void SetHintJob() => _hintJob = Jobs.After(GameManager.GetBoardSettingDesign().timeForHint, ShowHint);

    // The hint waits while the tutorial blocks a cell of the best move, because the player can't make that move yet.
    void ShowHint()
    {
        if (!PopupManager.Instance.IsPopupManagerIdle())
            PopupManager.OnPopupManagerChangedStateEvent += OnPopupManagerChangedState;
        else if (MatchManager.FindMovesByServer().Any(slot => !slot.interactable))
            SetHintJob();
        else
            _chips.ForEach(chip => chip.Flashing());
    }

    void OnPopupManagerChangedState(PopupManager.State state)
    {
        if (state != PopupManager.State.Idle)
            return;

        PopupManager.OnPopupManagerChangedStateEvent -= OnPopupManagerChangedState;
        SetHintJob();
    }
}
