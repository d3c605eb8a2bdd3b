using System.Collections;

namespace Zentro;

/// <summary>Runs the first and the last step of the launch, and offers the player's save file and the application's events.</summary>
public static class App
{
    public sealed class Data : GameData.Module
    {
        public int LaunchCount;

        public override void Serialize(Writer writer) => writer.Write("launchCount", LaunchCount);

        public override void Deserialize(Reader reader) => reader.Read("launchCount", ref LaunchCount);
    }

    public static event Action? onFirstLaunch;
    public static event Action? onLaunch;
    public static event Action? onQuit;
    public static event Action? onFocus;
    public static event Action? onUnfocus;
    public static event Action? onPause;
    public static event Action? onUnPause;
    public static event Action? onScreenResize;

    public static GameData data { get; private set; } = null!;
    public static bool isTablet { get; private set; }

    /// <summary>The margins that a phone's notch takes from the screen. They are zero, because a window has no notch.</summary>
    public static RectOffsetFloat safeOffset => default;

    public static bool IsTablet() => IsTablet(Screen.Size, Screen.Dpi);

    public static bool IsTablet(Vector2 pixels, float dpi) => MathF.Max(pixels.X, pixels.Y) >= 800 && pixels.Length() / dpi >= 6.5f;

    public static void OpenAppStorePage() => Device.OpenAddress($"market://details?id={Device.AppId}");

    public static void OpenHelpPopup()
    {
        if (PropertyStorage.Load<ProjectSettings>() is not { supportEmail: { Length: > 0 } address })
            return;

        var subject = Uri.EscapeDataString($"{Device.AppName} Support");
        var body = Uri.EscapeDataString($"Bundle ID: {Device.AppId}\nVersion: {Device.Version}\nPlatform: {Device.Platform}");
        Device.OpenAddress($"mailto:{address}?subject={subject}&body={body}");
    }

    [OnLaunch(int.MinValue)]
    static IEnumerator StartLaunch()
    {
        if (!OnceAccess.GetAccess("App_Min"))
            yield break;
        data = new GameData("Player", KeyTexts.Player);
        yield return data.Load();
    }

    [OnLaunch(int.MaxValue)]
    static void EndLaunch()
    {
        if (!OnceAccess.GetAccess("App_Max"))
            return;

        var record = data.GetModule<Data>();
        if (record.LaunchCount == 0)
            Guarded.Each(onFirstLaunch);
        record.LaunchCount++;
        record.SetDirty();

        Guarded.Each(onLaunch);
        Guarded.Each(onFocus);
        new SceneObject("App").Add<AppBehaviour>();
        WatchingScreen().Run();
    }

    static IEnumerator WatchingScreen()
    {
        isTablet = IsTablet();
        var known = Vector2.Zero;
        while (true)
        {
            if (Screen.Size != known)
            {
                known = Screen.Size;
                DebugPanel.Log("Safe Area Offset", "UI", safeOffset);
                DebugPanel.Log("Orientation", "UI", known.X >= known.Y ? "Landscape" : "Portrait");
                DebugPanel.Log("Resolution", "UI", $"{Screen.Width}x{Screen.Height}");
                Guarded.Each(onScreenResize);
            }
            yield return null;
        }
    }

    sealed class AppBehaviour : Component
    {
        protected override void OnAppFocus(bool focused) => Guarded.Each(focused ? onFocus : onUnfocus);

        protected override void OnAppPause(bool paused) => Guarded.Each(paused ? onPause : onUnPause);

        protected override void OnAppQuit() => Guarded.Each(onQuit);
    }
}
