/*
 * Shows the app's LevelPlay identifiers for copying and offers two mediation checks. The test
 * suite starts in the callback of EnsureIronSourceIsInitialized, because it needs initialization
 * first, whereas the validation is called directly and its results have to be read in the native
 * logs.
 */
using Pelagon.StandIns;
using Pelagon.TesterGUI;

namespace Pelagon.Advertisements.LevelPlay;

public sealed class LevelPlayFoldout : ITesterGUIFoldout
{
    public string Name => "LevelPlay";

    public void FillContent(IElementFactory factory)
    {
        var config = LevelPlayConfigNode.Current;
        factory.AddCopiableValue("App Key", config.appKey);
        factory.AddCopiableValue("AdMob ID", config.adMobAppId);
        factory.AddCopiableValue("Service ID", config.serviceId);
        factory.AddButton("Test Suite", () => LevelPlayUtils.EnsureIronSourceIsInitialized(() =>
        {
            EngineLog.Info("[IronSource] Launching test suite.");
            LocalMediation.LaunchTestSuite();
        }));
        factory.AddButton("Validate Integration", () =>
        {
            EngineLog.Info("[IronSource] Validating integration. (check native logs)");
            LocalMediation.ValidateIntegration();
        });
    }
}
