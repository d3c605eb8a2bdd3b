using Vexo.App;

namespace Feature.Sales;

/// <summary>The sections of the coin store, by the names that the server and the design know.</summary>
public enum StoreType { None, CoinStore_BundlePacks, CoinStore_SingleItems }

public sealed class StoreData : ConvertableObject
{
    public List<ResponseStoreItemData> storePrices { get; set; } = [];
    public StoreType storeType { get; set; }
}

/// <summary>With one prize it is shown as a row, with more as a bundle.</summary>
public sealed class ResponseStoreItemData : SaleData
{
    public int storePriceId { get; set; }
    public ClientData? clientData { get; set; }
    public string? packName { get; set; }
    public bool hot { get; set; }
}

/// <summary>The look of a bundle. An empty colour keeps the template's. A row has only the picture of its coins.</summary>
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
