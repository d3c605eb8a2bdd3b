/*
 * Holds the names of the level's pages as constants, and a helper that passes a text to labels.
 */
namespace ZMatchThree.Core;

public static class LevelPages
{
    public const string Loading = "Loading";
    public const string Field = "Field";
    public const string Failed = "LevelFailed";
    public const string Pause = "Pause";
    public const string Map = "Map";
    public const string Selected = "LevelSelected";
    public const string Boosters = "Boosters";
    public const string Store = "Store";
    public const string GoalsAreReached = "GoalsAreReached";
    public const string Complete = "LevelComplete";
}

static class LevelLabels
{
    public static void Set(string labelID, string? value)
    {
        // Several labels may share an ID, and each one found gets the same value under the key
        // "value".
        foreach (var label in Behaviour.GetAllByID<LabelFormat>(labelID))
            label["value"] = value;
    }
}
