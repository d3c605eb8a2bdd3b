namespace Feature.Location;

public enum LocationMode { NONE, Attack, Build, Fix }

/// <summary>The highest level of a building, and the names of the village's and the raids' clips.</summary>
public static class LocationConstants
{
    public const int MAX_BUILDING_LEVEL = 5;

    public const string BUILD_ANIMATION = "BuildAnimation";
    public const string BUILDING_ICON_FADEIN_ANIMATION = "UIBuildAnimationFadein";
    public const string BUILDING_ICON_FADEOUT_ANIMATION = "UIBuildAnimationFadeout";
    public const string BUILDING_ICON_MINIMIZE = "BuildIconMinimize";
    public const string BUILDING_ICON_MAXIMIZE = "BuildIconMaximize";
    public const string BUILDING_ICON_IDLE = "BuildIconIdle";
    public const string LOCATION_ATTACK_HEADER_INTRO = "AttackUI_Topbar_Intro";
    public const string LOCATION_ATTACK_INTRO = "AttackUI_Topbar_Intro";
    public const string LOCATION_ATTACK_SUMMARY = "AttackExperience_SummaryIntro";
    public const string LOCATION_ATTACK_SUMMARY_OUTRO = "AttackVillagePopup_Outro";
    public const string LOCATION_BUILDING_ATTACKED = "Target_Hit";
    public const string LOCATION_BUILDING_ATTACK_INTRO = "AttackExperience_CutSceneAnimation";
    public const string LOCATION_BUILDING_PROTECTED_1 = "Shield_Hit01";
    public const string LOCATION_BUILDING_PROTECTED_2 = "Shield_Hit02";
    public const string LOCATION_BUILDING_PROTECTED_3 = "Shield_Hit03";
    public const string REVEAL_STEAL_1 = "StealPedaestal_Reveal_1";
    public const string REVEAL_STEAL_2 = "StealPedaestal_Reveal_2";
    public const string REVEAL_STEAL_3 = "StealPedaestal_Reveal_3";
    public const string REVEAL_STEAL_4 = "StealPedaestal_Reveal_4";
    public const string STEAL_POPUP_OUTRO = "StealFeature_Outro";
    public const string PRESS_CONSOLE_BUTTON = "Steal2_Button_2_Blue";
}
