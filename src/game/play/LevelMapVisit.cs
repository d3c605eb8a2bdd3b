using System.Collections;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;
using ZMatchThree.Seasons;

namespace Vexo.Play;

/// <summary>
/// The root object of the level map's screens, which exist only while the map is open. Meanwhile the live board is removed. It is fetched
/// from the server afterwards, which has stored every move.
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

    /// <summary>Closes the map. Called just before the live level starts, for whatever reason it starts.</summary>
    public static void End()
    {
        if (!_current)
            return;

        Space.KillAll<PuzzleSpace>();
        Space.KillAll<LevelMapSpace>();

        // A dialog of the map that stayed open could later leave the wrong level: the live one.
        Behaviour.GetAll<Zentro.ComposedPages.ComposedPage>().ForEach(host => host.Clear());
        LateScreens.Unload(_current.Object);
        _current = null;
        ShowLiveGame(true);
    }

    /// <summary>
    /// Called by the map's close button. The loading page is shown first, because the second click of a double click would hit a button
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

        // The map opens in this frame, so the board's last picture must be hidden now.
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

    // The HUD is made invisible but stays active, because its views subscribe to events when they are enabled.
    static void ShowLiveGame(bool shown)
    {
        ObjectTag.Get("LiveBoard")?.SetActive(shown);
        var hud = Referencer.Instance._uiCanvas.GetOrAdd<CanvasGroup>();
        (hud.Alpha, hud.BlocksTaps) = (shown ? 1 : 0, shown);
    }
}
