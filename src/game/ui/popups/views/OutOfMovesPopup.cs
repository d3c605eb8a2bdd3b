using Vexo.App;

namespace Vexo.UI;

/// <summary>Counts down to the next free moves, and leaves by itself when they have come.</summary>
public sealed class OutOfMovesPopup() : StoreOfferPopup(_popuName)
{
    const string _popuName = "out_of_moves";

    Label _heading = null!;
    Label _sentence = null!;
    Timer _countdown = null!;
    string _highBetHeading = "";
    string _refillSentence = "";

    static DataLayer Data => DataLayer.Instance;

    static bool CanMove => Data.Winnings?.moves >= Math.Max(Data.CurrentMovesBet, 1);

    public override void InitPopup(object? popupData)
    {
        // The sale that went before it may have brought moves.
        if (CanMove)
        {
            DestroyPopup();
            return;
        }

        base.InitPopup(popupData);
        if (Data.Winnings?.moves > 0)
            _heading.Text = _highBetHeading;
        ShowRefill();
        VexoEventSystem.DataEvents.CollectMovesTimeUpdate += ShowRefill;
        VexoEventSystem.DataEvents.MovesAmountDataUpdate += CloseIfRefilled;
    }

    public override void DestroyPopup()
    {
        VexoEventSystem.DataEvents.CollectMovesTimeUpdate -= ShowRefill;
        VexoEventSystem.DataEvents.MovesAmountDataUpdate -= CloseIfRefilled;
        base.DestroyPopup();
    }

    void ShowRefill()
    {
        var refill = Data.UserData?.collectMovesResult;
        _countdown.Object.SetActive(refill?.dateToCollectNextTime != null);
        if (refill?.dateToCollectNextTime is not { } due)
            return;

        _sentence.Text = string.Format(_refillSentence, refill.amountOfMovesPerMovesCollect);
        _countdown.SetTimer(due);
    }

    void CloseIfRefilled()
    {
        if (CanMove)
            ClosePopup();
    }
}
