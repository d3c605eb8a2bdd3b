namespace ZMatchThree.Core;

/// <summary>The list of all levels, in a short form without their boards.</summary>
public sealed class LevelScriptOrderedPreviews : ISerializable
{
    public const string FilePath = nameof(LevelScriptOrdered) + "/LevelsPreview.zs";

    public LevelScriptOrdered[] scripts = [];

    /// <summary>Reads the list that comes with the game; it is empty if the file is missing.</summary>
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
