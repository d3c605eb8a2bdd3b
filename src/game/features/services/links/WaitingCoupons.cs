using Feature.FTUE;
using Vexo.App;
using Vexo.Services.Tutorial;

namespace Vexo.Services;

/// <summary>
/// Coupons that the server hasn't accepted or refused yet. They are sent when the player is logged in and has finished the first tutorial,
/// and again at the next login if no answer has come. They are stored on the disk, because a new player may close the game before the
/// tutorial has ended.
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

    /// <summary>Removes the coupon. Returns false if it had been removed before.</summary>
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
        /// <summary>
        /// The time stamp of the coupon's first request. Later requests have the same one, so that the server repeats its first answer
        /// instead of refusing a coupon that it has already accepted.
        /// </summary>
        public long Sent { get; init; } = new EmptyRequest().SetTSE(HttpRequestType.Cached).tse;

        public bool IsLike(Coupon other) => (Id, Type) == (other.Id, other.Type);
    }
}
