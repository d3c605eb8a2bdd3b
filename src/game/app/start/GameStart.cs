using System.Runtime.CompilerServices;
using Pelagon.StandIns;
using Pelagon.TesterGUI;
using Vexo.Play;

namespace Vexo.App;

public static class GameStart
{
    const float SdkAtLatest = 5;

    /// <summary>Has other cores do, once the board is playable, what would slow the frames of the first move.</summary>
    public static void WarmUp() => VexoEventSystem.AppEvents.FirstPlayableEvent.AddOnce(() =>
    {
        FirstUse.Prepare();
        Task.Run(() =>
        {
            // Made without its constructor, which takes the tutorial's progress along for a real move.
            Json.Write(RuntimeHelpers.GetUninitializedObject(typeof(MatchData.MoveData)));
            Json.Read<MatchData.BoardData>(VexoLog.Mask(Json.Write(SampleAnswer())));
        }).Forget();
    });

    /// <summary>The host's one call. The address is a task, since a server that starts beside the window is not listening yet.</summary>
    /// <param name="level">A level of the map to open at once, ahead of the login.</param>
    public static void Run(Task<Uri> server, string? level = null)
    {
        ConfigurationProvider.ContentHost = Pelagon.Web.ContentHost.Address = server;
        OnLaunchAttribute.PreLaunch();
        var scene = Resources.Load<SceneObject>("Scene")!;
        if (level == null)
            scene.Instantiate(null);
        else
            LevelMapVisit.CreateScene(scene, level);
        OnLaunchAttribute.Launch();
        StartSdk();
    }

    static void StartSdk()
    {
        CleanupFoldout.SavesFolder = Zentro.TextData.DataFolder;
        // A login looks which bundles are on the disk, fetches the others, and notes whose game this is.
        CleanupFoldout.DataCleared += () => GameManager.Instance.InvokeRelogin();
        var popupSound = () => SoundManager.PlaySound("PopupOpenCloseEffect");
        var clickSound = () => SoundManager.PlaySound(UI.VexoButton.DefaultClickSound);
        ConsentDialog.Opened += popupSound;
        ConsentDialog.Answered += popupSound + clickSound;
        AdvertCard.Opened += popupSound;
        AdvertCard.Pressed += clickSound;
        AdvertCard.Closing += popupSound;

        // The question of consent comes before the first step of the tutorial, and a tester reads in the overlay how the game starts.
        // Whoever else has answered it plays first.
        VexoEventSystem.AppEvents.FirstPlayableEvent.AddOnce(Pelagon.Core.InitializeAutomatically);
        MainThread.Post(() =>
        {
            if (LocalConsent.Answer is null || Device.IsDebugBuild)
                Pelagon.Core.InitializeAutomatically();
        });

        // Without a server, a tester needs the overlay all the more.
        Jobs.After(SdkAtLatest, Pelagon.Core.InitializeAutomatically);
    }

    static MatchData.BoardData SampleAnswer() => new()
    {
        steps = [new() { firstStepUI = [[1]], gameFeaturesData = [new() { form = "", loc = [0] }] }],
        moveOptions = [1],
        winnings = new() { vexoCoins = 1 },
        winningsDelta = new(),
        dateToCollectNextTime = DateTime.UnixEpoch,
    };
}
