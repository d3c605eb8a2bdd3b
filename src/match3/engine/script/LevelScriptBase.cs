using System.Collections;

namespace ZMatchThree.Core;

/// <summary>A level as it is stored: the graph of nodes that runs it, and the settings for the whole level.</summary>
public class LevelScriptBase : NodeSystem
{
    public const string fileNameFormat = "level_{0}.zs";
    const string localizationPath = "Levels/{0}/{1}";

    /// <summary>While true, the level is written in its short form, without nodes.</summary>
    public bool preloadMode;

    /// <summary>True for a level that is played without the server.</summary>
    public bool local;

    /// <summary>The scenery behind the board. It isn't stored in the level's file, but set before the level starts.</summary>
    public LevelBackground.Info background;

    public LevelStars stars = new();
    public List<ContentInfo> extensions = [];
    public LevelColorSettings? colorSettings;
    public string? ID;
    public string name = "";
    public string? chipBody;
    public string localizationKey = "";

    string? raw;

    /// <summary>True while only the short form of the level has been read, which has its name and stars but no nodes.</summary>
    public bool IsPreview { get; private set; }

    public virtual string LocalizationPath => localizationKey;

    public static S? Load<S>(string raw, bool preview = false) where S : LevelScriptBase => Serializator.FromTextData<S>(raw, script =>
    {
        script.IsPreview = preview;
        script.raw = raw;
    });

    /// <summary>The text of a level file that comes with the game, or null if there is none.</summary>
    public static string? LoadText(string scriptType, string? ID) =>
        TextData.LoadText(Path.Combine(scriptType, string.Format(fileNameFormat, ID)), TextCatalog.StreamingAssets);

    [LocalizationKeysProvider]
    public static IEnumerable<string> GetLocalizationKeys() =>
        from preview in LevelScriptOrderedPreviews.Load().scripts
        where preview.IsLocalized()
        let script = Load<LevelScriptBase>(LoadText(preview.GetType().Name, preview.ID) ?? "")
        from node in script?.nodes.OfType<ILocalizedLevelScriptNode>() ?? []
        from key in node.GetLocalizationKeys(script!)
        select key;

    public void MarkAsPreview() => IsPreview = true;

    public IEnumerator LoadCompletely()
    {
        if (!IsPreview)
            yield break;

        var text = string.IsNullOrEmpty(raw) ? LoadText(GetType().Name, ID) : raw;
        if (string.IsNullOrEmpty(text))
            throw new NullReferenceException("The design doesn't have raw data for loading");

        IsPreview = false;
        raw = null;
        Serializator.FromTextData(this, text);
    }

    public void Launch(LiveContext context)
    {
        context.SetArgument(this);
        var scriptNodes = nodes.OfType<LevelScriptNode>().ToArray();
        foreach (var node in scriptNodes)
            node.context = context;
        foreach (var node in scriptNodes)
            node.OnLauch();
    }

    public virtual bool IsLocalized() => localizationKey.Length > 0;

    public string GetFullLocalizationKey(string key) => string.Format(localizationPath, LocalizationPath, key);

    public override IEnumerable<Type> GetSupportedNodeTypes() => [typeof(LevelScriptNode), typeof(BasicNode)];

    public override string ToString() => name.Length > 0 ? name : GetType().Name.NameFormat(null, null, true);

    public override void Serialize(Writer writer)
    {
        writer.Write("id", ID);
        writer.Write("name", name);
        if (local)
            writer.Write("local", true);
        writer.Write("stars", stars);
        writer.Write("colorSettings", colorSettings);
        writer.Write("localizationKey", localizationKey);
        if (preloadMode)
            return;

        writer.Write("chipBody", chipBody);
        writer.Write("extensions", extensions);
        base.Serialize(writer);
    }

    public override void Deserialize(Reader reader)
    {
        reader.Read("id", ref ID);
        name = reader.ReadOr("name", name) ?? "";
        reader.Read("local", ref local);
        stars = reader.Read<LevelStars>("stars") ?? stars;
        reader.Read("colorSettings", ref colorSettings);
        localizationKey = reader.ReadOr("localizationKey", localizationKey) ?? "";
        if (IsPreview)
            return;

        reader.Read("chipBody", ref chipBody);
        extensions = [.. reader.ReadCollection<ContentInfo>("extensions").NotNull()];
        base.Deserialize(reader);
    }
}
