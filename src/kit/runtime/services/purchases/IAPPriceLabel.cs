/*
 * Labels a product with its price: IAP.NoPrice without an ID, empty text if the lookup finds
 * nothing.
 */
namespace Zentro.Services;

public sealed class IAPPriceLabel : LabelTextProviderBehaviour
{
    public string IAP_ID = "";

    public override string GetText() =>
        IAP_ID.IsNullOrEmpty() ? IAP.NoPrice : Integration.Get<EngineIAPIntegration>()?.GetIAP(IAP_ID)?.Price ?? "";
}
