using Feature.FTUE;
using Vexo.App;
using Vexo.Services.Tutorial;

namespace Vexo.Services;

/// <summary>
/// Coupons that came before the login or during the first tutorial, when the server gives none. They outlast a restart: whoever
/// follows a link into a new game may well close it before the tutorial has ended.
/// </summary>
static class WaitingCoupons
{
    const string Key = Settings.Lasting + "coupons";
    const int Most = 20;

    static WaitingCoupons() => Settings.KeepSecret(Key);

    static List<Coupon> Stored => Settings.Has(Key) ? Json.Read<List<Coupon>>(Settings.GetString(Key)) : [];

    public static void Initialize()
    {
        VexoEventSystem.AppEvents.LoginCompleted += CollectAll;
        FTUEService.OnServerConfirmedEvent += CollectAll;
    }

    public static void Add(Coupon coupon)
    {
        Keep(coupon);
        CollectAll();
    }

    /// <summary>For the next login, or the next coupon. So waits also one whose request has failed.</summary>
    public static void Keep(Coupon coupon)
    {
        var coupons = Stored;
        if (coupons.Count < Most)
            Settings.SetString(Key, Json.Write(coupons.Append(coupon).Distinct()));
    }

    static void CollectAll()
    {
        if (!GameManager.IsConnected() || TutorialService.IsFtueRunning || Stored is not { Count: > 0 } coupons)
            return;

        Settings.Delete(Key);
        coupons.ForEach(CollectCouponCommand.Collect);
    }

    public sealed record Coupon(string Id, string Type);
}
