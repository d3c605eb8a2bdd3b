/*
 * Rebuilds LevelWorld.all at launch and fills the AppInfo label, if there is one, with the app's
 * details.
 */
using System.Collections;

namespace ZMatchThree.Core;

/// <summary>The launch step that loads the list of levels.</summary>
public static class InitialPoint
{
    public static bool IsLevelsLoaded { get; private set; }

    [OnLaunch(1000)]
    static void Logic()
    {
        LevelsLoading().Run();
        LevelDebug.OfferLevels();
        if (Behaviour.GetByID<LabelFormat>("AppInfo") is not { } label)
            return;

        label["appname"] = Device.AppName;
        label["company"] = Device.Company;
        label["version"] = Device.Version;
    }

    public static IEnumerator LevelsLoading()
    {
        // Reset before the wait, because PuzzleSpace.Launch holds a level back until this flag is
        // true and mustn't see a list that is being rebuilt.
        IsLevelsLoaded = false;
        yield return null;
        using var timer = new ExecutionTimer("Loading");
        LevelWorld.all.Clear();
        LevelWorld.all.AddRange(LevelWorld.Group(LevelScriptOrderedPreviews.Load().scripts));
        IsLevelsLoaded = true;
    }
}
