/*
 * Holds the page names that callers look pages up by, and writes one value into every label found
 * under a given ID.
 */
namespace ZMatchThree.Core;

static class LevelPages
{
    public const string Loading = "Loading";
    public const string Field = "Field";
    public const string Failed = "LevelFailed";
    public const string Pause = "Pause";
    public const string Map = "Map";
}

static class LevelLabels
{
    public static void Set(string labelID, string? value)
    {
        foreach (var label in Behaviour.GetAllByID<LabelFormat>(labelID))
            label["value"] = value;
    }
}
