using Vexo.App;
using Vexo.UI;

namespace Vexo.Services;

/// <summary>
/// Asks the server for the gift of a coupon, as soon as the player is logged in and has finished the first tutorial. The server sends the
/// gift itself in a separate message.
/// </summary>
public sealed class CollectCouponCommand : BasicCommand
{
    public const string COUPON_KEY = "vc_coupon";
    public const string COUPON_TYPE = "coupon_type";
    public const string COUPON_SOURCE = "notificationGift";

    const string _commandName = nameof(CollectCouponCommand);
    const int LongestValue = 128;

    string? _couponID;
    string? _couponType;

    public CollectCouponCommand WithCouponID(string? id) => this.With(() => _couponID = id);

    public CollectCouponCommand WithCouponType(string? type) => this.With(() => _couponType = type);

    /// <summary>
    /// Returns the data as text for the log, one line for each pair. The coupon's id is hidden, because anybody who knows it could use the
    /// coupon.
    /// </summary>
    internal static string Describe<T>(IEnumerable<KeyValuePair<string, T>> data) =>
        string.Join("\n", data.Select(pair => $"{pair.Key}: {(pair.Key == COUPON_KEY ? "***" : pair.Value?.ToString() ?? "null")}"));

    protected override void InternalExecute()
    {
        if (_couponID is not { Length: > 0 and <= LongestValue } || _couponType is not { Length: > 0 and <= LongestValue })
            VexoLog.LogError($"{_commandName} - A coupon needs an id and a type of 1 to {LongestValue} characters");
        else
            WaitingCoupons.Add(new(_couponID, _couponType));
    }

    static void OnResult(WaitingCoupons.Coupon coupon, CouponCollectResponse? answer, HttpAPIError? error)
    {
        if (error != null)
        {
            VexoLog.LogError($"{_commandName} - An error occurred while collect notification gift, error : {error} ");
        }
        else if (WaitingCoupons.Remove(coupon) && answer?.error is { Length: > 0 } reason)
        {
            VexoLog.Log($"{_commandName} - There is an error in the response while collect notification gift, error: {reason}");

            // The player has tapped a link or a push message to get this gift, so they are told why it doesn't come.
            InGameMessagesService.Instance.ShowRefusal(reason);
        }
    }

    internal static void Collect(WaitingCoupons.Coupon coupon)
    {
        var request = new CouponCollectRequest { vc_coupon = coupon.Id, coupon_type = coupon.Type };
        var sending = HttpProvider.PostData<CouponCollectResponse>(
            HttpAPICommands.COLLECT_NOTIFICATION_GIFT, request, HttpRequestType.Cached, canBeSendTwice: true);
        request.tse = coupon.Sent;
        sending.OnResultReceived((answer, error) => OnResult(coupon, answer, error)).Send();
    }

    public sealed class CouponCollectRequest : ConvertableObject
    {
        public string? vc_coupon { get; set; }
        public string? coupon_type { get; set; }
    }

    public sealed class CouponCollectResponse : ConvertableObject
    {
        public bool isSuccess { get; set; }
        public string? coupon_type { get; set; }
        public Coupon? coupon { get; set; }
        public string? text { get; set; }
        public string? approvedUserFirstName { get; set; }
        public string? approvedUserLastName { get; set; }
    }

    public sealed record Coupon(string? _id, string? creatorId);
}
