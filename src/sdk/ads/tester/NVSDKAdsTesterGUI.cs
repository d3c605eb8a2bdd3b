/*
 * Calls the NVSDK facade directly from buttons, to show adverts, hide the banner and query
 * readiness. The rewarded and interstitial calls use the placement "default", whereas the banner
 * calls take none. The readiness answers are written to the engine log.
 */
using Facade = Tarvok.NVSDK;

namespace Pelagon.TesterGUI.NVSDK;

public sealed class NVSDKAdsTesterGUI : ITesterGUIFoldout
{
    const string DefaultPlacementIdentifier = "default";

    public string Name => "Advertisements NVSDK";

    public void FillContent(IElementFactory factory)
    {
        factory.AddButton("Show Rewarded Video", () => Facade.ShowRewarded(DefaultPlacementIdentifier));
        factory.AddButton("Show Interstitial", () => Facade.ShowInterstitial(DefaultPlacementIdentifier));
        factory.AddButton("Show Banner", Facade.ShowBanner);
        factory.AddButton("Hide Banner", Facade.HideBanner);
        factory.AddLabel("IsReady");
        factory.AddButton(
            "Is Rewarded ready", () => EngineLog.Info($"{Facade.IsRewardedReady(DefaultPlacementIdentifier, withCP: false)}"));
        factory.AddButton("Is Interstitial ready", () => EngineLog.Info($"{Facade.IsInterstitialReady(DefaultPlacementIdentifier)}"));
    }
}
