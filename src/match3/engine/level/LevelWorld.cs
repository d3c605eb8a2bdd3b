namespace ZMatchThree.Core;

public sealed class LevelWorld(string name)
{
    public static readonly List<LevelWorld> all = [];

    public readonly string name = name;
    public List<LevelScriptOrdered> levels = [];

    /// <summary>Groups the levels by the world that each one names. The worlds come in the order of their first levels.</summary>
    public static IEnumerable<LevelWorld> Group(IEnumerable<LevelScriptOrdered> scripts) =>
        scripts.GroupBy(script => script.worldName).Select(world => new LevelWorld(world.Key) { levels = [.. world] });

    /// <param name="number">The level's place in this world, from 1.</param>
    public LevelScriptOrdered? GetLevel(int number) => levels.ElementAtOrDefault(number - 1);
}
