using Feature.RainbowWheel;
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>
/// Takes a payment to the server. The receipt stays on the disk until the server has answered it, and is sent again and again,
/// also after a relogin or a restart. Its goods are handed over once.
/// </summary>
sealed class PaidReceipt(long buyer, string purchaseId, string receipt)
{
    const float SecondsBetweenSendings = 10;

    readonly LoginSession _session = LoginSession.Current;
    JobHandle? _nextSending;
    long _firstSent;
    bool _isAnswered;

    public required Action<PurchaseResponse> Granted { get; init; }

    /// <summary>Gets the server's reason.</summary>
    public required Action<string> Refused { get; init; }

    /// <summary>The server wasn't reached this time; one of the other two may still follow.</summary>
    public Action? Delayed { get; init; }

    /// <summary>What earlier logins have left. If only the answer was lost, this login brought the goods; the server refuses.</summary>
    public static void SendLeftovers()
    {
        var player = GameManager.GetUserId();
        foreach (var (id, receipt) in KeptOf(player))
        {
            new PaidReceipt(player, id, receipt)
            {
                Granted = HandOverWithoutPopup,
                Refused = reason => VexoLog.Log($"{nameof(PaidReceipt)}: The receipt of purchase {id} is dropped -> {reason}"),
            }.Send();
        }
    }

    public void KeepAndSend()
    {
        ChangeKept(kept => kept[purchaseId] = receipt);
        Settings.Save();
        Send();
    }

    // The goods of the sales come as a push.
    static void HandOverWithoutPopup(PurchaseResponse response)
    {
        if (response.availablePrizesData.HasContent())
            new ShowGenericCollectPrizesExperiencePopupCommand(response.availablePrizesData).Execute();
        if (response.wheelData != null)
            new ShowRainbowWheelCommand().Execute();
        if (response.endlessSaleId is { } sale)
            SaleService.Instance.GetEndlessSalesHandler().UpdateEndlessSaleStages(sale, response.userStagesForUI ?? []);
    }

    static string KeyOf(long player) => $"{Settings.Lasting}PAID_RECEIPTS_{player}";

    static Dictionary<string, string> KeptOf(long player) => Json.Read<Dictionary<string, string>>(Settings.GetString(KeyOf(player), "{}"));

    void ChangeKept(Action<Dictionary<string, string>> change)
    {
        var kept = KeptOf(buyer);
        change(kept);
        Settings.SetString(KeyOf(buyer), Json.Write(kept));
    }

    void Send()
    {
        // In anybody else's name it would be refused, and lost. The buyer's next login sends it.
        if (_session.IsOver || ApplicationInfo.GetApplicationInfo().userGuid != buyer)
        {
            Delayed?.Invoke();
            return;
        }

        var request = new ReceiptRequest { uniqID = purchaseId, receipt = receipt };
        var sending = HttpProvider.PostData<PurchaseResponse>(
            HttpAPICommands.EXECUTE_RECEIPT, request, HttpRequestType.Cached, canBeSendTwice: true);

        // A copy of the first request gets the first answer, with the goods in it. The player has been told of the connection.
        if (_firstSent == 0)
            _firstSent = request.tse;
        else
            sending.DisableNetworkPopup();
        request.tse = _firstSent;
        sending.OnResultReceived(OnResult).Send();
    }

    void OnResult(PurchaseResponse? answer, HttpAPIError? error)
    {
        if (_isAnswered)
            return;

        _nextSending?.Kill();
        if (answer == null)
        {
            _nextSending = Jobs.After(SecondsBetweenSendings, Send);
            Delayed?.Invoke();
            return;
        }

        _isAnswered = true;
        ChangeKept(kept => kept.Remove(purchaseId));
        if (answer.error is { Length: > 0 } reason)
            Refused(reason);
        else
            Granted(answer);
    }
}
