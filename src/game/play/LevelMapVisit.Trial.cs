using System.Collections;
using Zentro.Services;
using ZMatchThree.Core;
using ZMatchThree.Seasons;

namespace Vexo.Play;

public sealed partial class LevelMapVisit
{
    // The objects of the scene that log the player in.
    static readonly string[] LiveParts = ["start", "Init"];

    static SceneObject[] _liveParts = [];
    static string? _levelOnTrial;

    /// <summary>
    /// Creates the scene, in which the level <paramref name="levelID"/> opens as soon as the game has launched. The player is logged in
    /// only when they leave the level map.
    /// </summary>
    public static void CreateScene(SceneObject template, string levelID)
    {
        foreach (var part in LiveParts)
            template.Transform.Find(part)!.Object.SetActive(false);
        var scene = template.Instantiate(null);
        _liveParts = Array.ConvertAll(LiveParts, part => scene.Transform.Find(part)!.Object);
        _levelOnTrial = levelID;
    }

    [OnLaunch(1001)]
    static void Try()
    {
        if (_levelOnTrial != null)
            Trying(_levelOnTrial).Run();
    }

    static IEnumerator Trying(string levelID)
    {
        while (!InitialPoint.IsLevelsLoaded || !Launcher.IsLaunched())
            yield return null;

        // In a normal start the login does the next two steps.
        Integration.Get<EngineIAPIntegration>()?.Initialize();
        SoundController.GetClip(SoundController.BoardTheme, SoundController.PlayMusic).Run();

        var level = LevelWorld.all.SelectMany(world => world.levels).First(level => level.ID == levelID);
        Enter();
        LevelMapShowButton.Show(LevelMap.storage.GetItem<LevelMap>(map => map.worldName == level.worldName)!.ID);
        while (Space.all.OfType<LevelMapSpace>().FirstOrDefault()?.levelMap is null)
            yield return null;

        Space.all.OfType<LevelMapSpace>().First().levelMap!.Show(level);
        PuzzleSpace.Start(level);
    }

    static bool BeginLiveGame()
    {
        var parts = _liveParts;
        _liveParts = [];
        Array.ForEach(parts, part => part.SetActive(true));
        return parts.Length > 0;
    }
}
