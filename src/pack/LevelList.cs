/*
 * Collects the level files among the kit files into one JSON list of previews and, along the way,
 * reports levels whose file name, place or world doesn't fit.
 */
using Zentro;
using ZMatchThree.Core;
using ZMatchThree.Seasons;
using static Gemtide.Engine.ContentException;

namespace Gemtide.Pack;

/// <summary>Writes the list of all levels for the game's map.</summary>
static class LevelList
{
    static IEnumerable<string> Worlds => LevelMap.storage.Items<LevelMap>().Select(map => map.worldName);

    public static string? Write(IEnumerable<KitFile> files, Action<Place, string> report)
    {
        var levels = new List<LevelScriptOrdered>();
        foreach (var file in files.Where(file => file.Name.StartsWith(nameof(LevelScriptOrdered) + '/')))
        {
            // A file that doesn't load as a level is skipped here without a report.
            if (LevelScriptBase.Load<LevelScriptOrdered>(file.Text) is not { } level)
                continue;
            if (string.Format(LevelScriptBase.fileNameFormat, level.ID) is var name && name != Path.GetFileName(file.Name))
                report(file.PlaceOf("id", level.ID), $"the game looks for this id in {name}");
            // Only levels read earlier are searched, so of two levels with the same world and
            // order the later one is reported. It still joins the list.
            if (levels.Find(other => (other.worldName, other.order) == (level.worldName, level.order)) is { } same)
                report(file.PlaceOf("order", $"{level.order}"), $"\"{same.name}\" has this place in \"{level.worldName}\" already");
            var isOnMap = Worlds.Contains(level.worldName);
            if (level.local && !isOnMap)
                report(file.PlaceOf("world", level.worldName), Unknown("level map of the world", level.worldName, Worlds).Message);
            else if (isOnMap && !level.local)
                report(file.PlaceOf("id", level.ID), "a level of the map is played without the server, and says so: \"local\":\"1\"");
            levels.Add(level);
        }
        var worlds = levels.GroupBy(level => level.worldName);
        // Levels are sorted within their world, and worlds keep the order in which their first
        // level was read. Without levels the result is null, and the caller writes no list.
        return levels.Count == 0
            ? null
            : new LevelScriptOrderedPreviews { scripts = [.. worlds.SelectMany(world => world.OrderBy(level => level.order))] }.ToRaw();
    }
}
