using Vexo.UI;
using static Feature.CardPack.CardPackPopup;

namespace Vexo.Play;

public sealed partial class MatchManager
{
    readonly List<SymbolsType> _displayedCardPackListInCurrentMove = [];
    int _cardPacksLoading;
    bool _wasMoveCutOff;

    void ShowCardPacks()
    {
        foreach (var type in _displayedCardPackListInCurrentMove)
            ShowCardPack(DescribeCardPack(type));
        _displayedCardPackListInCurrentMove.Clear();
    }

    // A reset in the middle of a move swallows its pack. The new board's totals hold all of it but a claw's prize and a raid.
    void MakeUpForCutOffMove()
    {
        if (!_wasMoveCutOff || !IsInFront || !IsWaitingForPlayerTurn)
            return;

        _wasMoveCutOff = false;
        if (Data.Winnings?.claw > 0)
            CollectClawWithoutPack();
        IsAttackSequence();
        IsStealSequence();
    }

    /// <summary>For a claw whose collect has failed: it still waits on the server, and the board asks again when it next rests.</summary>
    public void CollectClawLater() => _wasMoveCutOff = true;

    // The prize comes by push; paying the answer too would show it twice.
    void CollectClawWithoutPack() =>
        new CollectClawCommand().WithResponseCallback(_ => { }).WithFailedResponseCallback(CollectClawLater).Execute();

    // The totals are the answer's, as they were before the pack: the store's may lack an earlier reward that is still in the air.
    static CardPackPopupData DescribeCardPack(SymbolsType type)
    {
        var totals = (Data.BoardData?.winnings ?? Data.Winnings)?.Clone();
        totals?.shields -= Data.WinningsDelta?.shieldsDelta ?? 0;
        return new(type, totals, Data.WinningsDelta?.Clone(), Data.TableTopWins, Data.BoardData?.shieldsConvertedToMoves ?? 0);
    }

    void ShowCardPack(CardPackPopupData pack)
    {
        _cardPacksLoading++;
        CheckGameplayInteraction();
        new ShowCardPackExperiencePopupCommand()
            .WithPopupData(pack)
            .WithCommandCompletedCallback(_ => _cardPacksLoading--)
            .WithCommandFailedCallback(PayWithoutPopup)
            .WithPopupCreatedCallback(() => IsAnyGameplaySequence(pack.cardPackType))
            .WithAutoShowPopup()
            .Execute();

        void PayWithoutPopup()
        {
            _cardPacksLoading--;
            pack.SendGains(source: null);
            IsAnyGameplaySequence(pack.cardPackType);

            if (pack.cardPackType == SymbolsType.Claw)
                CollectClawWithoutPack();
            OnPopupManagerChangedStateHandler(PopupManager.Instance.CurrentState);
        }
    }
}
