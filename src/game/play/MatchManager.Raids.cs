using Feature.Location;
using Vexo.App;
using Vexo.Services.Tutorial;
using Vexo.UI;

namespace Vexo.Play;

public sealed partial class MatchManager
{
    readonly HashSet<SymbolsType> _raidsLoading = [];

    /// <summary>Whether the raid for this kind of card pack is loading, queued or shown.</summary>
    public bool IsRaidComing(SymbolsType pack) => _raidsLoading.Contains(pack) || pack switch
    {
        SymbolsType.Attack => PopupManager.IsAnyPopupInQueueByName(PopupsNames.ATTACK_EXPERIENCE_VIEW_POPUP),
        SymbolsType.Steal => PopupManager.IsAnyPopupInQueueByName(PopupsNames.STEAL_VIEW_POPUP),
        _ => false,
    };

    /// <summary>Opens the attack on another player's village, if the server has one waiting.</summary>
    public void IsAttackSequence() => OpenRaid(SymbolsType.Attack, Data.Winnings?.attack, new ShowAttackVillagePopupCommand());

    /// <summary>Opens the raid on another player's treasure, if the server has one waiting.</summary>
    public void IsStealSequence() => OpenRaid(SymbolsType.Steal, Data.Winnings?.steal, new ShowStealSequencePopupCommand());

    void IsAnyGameplaySequence(SymbolsType pack)
    {
        if (pack == SymbolsType.Attack)
            IsAttackSequence();
        else if (pack == SymbolsType.Steal)
            IsStealSequence();
    }

    // One raid uses up all waiting raids of its kind. A raid that can't be opened goes on waiting on the server.
    void OpenRaid(SymbolsType pack, int? waiting, GetPopupCommand command)
    {
        if (waiting < 1 || IsRaidComing(pack))
            return;

        var session = LoginSession.Current;
        _raidsLoading.Add(pack);
        OnFrontChanged();
        command
            .WithCommandCompletedCallback(_ => _raidsLoading.Remove(pack))
            .WithCommandFailedCallback(GiveUp)
            .WithAutoShowPopup()
            .Execute();

        void GiveUp()
        {
            _raidsLoading.Remove(pack);
            ExperiencesTransitionLoader.ResetTransition();
            OnPopupManagerChangedStateHandler(PopupManager.Instance.CurrentState);
            if (!session.IsOver)
                TutorialService.OnRequestFailed();
        }
    }
}
