using System.Collections;
using Vexo.Services.Tutorial;
using Vexo.UI;
using ZMatchThree.Core;
using ZMatchThree.Seasons;

namespace Vexo.Play;

/// <summary>
/// The root of the kit's own screens, which exist only during a visit to the level map. The live board is put away meanwhile and
/// fetched again afterwards, as at a login; the server has stored every move.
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

    /// <summary>Runs just before the live level starts, whatever has asked for that.</summary>
    public static void End()
    {
        if (!_current)
            return;

        Space.KillAll<PuzzleSpace>();
        Space.KillAll<LevelMapSpace>();

        // Else a dialog that was open could still leave the level: the live one.
        Behaviour.GetAll<Zentro.ComposedPages.ComposedPage>().ForEach(host => host.Clear());
        LateScreens.Unload(_current.Object);
        _current = null;
        ShowLiveGame(true);
    }

    /// <summary>The map's close button. The cover comes first, or a double click would go on to the button behind.</summary>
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

        // The map comes at once, and no picture of the board may stay on it.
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

    // The HUD stays active, because its views subscribe when they are enabled.
    static void ShowLiveGame(bool shown)
    {
        ObjectTag.Get("LiveBoard")?.SetActive(shown);
        var hud = Referencer.Instance._uiCanvas.GetOrAdd<CanvasGroup>();
        (hud.Alpha, hud.BlocksTaps) = (shown ? 1 : 0, shown);
    }
}
