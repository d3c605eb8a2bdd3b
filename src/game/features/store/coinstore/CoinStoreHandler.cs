using Vexo.App;

namespace Feature.Sales;

/// <summary>Keeps the sections of the coin store as they were last fetched, and counts down to the next free gift.</summary>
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

    /// <summary>Sets when the next free gift comes. If the date is null or has passed, the player can collect it now.</summary>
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
