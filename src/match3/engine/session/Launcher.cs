using System.Collections;

namespace ZMatchThree.Core;

/// <summary>Loads the settings before the launch steps and shows the first page after them.</summary>
public sealed class Launcher : OnLaunchModifier
{
    const string testScriptIDKey = "TestScript_ID";
    const string testScriptTypeKey = "TestScript_Type";

    static bool isLaunched;

    public static bool IsLaunched() => isLaunched;

    public override IEnumerator PreLoad() => GameSettings.Load(KeyTexts.Settings);

    public override IEnumerator PostLoad()
    {
        while (Page.IsAnimating)
            yield return null;

        // A level that has already started opens its own page.
        if (!Space.all.OfType<PuzzleSpace>().Any())
            Page.GetDefault()?.Show();
        isLaunched = true;
        UIRefresh.Invoke();
    }

    /// <summary>
    /// The level that the settings name for a test run, or null. Deletes these settings, so that the level is tested only once.
    /// </summary>
    public static LevelScriptBase? GetTestScript()
    {
        if (!Settings.Has(testScriptIDKey) || !Settings.Has(testScriptTypeKey))
            return null;

        var (id, type) = (Settings.GetString(testScriptIDKey), Settings.GetString(testScriptTypeKey));
        Settings.Delete(testScriptIDKey);
        Settings.Delete(testScriptTypeKey);
        var script = LevelScriptBase.LoadText(type, id) is { Length: > 0 } text ? LevelScriptBase.Load<LevelScriptBase>(text) : null;
        if (script is not null && AssetManager.GetPrefab<Seasons.LevelMapLocationBody>() is { } section)
            script.background = new LevelBackground.Info(section.Name, (section.top + section.bottom) / 2);
        return script;
    }
}
