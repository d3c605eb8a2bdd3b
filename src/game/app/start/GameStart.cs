using Pelagon.StandIns;
using Pelagon.TesterGUI;
using Vexo.Play;
using VexoCore.Providers.Login;

namespace Vexo.App;

public static class GameStart
{
    /// <summary>While the main thread opens the window, other cores do what would slow the first frames.</summary>
    public static void WarmUp()
    {
        VexoEventSystem.AppEvents.FirstPlayableEvent.AddOnce(FirstUse.Prepare);
        Task.Run(() => Types.All).Forget();
        Task.Run(() =>
        {
            // The scene waits for this one.
            Json.Read<Assets.StorageData>("{}");
            Json.Read<KibanaLogData>(VexoLog.Mask(Json.Write(new GuestLoginData())));
            Json.Prepare(typeof(AppDesignDataObjects.AppDesign), typeof(InitLoginResponseData), typeof(LoginCompletedData));
            Json.Prepare(typeof(MatchData.BoardData), typeof(MatchData.MoveData));
            Json.Write(new MatchData.MoveData());
            Json.Read<MatchData.BoardData>(VexoLog.Mask(Json.Write(SampleAnswer())));
        }).Forget();
        Task.Run(() =>
        {
            ConstStoredPrefs.HasKey(ConstStoredPrefs.LOGIN_PREF);
            ConfigurationProvider.ReadValues("<config><key /></config>");
        }).Forget();
    }

    /// <summary>The host's one call. The address is a task, since a server that starts beside the window is not listening yet.</summary>
    public static void Run(Task<Uri> server)
    {
        ConfigurationProvider.ContentHost = Pelagon.Web.ContentHost.Address = server;
        OnLaunchAttribute.PreLaunch();
        Resources.Load<SceneObject>("Scene")!.Instantiate(null);
        OnLaunchAttribute.Launch();
        StartSdk();
    }

    static void StartSdk()
    {
        CleanupFoldout.SavesFolder = Zentro.TextData.DataFolder;
        // A login looks which bundles are on the disk, and fetches the others.
        CleanupFoldout.DataCleared += () => GameManager.Instance.InvokeRelogin();
        var popupSound = () => SoundManager.PlaySound("PopupOpenCloseEffect");
        ConsentDialog.Opened += popupSound;
        ConsentDialog.Answered += popupSound + (() => SoundManager.PlaySound(UI.VexoButton.DefaultClickSound));

        // In the second frame the first picture stands, and the main thread only waits for the server. Nothing waits for the SDK.
        MainThread.Post(() => MainThread.Post(Pelagon.Core.InitializeAutomatically));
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
