namespace Feature.Location;

public enum LocationMode { NONE, Attack, Build, Fix }

/// <summary>
/// The highest level of a building, and names of animation clips. The village and the raids wait as long as these clips last.
/// </summary>
public static class LocationConstants
{
    public const int MAX_BUILDING_LEVEL = 5;

    public const string BUILD_ANIMATION = "BuildAnimation";
    public const string LOCATION_BUILDING_ATTACK_INTRO = "AttackExperience_CutSceneAnimation";
    public const string LOCATION_BUILDING_ATTACKED = "Target_Hit";
    public const string LOCATION_BUILDING_PROTECTED_1 = "Shield_Hit01";
    public const string REVEAL_STEAL_1 = "StealPedaestal_Reveal_1";
    public const string STEAL_POPUP_OUTRO = "StealFeature_Outro";
    public const string PRESS_CONSOLE_BUTTON = "Steal2_Button_2_Blue";
}
