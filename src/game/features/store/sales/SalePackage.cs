using Feature.CoinStore;

namespace Feature.Sales;

/// <summary>The view of one offer of a sale.</summary>
public class SalePackage : BaseOffer
{
    /// <summary>False for an offer that can't be shown.</summary>
    public virtual bool InitPackage(SaleData data) => true;
}
