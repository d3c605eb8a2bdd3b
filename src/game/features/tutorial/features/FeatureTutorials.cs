/*
 * Says for four feature tutorials which button on the screen each one belongs to. Each class hands
 * a name to its base and overrides FindButton, which looks the button up anew at each call and may
 * return null. Two buttons come from FeaturesButtonsService, the other two from the gameplay group
 * of SideButtonsManager.
 */
using Feature.FeaturesButton;
using Vexo.App;
using Vexo.UI;
using static Vexo.UI.SideButtonsManager;

namespace Vexo.Services.Tutorial;

public sealed class AlbumTutorial() : FeatureTutorialBase("albumButton")
{
    protected override Component? FindButton() => FeaturesButtonsService.Instance.GetButton(FeatureType.CollectionsAlbum);
}

public sealed class TumboTutorial() : FeatureTutorialBase("tumboButton")
{
    protected override Component? FindButton() => FeaturesButtonsService.Instance.GetButton(FeatureType.Tumbo);
}

public sealed class ChaseTutorial() : FeatureTutorialBase("chaseSideButton")
{
    protected override Component? FindButton() =>
        SideButtonsManager.Instance.GetButton(FeatureType.ChaseTournament, ButtonsViewGroup.GameplayView);
}

public sealed class DigTutorial() : FeatureTutorialBase("digSideButton")
{
    protected override Component? FindButton() => SideButtonsManager.Instance.GetButton(FeatureType.Dig, ButtonsViewGroup.GameplayView);
}
