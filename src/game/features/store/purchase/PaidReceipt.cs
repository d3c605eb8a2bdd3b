using Feature.RainbowWheel;
using Vexo.App;
using Vexo.UI;

namespace Feature.Sales;

/// <summary>
/// Sends the receipt of a payment to the server, again and again until the server answers. Meanwhile the receipt is stored on the disk, so
/// that it is also sent after a relogin or a restart. The server delivers the goods only once.
/// </summary>
sealed class PaidReceipt(long buyer, string purchaseId, string receipt)
{
    const float SecondsBetweenSendings = 10;

    readonly LoginSession _session = LoginSession.Current;
    JobHandle? _nextSending;
    long _firstSent;
    bool _isAnswered;

    public required Action<PurchaseResponse> Granted { get; init; }

    /// <summary>Called if the server refuses the receipt. The argument is the server's reason.</summary>
    public required Action<string> Refused { get; init; }

    /// <summary>
    /// Called whenever the receipt couldn't be sent or got no answer. <see cref="Granted"/> or <see cref="Refused"/> may still follow.
    /// </summary>
    public Action? Delayed { get; init; }

    /// <summary>
    /// Sends the receipts that were left over from earlier logins. The server refuses a receipt if it has already delivered the goods.
    /// </summary>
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

    // Shows the player the goods of a leftover receipt. Prizes from sales aren't in the response, because the server sends them in separate
    // messages.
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
        // After a relogin another player may be logged in, and the server would refuse the receipt. SendLeftovers sends it at the buyer's
        // next login.
        if (_session.IsOver || ApplicationInfo.GetApplicationInfo().userGuid != buyer)
        {
            Delayed?.Invoke();
            return;
        }

        var request = new ReceiptRequest { uniqID = purchaseId, receipt = receipt };
        var sending = HttpProvider.PostData<PurchaseResponse>(
            HttpAPICommands.EXECUTE_RECEIPT, request, HttpRequestType.Cached, canBeSendTwice: true);

        // Every request has the time stamp of the first one. So the server takes the later ones for copies and repeats its first answer.
        // Only the first request tells the player about a bad connection.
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
