namespace ZMatchThree.Core;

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
