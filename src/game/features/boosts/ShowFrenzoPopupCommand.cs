/*
 * Opens the popup that explains a boost, taking its name from the type; an unlisted type gets the
 * build popup.
 */
using Vexo.UI;
using static Vexo.Assets.GetAssetBundleCommand;

namespace Feature.FrenzoFeatures;

public sealed class ShowFrenzoPopupCommand(FrenzoType type) : GetPopupCommand(PopupOf(type), AssetBundleType.Frenzo_Features)
{
    static string PopupOf(FrenzoType type) => type switch
    {
        FrenzoType.WinFrenzo => PopupsNames.MULTI_FRENZO_POPUP,
        FrenzoType.CoinsFrenzo => PopupsNames.COIN_FRENZO_POPUP,
        _ => PopupsNames.BUILD_FRENZO_POPUP,
    };
}
