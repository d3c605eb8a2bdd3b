using Vexo.App;

namespace Feature.Sales;

/// <summary>The sections of the coin store. The server uses the same names.</summary>
public enum StoreType { None, CoinStore_BundlePacks, CoinStore_SingleItems }

public sealed class StoreData : ConvertableObject
{
    public List<ResponseStoreItemData> storePrices { get; set; } = [];
    public StoreType storeType { get; set; }
}

/// <summary>An item of the store. With one prize it is shown as a row, with several as a bundle.</summary>
public sealed class ResponseStoreItemData : SaleData
{
    public int storePriceId { get; set; }
    public ClientData? clientData { get; set; }
    public string? packName { get; set; }
    public bool hot { get; set; }
}

/// <summary>
/// How an item looks in the store. An empty colour means that the normal one is used. Items with one prize use only
/// <see cref="coinsBundleIconIndex"/>.
/// </summary>
public sealed class ClientData
{
    public string? backgroundColor { get; set; }
    public string? coinsPanelColor { get; set; }
    public string? prizeAmountTextColor { get; set; }
    public int coinsBundleIconIndex { get; set; }
}

public sealed class FreePrizesData
{
    public int freePrizeId { get; set; }
    public bool isAvailableToCollect { get; set; }
    public List<SaleItem> availablePrizesData { get; set; } = [];
    public DateTime collectAgainDate { get; set; }
    public bool isAd { get; set; }
}
