namespace ZMatchThree.Core;

public sealed class LevelWorld(string name)
{
    public static readonly List<LevelWorld> all = [];

    public readonly string name = name;
    public List<LevelScriptOrdered> levels = [];

    /// <summary>The worlds that these scripts name, in the order in which they first do.</summary>
    public static IEnumerable<LevelWorld> Group(IEnumerable<LevelScriptOrdered> scripts) =>
        scripts.GroupBy(script => script.worldName).Select(world => new LevelWorld(world.Key) { levels = [.. world] });

    /// <param name="number">Counts from 1.</param>
    public LevelScriptOrdered? GetLevel(int number) => levels.ElementAtOrDefault(number - 1);
}
