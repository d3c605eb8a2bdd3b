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

/// <summary>The list of all levels, each in its short form.</summary>
public sealed class LevelScriptOrderedPreviews : ISerializable
{
    public const string FilePath = nameof(LevelScriptOrdered) + "/LevelsPreview.zs";

    public LevelScriptOrdered[] scripts = [];

    /// <summary>The shipped list; empty when its file is missing.</summary>
    public static LevelScriptOrderedPreviews Load()
    {
        var previews = new LevelScriptOrderedPreviews();
        Serializator.FromTextData(previews, TextData.LoadText(FilePath, TextCatalog.StreamingAssets));
        return previews;
    }

    public void Serialize(Writer writer)
    {
        foreach (var script in scripts)
            script.preloadMode = true;
        writer.Write("scripts", scripts);
        foreach (var script in scripts)
            script.preloadMode = false;
    }

    public void Deserialize(Reader reader) =>
        scripts = [.. reader.ReadCollection<LevelScriptOrdered>("scripts", script => script.MarkAsPreview()).NotNull()];
}
