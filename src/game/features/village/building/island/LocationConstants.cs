namespace Feature.Location;

public enum LocationMode { NONE, Attack, Build, Fix }

/// <summary>The highest level of a building, and the clips that play on one.</summary>
public static class LocationConstants
{
    public const int MAX_BUILDING_LEVEL = 5;

    public const string BUILD_ANIMATION = "BuildAnimation";
    public const string LOCATION_BUILDING_ATTACKED = "Target_Hit";
}
