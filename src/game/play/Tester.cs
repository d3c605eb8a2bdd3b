using System.Collections;
using Feature.FrenzoFeatures;
using Vexo.App;
using ZMatchThree.Core;

namespace Vexo.Play;

/// <summary>Starts the level that shows the server's board, after the login and after every reset of the board.</summary>
public sealed partial class Tester : Behaviour
{
    const string WorldName = "TestLevels";
    const string LevelName = "TovasTest";

    bool _isLaunchDue;

    public void OpenMultiFrenzo() => new ShowFrenzoPopupCommand(FrenzoType.BuildFrenzo).WithAutoShowPopup().Execute();

    protected override void OnCreated()
    {
        base.OnCreated();
        VexoEventSystem.DataEvents.RegisterToBoardInitEvent.AddSingle(RegisterToBoardInitEvent);
        RegisterToBoardInitEvent();
    }

    void RegisterToBoardInitEvent()
    {
        _isLaunchDue = false;
        VexoEventSystem.DataEvents.BoardInitEvent.AddSingle(OnBoardInitEventHandler);
    }

    void OnBoardInitEventHandler()
    {
        VexoEventSystem.DataEvents.BoardInitEvent.RemoveListener(OnBoardInitEventHandler);
        _isLaunchDue = true;
        StartRoutine(LoadLevel());
    }

    IEnumerator LoadLevel()
    {
        // The server may answer before the list of levels is read and the start page is shown.
        while (!InitialPoint.IsLevelsLoaded || !Launcher.IsLaunched())
            yield return null;

        if (!_isLaunchDue)
            yield break;

        _isLaunchDue = false;
        LevelMapVisit.End();
        var world = LevelWorld.all.FirstOrDefault(world => world.name == WorldName);
        if (world?.levels.FirstOrDefault(level => level.name == LevelName) is { } script)
            PuzzleSpace.TryToStart(script);
        else
            VexoLog.LogError("Level is Null");
    }
}
