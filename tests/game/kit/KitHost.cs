/*
 * Builds the scene that the kit expects and launches the kit in it. The constructor hands Launch
 * to TestHost and then runs the host until the launch is logged, so a test starts with a launched
 * kit.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

/// <summary>Launches the kit in a small scene that can show dialogs. Only for tests inside Isolated.Run.</summary>
sealed class KitHost : TestHost
{
    public KitHost(Action<Transform>? furnish = null, string? home = null, ManualClock? clock = null)
        : base(() => Launch(furnish), home, clock)
    {
        Until(() => Log.Any(line => line.StartsWith("OnLaunch:")));
    }

    static void Launch(Action<Transform>? furnish)
    {
        OnLaunchAttribute.PreLaunch();
        new SceneObject("camera").Add<Camera>().Object.Add<UIDefaultCamera>();
        new SceneObject("world").Add<MainCanvas>();
        var canvas = new SceneObject("canvas").Add<Canvas>().Transform;
        Resources.Load<SceneObject>("Scene/ComposedHosts")!.Instantiate(canvas);
        // Comes before the launch, so that a test can add objects or subscribe to events in time
        // for the first page.
        furnish?.Invoke(canvas);
        OnLaunchAttribute.Launch();
    }
}
