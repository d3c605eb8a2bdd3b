using System.Collections;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;
using ZMatchThree.Seasons;

namespace Vexo.Play;

/// <summary>
/// The root object of the level map, where testers play levels without the server. Its screens exist only while the map is open. The live
/// board, which is the one that the server deals, is removed for that time and then fetched again.
/// </summary>
public sealed partial class LevelMapVisit : Component
{
    const string Template = "levels/Screens";

    static LevelMapVisit? _current;
    static bool _isDue;

    [OnLaunch(999)]
    static void Offer() => DebugPanel.Log("Open Test Levels Map", LevelDebug.LevelsGroup, () => Begin("TestLevels"));

    public static void Begin(string levelMapID)
    {
        DebugPanelUI.Hide();
        if (TutorialService.IsFtueRunning)
            InGameMessagesService.Instance.ShowRefusal("The level map opens\nafter the tutorial");
        else if (!_current && !MatchManager.Instance.IsInFront)
            InGameMessagesService.Instance.ShowRefusal("The level map opens\nfrom the board");
        else if (!_isDue)
            Opening(levelMapID).Run();
    }

    /// <summary>Closes the map if it is open. Called whenever the level that shows the live board is about to start.</summary>
    public static void End()
    {
        if (!_current)
            return;

        Space.KillAll<PuzzleSpace>();
        Space.KillAll<LevelMapSpace>();

        // If a dialog of the map stayed open, its buttons could later quit the live level.
        Behaviour.GetAll<Zentro.ComposedPages.ComposedPage>().ForEach(host => host.Clear());
        LateScreens.Unload(_current.Object);
        _current = null;
        ShowLiveGame(true);
    }

    /// <summary>
    /// Called by the map's close button. The loading page is shown first. Otherwise the second click of a double click could hit a button
    /// behind the map.
    /// </summary>
    public void Leave() => Page.Get(LevelPages.Loading)!.ShowAndWait().ContinueWith(() =>
    {
        if (_current == this && !BeginLiveGame())
            MatchManager.Instance.InitBoard();
    }).Run();

    static IEnumerator Opening(string levelMapID)
    {
        _isDue = true;
        while (!_current && MatchManager.Instance is not { IsAtRest: true, IsInFront: true })
            yield return null;

        _isDue = false;

        // Hides the live board, which could otherwise still be seen behind the map for a moment.
        if (!_current)
            MatchManager.Instance.GetField()!.ToggleRootObject(false);
        Space.KillAll<PuzzleSpace>();
        if (!_current)
        {
            MatchManager.Instance.Reset();
            Enter();
        }

        LevelMapShowButton.Show(levelMapID);
    }

    static void Enter()
    {
        ShowLiveGame(false);
        _current = LateScreens.Load(Template).Get<LevelMapVisit>();
        GameBinder.Bind();
    }

    // The HUD is made invisible but stays active, because its views would miss events while they are inactive.
    static void ShowLiveGame(bool shown)
    {
        ObjectTag.Get("LiveBoard")?.SetActive(shown);
        var hud = Referencer.Instance._uiCanvas.GetOrAdd<CanvasGroup>();
        (hud.Alpha, hud.BlocksTaps) = (shown ? 1 : 0, shown);
    }
}
