using Zentro.Advertising;
using ZMatchThree.Meta;

namespace Zentro.Store;

public sealed class StorePackRewardedVideo : StorePack
{
    const string watchAdsKey = "Store/watchAds";

    public override void SetupBuyButton(StoreGoodButton button) =>
        SetAction(button, watchAdsKey.localized(), Adverts.IsReady(AdType.Rewarded) ? OnClick : null);

    public override void OnClick() => Adverts.ShowAds(Redeem);

    /// <summary>
    /// The pack counts as owned once the player has all access keys that it unlocks, so that they can't watch another advert for these
    /// keys.
    /// </summary>
    public override bool IsOwned() => base.IsOwned() || (unlocks.Count > 0 && unlocks.TrueForAll(PlayerData.store.HasAccess));

    [LocalizationKeysProvider]
    static new string[] GetKeys() => [watchAdsKey];
}
