using Vexo.App;

namespace Feature.Sales;

/// <summary>The sections of the coin store as last fetched, and the countdown to its next free gift.</summary>
public sealed class CoinStoreHandler
{
    readonly Dictionary<StoreType, StoreData> _storesDataDictionary = [];
    DateTime? _freePrizeCollectDate;
    TimersManager.Timer? _countdown;

    public static event Action? OnFreeGiftAvailableEvent;
    public static event Action? OnFreeGiftCountdownEvent;

    public void Set(StoreData section)
    {
        SaleService.Instance.SetIAPs(section.storePrices);
        _storesDataDictionary[section.storeType] = section;
    }

    public StoreData? GetStoreDataByType(StoreType storeType)
    {
        if (!_storesDataDictionary.TryGetValue(storeType, out var section))
            VexoLog.LogError($"{nameof(CoinStoreHandler)}: Missing store data for store of type -> {storeType}!");
        return section;
    }

    public StoreType GetStoreTypeByProductId(int productId) =>
        _storesDataDictionary.FirstOrDefault(section => section.Value.storePrices.Exists(item => item.storePriceId == productId)).Key;

    public bool IsFreeGiftAvailable() => !(_freePrizeCollectDate > Clock.UtcNow);

    /// <summary>Without a date, or with one that has passed, the gift can be had now.</summary>
    public void SetCollectPrizeTimer(DateTime? targetTime)
    {
        Clear();
        if (targetTime is not { } due || due <= Clock.UtcNow)
            return;

        _freePrizeCollectDate = due;
        _countdown = TimersManager.Instance.StartTimer(due, nameof(CoinStoreHandler), OnCountdownEnded);
        Guarded.Each(OnFreeGiftCountdownEvent);
    }

    public void AnnounceFreeGift()
    {
        if (IsFreeGiftAvailable())
            Guarded.Each(OnFreeGiftAvailableEvent);
    }

    public void Clear()
    {
        _countdown?.CancelTimer();
        (_freePrizeCollectDate, _countdown) = (null, null);
    }

    void OnCountdownEnded()
    {
        Clear();
        Guarded.Each(OnFreeGiftAvailableEvent);
    }
}
