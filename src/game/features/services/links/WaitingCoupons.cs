using Feature.FTUE;
using Vexo.App;
using Vexo.Services.Tutorial;

namespace Vexo.Services;

/// <summary>
/// Coupons that the server has not answered: it gives none before the login or during the first tutorial, and an answer can be lost.
/// They outlast a restart: whoever follows a link into a new game may well close it before the tutorial has ended.
/// </summary>
static class WaitingCoupons
{
    const string Key = Settings.Lasting + "coupons";
    const int Most = 20;

    static WaitingCoupons() => Settings.KeepSecret(Key);

    static List<Coupon> Stored
    {
        get => Settings.Has(Key) ? Json.Read<List<Coupon>>(Settings.GetString(Key)) : [];
        set => Settings.SetString(Key, Json.Write(value));
    }

    public static void Initialize()
    {
        VexoEventSystem.AppEvents.LoginCompleted += CollectAll;
        FTUEService.OnServerConfirmedEvent += CollectAll;
    }

    public static void Add(Coupon coupon)
    {
        var coupons = Stored;
        if (coupons.Count < Most && !coupons.Exists(coupon.IsLike))
            Stored = [.. coupons, coupon];
        CollectAll();
    }

    /// <summary>False if it has been answered before.</summary>
    public static bool Remove(Coupon coupon)
    {
        var coupons = Stored;
        var isWaiting = coupons.RemoveAll(coupon.IsLike) > 0;
        Stored = coupons;
        return isWaiting;
    }

    static void CollectAll()
    {
        if (GameManager.IsConnected() && !TutorialService.IsFtueRunning)
            Stored.ForEach(CollectCouponCommand.Collect);
    }

    public sealed record Coupon(string Id, string Type)
    {
        /// <summary>Every request for it is a copy of the first, so the server doesn't refuse what it has just paid.</summary>
        public long Sent { get; init; } = new EmptyRequest().SetTSE(HttpRequestType.Cached).tse;

        public bool IsLike(Coupon other) => (Id, Type) == (other.Id, other.Type);
    }
}
