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

    // If the board was reset in the middle of a move, the popup of the move's card pack never opens. The totals that came with the new
    // board include all that the move has won, except a claw's prize and raids. So the prize is requested and the raids are opened here.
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

    /// <summary>Called when a claw's prize could not be collected. The prize is requested again when the board next rests.</summary>
    public void CollectClawLater() => _wasMoveCutOff = true;

    // The server also pushes the prize, and the game shows it when the push arrives. If the answer were handled too, the prize would be
    // shown twice.
    void CollectClawWithoutPack() =>
        new CollectClawCommand().WithResponseCallback(_ => { }).WithFailedResponseCallback(CollectClawLater).Execute();

    // Uses the totals in the move's answer if there are any, because Data.Winnings may lack an earlier prize that is still flying to its
    // counter.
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
