/*
 * Sells a pack through an in-app purchase. Purchase only starts the transaction; the contents are
 * given when the product raises onSuccess, which GetIAP ties to Redeem.
 */
using Zentro.Services;
using ZMatchThree.Meta;

namespace Zentro.Store;

public sealed class StorePackIAP : StorePack
{
    public string iapID = "";

    IAP? iap;

    /// <summary>Connects the pack with its product at launch, because a purchase may be delivered before the pack has been shown.</summary>
    public override void Initialize() => GetIAP();

    public IAP? GetIAP()
    {
        // The handler is added only when the product is first found, since a second one would
        // redeem each purchase twice. A missing product isn't remembered, so the next call looks
        // again.
        if (iap is null && (iap = Integration.Get<EngineIAPIntegration>()?.GetIAP(iapID)) is not null)
            iap.onSuccess += _ => Redeem();
        return iap;
    }

    /// <summary>
    /// Without a product, the button gets the NoPrice text and no action.
    /// </summary>
    public override void SetupBuyButton(StoreGoodButton button) =>
        SetAction(button, (GetIAP()?.Price ?? IAP.NoPrice).ColorizeUI("IAP"), GetIAP() is null ? null : OnClick);

    public override void OnClick() => Confirm(Purchase);

    public void Purchase()
    {
        if (!PlayerData.IsSilentMode())
            Integration.Get<EngineIAPIntegration>()?.Purchase(GetIAP());
    }

    public override void Serialize(Writer writer)
    {
        base.Serialize(writer);
        writer.Write("iapID", iapID);
    }

    public override void Deserialize(Reader reader)
    {
        base.Deserialize(reader);
        iapID = reader.Read<string>("iapID") ?? "";
    }
}
