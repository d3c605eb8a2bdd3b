using System.Runtime.CompilerServices;
using Pelagon.StandIns;
using Pelagon.TesterGUI;
using Vexo.Play;

namespace Vexo.App;

public static class GameStart
{
    const float SdkAtLatest = 5;

    /// <summary>
    /// As soon as the player can play, prepares in the background the code that the first move needs. Otherwise the first move would
    /// stutter.
    /// </summary>
    public static void WarmUp() => VexoEventSystem.AppEvents.FirstPlayableEvent.AddOnce(() =>
    {
        FirstUse.Prepare();
        Task.Run(() =>
        {
            // The object is created without its constructor. The constructor would tell the tutorial that the player has made a move.
            Json.Write(RuntimeHelpers.GetUninitializedObject(typeof(MatchData.MoveData)));
            Json.Read<MatchData.BoardData>(VexoLog.Mask(Json.Write(SampleAnswer())));
        }).Forget();
    });

    /// <summary>
    /// Starts the game without waiting for the server. The task <paramref name="server"/> ends when the server is listening, with its
    /// address as the result.
    /// </summary>
    /// <param name="level">
    /// The ID of a level of the level map. If it is given, the game opens this level, and the player is logged in only when they leave the
    /// map.
    /// </param>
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
        // In the SDK's overlay, testers can delete the game's stored data. The relogin then downloads the missing bundles again.
        CleanupFoldout.DataCleared += () => GameManager.Instance.InvokeRelogin();
        var popupSound = () => SoundManager.PlaySound("PopupOpenCloseEffect");
        var clickSound = () => SoundManager.PlaySound(UI.VexoButton.DefaultClickSound);
        ConsentDialog.Opened += popupSound;
        ConsentDialog.Answered += popupSound + clickSound;
        AdvertCard.Opened += popupSound;
        AdvertCard.Pressed += clickSound;
        AdvertCard.Closing += popupSound;

        // The SDK usually starts once the player can play. If the player hasn't answered the SDK's consent question yet, the SDK starts at
        // once, so that the question comes before the tutorial. In a debug build it also starts at once, because testers read the start-up
        // log in the SDK's overlay.
        VexoEventSystem.AppEvents.FirstPlayableEvent.AddOnce(Pelagon.Core.InitializeAutomatically);
        MainThread.Post(() =>
        {
            if (LocalConsent.Answer is null || Device.IsDebugBuild)
                Pelagon.Core.InitializeAutomatically();
        });

        // The SDK starts after this time at the latest. Without a server the player never gets to play, but testers still need the SDK's
        // overlay.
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
