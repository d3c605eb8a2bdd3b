/*
 * Turns links that the app receives into coupon requests. A link arrives in OnDynamicLink, which
 * picks the text to parse and passes it to HandleDynamicLinkPayload. ArgumentsOf splits that text
 * into pairs, and the coupon's id and type go to a CollectCouponCommand, which checks them and
 * queues the coupon in WaitingCoupons.
 */
using Vexo.Analytics;
using Vexo.App;
using static Vexo.Services.CollectCouponCommand;

namespace Vexo.Services;

/// <summary>Enables the analytics service. When the player opens a link with a coupon, the coupon is collected.</summary>
public sealed class FirebaseDynamicLinksManager : SingletonObject<FirebaseDynamicLinksManager>
{
    const string _className = nameof(FirebaseDynamicLinksManager);

    protected override void Initialize()
    {
        LocalLinks.LinkReceived += OnDynamicLink;
        // Lets coupons stored in an earlier session go out at login or at the end of the tutorial,
        // not just when another coupon is added.
        WaitingCoupons.Initialize();
        ClientEventManager.Instance.SetAnalyticStatus(AnalyticEvent.AnalyticType.FirebaseAnalytics, true);
        VexoLog.Log($"{_className}: Firebase initialized!");
    }

    public void HandleDynamicLinkPayload(string? payload)
    {
        if (string.IsNullOrEmpty(payload))
            return;

        if (ArgumentsOf(payload) is not { } arguments
            || !arguments.TryGetValue(COUPON_KEY, out var id) || !arguments.TryGetValue(COUPON_TYPE, out var type))
        {
            VexoLog.LogError($"{_className} - Failed to parse Query string");
            return;
        }

        VexoLog.Log($"{_className}: Firebase 'HandleDynamicLinkPayload' arguments -> {Describe(arguments)}");
        // A key without an equals sign arrives here as null. The command refuses null, empty and
        // overlong values and logs an error.
        new CollectCouponCommand().WithCouponID(id).WithCouponType(type).Execute();
    }

    /// <summary>
    /// Returns the link's arguments, still percent-encoded. Null if the link has no question mark or if a key comes twice.
    /// </summary>
    static Dictionary<string, string?>? ArgumentsOf(string payload)
    {
        Dictionary<string, string?> arguments = [];
        // TryAdd fills the dictionary while All runs, and its false on a repeated key ends the
        // parsing. For "?vc_coupon=a&coupon_type=b" the part before the question mark is empty and
        // the two pairs remain. A value ends at a second equals sign, so "x=1=2" gives "1".
        return payload.Split('?') is [_, var query, ..]
            && query.Split('&').Select(pair => pair.Split('=')).All(pair => arguments.TryAdd(pair[0], pair.ElementAtOrDefault(1)))
                ? arguments
                : null;
    }

    void OnDynamicLink(Uri link)
    {
        if (link.Query.Length == 0)
            VexoLog.Log($"{_className}: Firebase 'OnDynamicLink' Query is empty, using Uri instead");
        VexoLog.Log($"{_className}: Firebase 'OnDynamicLink' Uri -> {link.GetLeftPart(UriPartial.Path)} | payload -> ***");
        // Query keeps its leading question mark, which ArgumentsOf needs to find the arguments.
        HandleDynamicLinkPayload(link.Query.Length > 0 ? link.Query : link.OriginalString);
    }
}
