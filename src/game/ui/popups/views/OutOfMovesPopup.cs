using Vexo.App;

namespace Vexo.UI;

/// <summary>
/// Tells the player that the moves are out, and counts down to the next free ones. It closes by itself when the player can move again.
/// </summary>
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
        // The player may have bought moves in the sale popup before this one.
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
